/*
 * Tests the news list and the notification list, both of which load or draw their rows in
 * portions. The news test rewrites responses on their way to the app, to make pages overlap, and
 * has the sandbox fail some requests, to bring up the retry button. The notification test pushes
 * messages, selects them with a long press, deletes them and reloads the page to see what was
 * stored. Both also follow an entry into the other chain. Every test starts on the home of
 * quenforta.
 */
import type { Locator, Page } from '@playwright/test';
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import { NotificationType } from '../src/services/engagement/notification-type.ts';
import { chooseChain, device, expect, skipWelcome, tapPush, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

const tab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Secciones' }).getByRole('button', { name }).click();

/** Touches the target until the checkboxes appear, then lifts the finger. */
async function holdDown(page: Page, target: Locator): Promise<void> {
  // The box is null for an element that isn't visible, and nothing here scrolls, so the target
  // must already be in view.
  const { x, y } = (await target.boundingBox())!;
  // Touches are sent through the DevTools protocol, which ties this helper to Chromium. It allows
  // a finger to stay down for as long as the app needs, without a fixed time.
  const phone = await page.context().newCDPSession(page);
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 5, y: y + 5 }] });
  await expect(page.getByRole('checkbox').first()).toBeVisible();
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('the news list shows each article once; an article leads to a product of the other chain and back', async ({
  page,
  sandbox,
}) => {
  await tab(page, 'Noticias');
  const stories = page.locator('page-noticias-v4 .story h2');
  await expect(stories.first()).toBeVisible();
  // As if an article had just been published, each further page begins with the last article of the page before.
  await page.route('**/peticiones/webapp', async (route) => {
    const request = route.request().postDataJSON();
    const number = request.payload.page;
    // Also lets requests without a page number through, since `undefined > 1` is false.
    if (!(number > 1)) return route.continue();
    const ask = (asked: number) =>
      route.fetch({ postData: { ...request, payload: { ...request.payload, page: asked } } });
    const answer = await ask(number);
    // Passes a failure on unchanged, so that the faults set below reach the app.
    if (!answer.ok()) return route.fulfill({ response: answer });
    const [own, before] = [await answer.json(), await (await ask(number - 1)).json()];
    // With 45 articles in pages of 20, page 2 brings article 20 again and then 21 to 39. Page 3
    // starts with 40, which the cut removed from page 2, so no article is lost and only the
    // repeated one has to be dropped.
    own.data.noticias = [before.data.noticias.at(-1), ...own.data.noticias].slice(0, 20);
    return route.fulfill({ response: answer, json: own });
  });
  // Set once the first page is there, so that the failures hit the further pages.
  await sandbox.post('faults', { url: '/peticiones/webapp', status: 500, times: 2 });
  // Each round scrolls on and taps the retry button if it is there at that moment, until all pages
  // have arrived.
  await expect(async () => {
    await page.mouse.move(195, 500);
    await page.mouse.wheel(0, 3000);
    const again = page.getByRole('button', { name: 'Intentar de nuevo' });
    if (await again.isVisible()) await again.click();
    await expect(stories).toHaveCount(45, { timeout: 1000 });
  }).toPass();
  // The count alone would not reveal a repeated article; 45 different titles do.
  expect(new Set(await stories.allTextContents()).size).toBe(45);

  await stories.getByText('Azotea Mid').click();
  // Two quick taps must open only one product page.
  await page.getByRole('button', { name: 'Ir a comprar' }).dblclick();
  await expect(page.locator('page-detalle-producto-v4')).toHaveCount(1);
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await page.locator('page-detalle-producto-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator('page-detalle-producto-v4')).toHaveCount(0);
  await page.locator('page-noticia-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(stories).toHaveCount(45);

  // A message about an article, while the news can't be loaded
  await page.unrouteAll();
  // Only requests for a single article fail; the list still loads.
  await page.route('**/peticiones/webapp', (route) =>
    route.request().postDataJSON().payload.noticia_id ? route.abort() : route.continue(),
  );
  await tapPush(page, { tipo_notificacion: NotificationType.NEWS, noticia_id: '900' });
  const retry = page.locator('page-noticia-v4').getByRole('button', { name: 'Intentar de nuevo' });
  await expect(retry).toBeVisible();
  await page.unrouteAll();
  await retry.click();
  await expect(page.locator('page-noticia-v4 article')).toBeVisible();
  // An unknown article gets its own message, unlike one that could not be loaded.
  await tapPush(page, { tipo_notificacion: NotificationType.NEWS, noticia_id: 'x' });
  await expect(page.getByText('No encontramos esta noticia')).toBeVisible();
});

test('deleted notifications are gone after a restart too; the tab has a dot while any is unread', async ({ page }) => {
  await tab(page, 'Notificaciones');
  const rows = page.locator('.notification');
  await expect(rows).toHaveCount(3);
  // The key serves as both id and title. "tienda" is pushed last, so it comes first in the list.
  for (const [id, data] of Object.entries({
    promo: { tipo_notificacion: 1 },
    tienda: { tipo_notificacion: 5, store_id: KZSTREET },
  })) {
    await device(page, 'push', { notificationId: id, title: id, body: '…', ...data });
  }
  await expect(rows).toHaveCount(5);
  await expect(rows.first()).toContainText('tienda'); // the newest

  await holdDown(page, rows.getByText('promo'));
  await expect(page.getByRole('heading', { name: 'Notificaciones (1)' })).toBeVisible();
  for (const count of [2, 1]) {
    // The same box is clicked twice, taking the count from 1 to 2 and back. A slow click must
    // count once, not as a click and a long press.
    await page.getByRole('checkbox').first().click({ delay: 700 }); // as slow as a long press
    await expect(page.getByRole('heading', { name: `Notificaciones (${count})` })).toBeVisible();
  }
  // The third row joins "promo", the second, so two of five rows are deleted.
  await page.getByRole('checkbox').nth(2).click();
  await page.getByRole('button', { name: 'Eliminar' }).click();
  await expect(rows).toHaveCount(3);
  await page.reload();
  await page.getByRole('button', { name: 'quenforta' }).click();
  await tab(page, 'Notificaciones');
  await expect(rows).toHaveCount(3);
  const mark = page.getByRole('navigation', { name: 'Secciones' }).locator('.dot');
  await expect(mark).toBeVisible();

  // This notification opens the other chain. There must still be only one tab bar.
  await rows.getByText('tienda').click();
  await expect(page.locator('page-tienda-v4').getByRole('img', { name: 'kzstreet' }).first()).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).toHaveCount(1);

  await tab(page, 'Notificaciones');
  await rows.getByText('Nuevo en kzstreet').click();
  await expect(page.getByRole('heading', { name: 'Gorra' }).first()).toBeVisible();
  await device(page, 'back');
  await expect(page.locator('page-productos-v4')).toHaveCount(0);
  // Only some of many notifications are drawn at first, but "Todos" means all.
  for (let n = 1; n <= 45; n++) await device(page, 'push', { notificationId: `n${n}`, title: `Aviso ${n}`, body: '…' });
  // Waits until the last push has been handled before the rows are counted.
  await expect(rows.first()).toContainText('Aviso 45');
  await expect(rows).toHaveCount(20);
  await rows.last().scrollIntoViewIfNeeded();
  await rows.getByText('Aviso 30').scrollIntoViewIfNeeded();
  // Needs the row in view, hence the scrolling above.
  await holdDown(page, rows.getByText('Aviso 30'));
  await page.getByRole('button', { name: 'Todos' }).click();
  // The 45 new ones and the 3 that were left, though not all had to be drawn.
  await expect(page.getByRole('heading', { name: 'Notificaciones (48)' })).toBeVisible();
  await page.getByRole('button', { name: 'Eliminar' }).click();
  await expect(page.getByText('No tienes notificaciones todavía')).toBeVisible();
  await expect(mark).toBeHidden();
});
