import { chooseChain, device, expect, skipWelcome, test } from './journey.ts';

const KZSTREET = '715839934';

test.beforeEach(async ({ page }) => skipWelcome(page));

test('a chain left before its departments have come leaves nothing in the other', async ({ page, sandbox }) => {
  await sandbox.post('faults', { url: `/search/resources/store/${KZSTREET}/categoryview`, delayMs: 3000, times: 9 });
  await chooseChain(page, 'kzstreet');
  await page.getByRole('button', { name: 'Cambiar tienda' }).click();
  await page.locator('ion-popover').getByRole('button', { name: 'quenforta' }).click();
  const departments = page.locator('.departments');
  await expect(departments.getByRole('button', { name: 'Hombre' })).toBeVisible();
  const shown = await departments.innerText();

  await page.waitForTimeout(3500);
  expect(await departments.innerText()).toBe(shown);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('a chain switch from the news tab shows the new home and leaves the news where they were', async ({ page }) => {
  await chooseChain(page, 'quenforta');
  await page.getByRole('button', { name: 'Noticias', exact: true }).click();
  await expect(page.getByText('NoticiasV4Page')).toBeVisible();
  await page.evaluate(() => document.querySelector<HTMLIonMenuElement>('ion-menu')!.open());
  await page.locator('side-menu').getByRole('button', { name: 'kzstreet' }).click();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  await page.getByRole('button', { name: 'Noticias', exact: true }).click();
  await expect(page.getByText('NoticiasV4Page')).toBeVisible();
});

test('a product message of the other chain opens its product; back leads to that home', async ({ page }) => {
  await chooseChain(page, 'quenforta');
  await device(
    page,
    'push',
    { notificationId: 'n1', title: 'Oferta', tipo_notificacion: 4, store_id: KZSTREET, product_id: '1' },
    { opened: true },
  );
  await expect(page.getByText('DetalleProductoV4Page')).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).toBeVisible();
  await device(page, 'back');
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('links switch the store, and refuse what is no store and no web address', async ({ page }) => {
  await chooseChain(page, 'quenforta');
  await device(page, 'openLink', 'appkz://link?action=1&store_id=abc');
  await device(page, 'openLink', 'appkz://link?action=abrirLanding&token=javascript:alert(1)');
  await page.waitForTimeout(1500);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await device(page, 'openLink', `appkz://link?action=1&store_id=${KZSTREET}`);
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect(page.getByRole('heading', { name: 'Departamentos' })).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('the first screen stays light', async ({ page }) => {
  await page.goto('about:blank');
  let raw = 0;
  page.on('response', async (response) => {
    if (/\.(js|css|html)$|\/$/.test(new URL(response.url()).pathname)) raw += (await response.body()).length;
  });
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  let transferred = 0;
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (transferred += encodedDataLength));
  await page.goto('/');
  await expect(page.getByRole('heading', { name: /qué tienda/i })).toBeVisible();
  expect(raw).toBeLessThan(1_000_000);
  expect(transferred).toBeGreaterThan(0);
});
