import { chooseChain, expect, signIn, skipWelcome, test } from './journey.ts';

const KZSTREET = '715839934';

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await page.getByRole('button', { name: 'Menú' }).click();
});
const open = 'side-menu button:has-text("Ver mi cuenta")';

test('orders of both chains: one that fails hides nothing of the other, whose order opens in its own chain', async ({
  page,
  sandbox,
}) => {
  await sandbox.post('faults', { url: '/store/1/order', status: 500 });
  await page.locator(open).click();
  await signIn(page, 'ana');
  const account = page.locator('page-mi-cuenta');
  const orders = account.locator('block-noticias').getByRole('button');
  await expect(account.getByText('Faltan tus pedidos de quenforta')).toBeVisible();
  const ofKzstreet = (await orders.first().textContent())!;
  await account.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(orders.first()).not.toHaveText(ofKzstreet);
  await expect(orders).toHaveCount(3);

  await sandbox.post('faults', { url: '/store/1/order', status: 200, body: { Order: [] } });
  await page.getByRole('button', { name: 'Volver' }).click();
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.locator(open).click();
  await orders.getByText('En espera de pago').click();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await expect.poll(async () => (await sandbox.requests(`/store/${KZSTREET}/cart/@self`)).length).toBeGreaterThan(0);
});

test('signing out while the servers are down leaves a guest, also after a restart', async ({ page, sandbox }) => {
  await page.locator(open).click();
  await signIn(page, 'beto');
  await expect(page.getByText('No encontramos pedidos')).toBeVisible();
  await sandbox.post('faults', { url: '/guestidentity', status: 500, times: 50 });
  await page.getByRole('button', { name: 'Configuración' }).click();
  await page.getByRole('button', { name: 'Cerrar sesión' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByText('Tu sesión está cerrada')).toBeVisible();
  await page.reload();
  await page.getByRole('button', { name: 'quenforta' }).click();
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.locator('side-menu').getByText('Invitado')).toBeVisible();
});
