import type { Route } from '@playwright/test';
import { chooseChain, device, expect, openFromMenu, openProductByPush, skipWelcome, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

test('a double tap opens only one page or one alert', async ({ page }) => {
  await page.getByRole('button', { name: 'Ver todo' }).dblclick();
  const news = page.locator('page-noticias-v4');
  await expect(news).toBeVisible();
  await page.waitForTimeout(600);
  await device(page, 'back');
  await expect(news).toHaveCount(0);

  await page.getByRole('button', { name: /Carrito/ }).dblclick();
  await page
    .getByRole('alertdialog', { name: /carrito/i })
    .getByRole('button')
    .click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test("a double tap that closes an alert doesn't tap the button below it", async ({ page }) => {
  await openProductByPush(page, '100006');
  const sizes = page.locator('.sizes');
  await sizes.getByRole('button', { name: '25', exact: true }).click();
  await page.getByRole('button', { name: 'Agregar al carrito' }).click();
  const close = page.getByRole('button', { name: 'Seguir comprando' });
  await close.hover();
  await sizes.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  const { x, y, width, height } = (await close.boundingBox())!;
  const below = await page.evaluate(
    ([x, y]) => document.elementsFromPoint(x, y).some((element) => element.matches('.sizes button:not(.selected)')),
    [x + width / 2, y + height / 2],
  );
  expect(below).toBe(true);
  await close.dblclick();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(sizes.locator('.selected')).toHaveText('25');
});

test('the search says when there are no suggestions; a tap outside closes it', async ({ page }) => {
  await page.getByRole('button', { name: 'Buscar productos' }).click();
  await page.getByRole('searchbox').fill('tenis');
  await expect(page.locator('list-results-search').getByRole('button').first()).toBeVisible();
  await page.getByRole('searchbox').fill('xyzzy');
  await expect(page.getByText('Sin sugerencias para “xyzzy”')).toBeVisible();
  await page.getByRole('button', { name: 'Borrar' }).click();
  await expect(page.getByRole('searchbox')).toHaveValue('');
  await page.getByRole('heading', { name: 'Departamentos' }).click({ force: true });
  await expect(page.getByRole('search')).toHaveCount(0);
});

test('a slider can be dragged with the mouse without opening an entry', async ({ page }) => {
  const strip = page.locator('slider-multiple [mouse-drag]').first();
  const first = strip.getByRole('button').first();
  await first.hover(); // once the page has stopped moving
  const place = (await first.boundingBox())!;
  await page.mouse.move(place.x + 150, place.y + 40);
  await page.mouse.down();
  await page.mouse.move(place.x + 20, place.y + 40, { steps: 5 });
  await page.mouse.up();
  expect(await strip.evaluate((element) => element.scrollLeft)).toBe(130);
  await page.waitForTimeout(300);
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  await strip.getByRole('button').nth(1).click();
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeHidden();
});

test('the back button closes the search; in the menu it goes up one level at a time, then closes it', async ({
  page,
}) => {
  await page.getByRole('button', { name: 'Buscar productos' }).click();
  await expect(page.getByRole('search')).toBeVisible();
  await device(page, 'back');
  await expect(page.getByRole('search')).toHaveCount(0);

  await page.getByRole('button', { name: 'Menú' }).click();
  const menu = page.locator('side-menu .here');
  await menu.getByRole('button', { name: 'Departamentos' }).click();
  await menu.getByRole('button', { name: 'Hombre' }).click();
  await expect(menu.getByRole('button', { name: 'Calzado' })).toBeInViewport({ ratio: 1 });
  await device(page, 'back');
  await expect(menu.getByRole('button', { name: 'Hombre' })).toBeInViewport({ ratio: 1 });
  await device(page, 'back');
  await expect(menu.getByRole('button', { name: 'Favoritos' })).toBeInViewport({ ratio: 1 });
  await device(page, 'back');
  await expect(page.locator('side-menu')).toBeHidden();
});

test('the menu can be closed by an entry or by back while it is still opening', async ({ page }) => {
  const menu = page.locator('side-menu');
  const openMenu = async () => {
    await page.getByRole('button', { name: 'Menú' }).tap();
    await expect(menu).toBeVisible();
  };
  await openMenu();
  await device(page, 'back');
  await expect(menu).toBeHidden();
  await expect(page.locator('page-tienda-v4')).toBeVisible();

  await openMenu();
  await menu.getByRole('button', { name: 'Mapa de sucursales' }).dispatchEvent('click');
  await expect(page.locator('page-sucursales')).toBeVisible();
  await expect(menu).toBeHidden();
});

test('a push message closes the menu, a popover, a question or the scanner to show its page', async ({ page }) => {
  const message = (id: string) => ({ notificationId: id, tipo_notificacion: 4, store_id: 1, product_id: '100006' });
  const open = (id: string) => device(page, 'push', message(id), { opened: true });
  const product = page.getByRole('heading', { name: 'Tenis Brisa 3 azul cobalto' });

  await page.getByRole('button', { name: 'Menú' }).click();
  await open('over the menu');
  await expect(product).toBeInViewport();
  await expect(page.locator('side-menu')).toBeHidden();
  await device(page, 'back');

  // The message is opened in the moment before the menu begins to move.
  await page.getByRole('button', { name: 'Menú' }).evaluate((button: HTMLElement, data) => {
    button.click();
    (window as unknown as { device: { push(...args: unknown[]): void } }).device.push(data, { opened: true });
  }, message('before the menu opens'));
  await expect(product).toBeInViewport();
  await expect(page.locator('side-menu')).toBeHidden();
  await device(page, 'back');

  await page.getByRole('button', { name: 'Cambiar tienda' }).click();
  await expect(page.locator('ion-popover')).toBeVisible();
  await open('over the chain switch');
  await expect(product).toBeInViewport();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await device(page, 'back');

  await open('to buy it');
  await page.getByRole('button', { name: '28', exact: true }).click();
  await page.getByRole('button', { name: 'Agregar al carrito' }).click();
  await expect(page.getByRole('button', { name: 'Seguir comprando' })).toBeVisible();
  await open('over the question');
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page.locator('.sizes .selected')).toHaveCount(0); // the page that was below has one
  await expect(product).toBeInViewport();
  await device(page, 'back');

  await openFromMenu(page, 'Escanear código QR');
  await expect(page.getByRole('button', { name: 'Linterna' })).toBeInViewport();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).not.toBeInViewport();
  await open('over the scanner');
  await expect(product).toBeInViewport();
  await expect(page.getByRole('button', { name: 'Linterna' })).toBeHidden();

  // The question comes when the message has already opened its page.
  const openFirst = async (route: Route) => {
    await open('before the question');
    await expect(page.locator('.sizes .selected')).toHaveCount(0);
    await expect(product).toBeInViewport();
    await route.continue();
  };
  await page.route(/\/store\/1\/cart(\?|$)/, openFirst, { times: 1 });
  await page.getByRole('button', { name: '28', exact: true }).click();
  await page.getByRole('button', { name: 'Agregar al carrito' }).click();
  await page.getByRole('button', { name: 'Ir al carrito' }).click();
  await expect(page.locator('page-carrito-v4')).toBeVisible();
});

test('in a wide window, the menu that switches the chain is inside the app', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.getByRole('button', { name: 'Cambiar tienda' }).click();
  await expect(page.locator('page-cambio-tienda-v4')).toBeVisible();
  const [card, app] = await Promise.all([
    page.locator('page-cambio-tienda-v4').boundingBox(),
    page.locator('ion-app').boundingBox(),
  ]);
  expect(card!.x).toBeGreaterThan(app!.x);
  expect(card!.x + card!.width).toBeLessThan(app!.x + app!.width);
});
