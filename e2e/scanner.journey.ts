import { chooseChain, device, expect, skipWelcome, test } from './journey.ts';

test('the scanner covers the app, closes with back, and opens only web addresses', async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  const menu = page.getByRole('button', { name: 'Menú' });
  const scan = async () => {
    await menu.click();
    await page.locator('side-menu').getByRole('button', { name: /QR/ }).click();
    await expect(page.locator('.box-qr')).toBeInViewport();
    await expect(menu).not.toBeInViewport();
    await expect(page.locator('ion-loading')).toHaveCount(0);
  };

  await scan();
  await device(page, 'back');
  await expect(menu).toBeInViewport();
  await expect(page.locator('.box-qr')).toBeHidden();

  await scan();
  await device(page, 'scan', 'javascript:alert(1)');
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(menu).toBeInViewport();

  await scan();
  const opened = page.waitForEvent('popup');
  await device(page, 'scan', new URL('/webapp/paginas/promo', page.url()).href);
  expect((await opened).url()).toContain('/paginas/promo');
  await expect(page.locator('ion-loading')).toHaveCount(0);
});
