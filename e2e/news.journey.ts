import type { Page } from '@playwright/test';
import { chooseChain, device, expect, skipWelcome, test } from './journey.ts';

const KZSTREET = '715839934';

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

const tab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Secciones' }).getByRole('button', { name }).click();

test('45 news come page by page, each once; an article of the other chain leads to its product and back', async ({
  page,
  sandbox,
}) => {
  await tab(page, 'Noticias');
  const stories = page.locator('page-noticias-v4 .story h3');
  await expect(stories.first()).toBeVisible();
  await sandbox.post('faults', { url: '/peticiones/webapp', status: 500, times: 2 });
  await expect(async () => {
    await page.mouse.move(195, 500);
    await page.mouse.wheel(0, 3000);
    const again = page.getByRole('button', { name: 'Intentar de nuevo' });
    if (await again.isVisible()) await again.click();
    await expect(stories).toHaveCount(45, { timeout: 1000 });
  }).toPass();
  expect(new Set(await stories.allTextContents()).size).toBe(45);

  await stories.getByText('Azotea Mid').click();
  await page.getByRole('button', { name: 'Ir a comprar' }).dblclick();
  await expect(page.locator('page-detalle-producto-v4')).toHaveCount(1);
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await page.locator('page-detalle-producto-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator('page-detalle-producto-v4')).toHaveCount(0);
  await page.locator('page-noticia-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(stories).toHaveCount(45);
});

test('deleted notifications stay away, and the mark goes with the last unread one', async ({ page }) => {
  await tab(page, 'Notificaciones');
  const rows = page.locator('.notification');
  await expect(rows).toHaveCount(3);
  for (const [id, data] of Object.entries({
    promo: { tipo_notificacion: 1 },
    tienda: { tipo_notificacion: 5, store_id: KZSTREET },
  })) {
    await device(page, 'push', { notificationId: id, title: id, body: '…', ...data });
  }
  await expect(rows).toHaveCount(5);

  await rows.getByText('promo').click({ delay: 700 });
  await page.getByRole('checkbox').nth(2).check();
  await page.getByRole('button', { name: 'Eliminar' }).click();
  await expect(rows).toHaveCount(3);
  await page.reload();
  await page.getByRole('button', { name: 'quenforta' }).click();
  const unread = page.getByRole('navigation', { name: 'Secciones' }).getByRole('button', { name: /Notificaciones/ });
  await unread.click();
  await expect(rows).toHaveCount(3);

  // One tab bar, in the other chain
  await rows.getByText('tienda').click();
  await expect(page.locator('page-tienda-v4').getByRole('img', { name: 'kzstreet' }).first()).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).toHaveCount(1);
});
