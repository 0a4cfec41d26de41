import type { Page } from '@playwright/test';
import { KZSTREET, QUENFORTA } from '../sandbox/data/catalogue.ts';
import { device, expect, openAccount, swipeMenuIn, test, visitKzstreet } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await openAccount(page, 'ana', 'kzstreet');
  await expect(page.locator('page-mi-cuenta block-noticias')).toBeVisible();
});
const openHistory = (page: Page) => page.locator('page-mi-cuenta').getByRole('button', { name: 'Ver todo' }).click();

const orders = (page: Page) => page.locator('page-orders block-noticias').getByRole('button');
async function lookAtFavourite(page: Page): Promise<void> {
  await swipeMenuIn(page);
  await page.locator('side-menu button:has-text("Favoritos")').click();
  await visitKzstreet(page);
}
const pick = async (page: Page, field: string, choice: string | RegExp) => {
  await page.getByRole('button', { name: field }).locator('visible=true').click();
  await page.getByRole('radio', { name: choice }).first().click();
  await expect(page.locator('ion-modal, ion-loading')).toHaveCount(0);
};

test('an order of the other chain switches the app to that chain until the customer leaves it', async ({
  page,
  sandbox,
}) => {
  await sandbox.post('faults', { url: 'order/@history', status: 500 });
  await openHistory(page);
  await page.locator('page-orders').getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(orders(page)).toHaveCount(16);
  await orders(page).filter({ hasText: 'Enviado' }).first().click();
  const order = page.locator('page-orden');
  await expect(order.locator('.parcel')).toHaveCount(3);
  await expect(order.getByText('Pedido en camino')).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await swipeMenuIn(page);
  await page.locator('side-menu').getByRole('button', { name: 'Departamentos' }).click();
  await expect(page.locator('side-menu .here').getByRole('button', { name: 'Hombre', exact: true })).toBeVisible();
  for (let level = 0; level < 2; level++) await device(page, 'back');
  await expect(page.locator('side-menu')).toBeHidden();

  await lookAtFavourite(page);
  await expect(order.locator('.parcel')).toHaveCount(3);
  const askedOf = async () =>
    (await sandbox.requests('/order/4')).map(({ url }) => url.split('/store/')[1].split('/')[0]);
  await expect.poll(askedOf).toEqual([QUENFORTA, QUENFORTA]);

  await page.getByRole('button', { name: 'Noticias' }).click();
  await page.getByRole('button', { name: 'Tienda', exact: true }).click();
  await expect(page.locator('page-tienda-v4').getByRole('img', { name: 'kzstreet' }).first()).toBeVisible();
  await expect.poll(async () => (await sandbox.requests('/cart/@self')).at(-1)?.url).toContain(`/store/${KZSTREET}/`);
});

test('a product is returned for another size, and the label for the parcel is shared', async ({ page, sandbox }) => {
  await openHistory(page);
  await orders(page).filter({ hasText: 'Entregado' }).first().click();
  const ask = page.getByRole('button', { name: 'Pedir devolución' }).locator('visible=true');
  await ask.click();
  const form = page.locator('page-devolucion-productos');
  await form.getByRole('checkbox').first().check();
  await form.getByRole('button', { name: 'Pedir devolución' }).click();
  await expect(form.getByText('Campo requerido')).toHaveCount(2);
  await pick(page, 'Motivo', 'No me quedó la talla');
  await pick(page, '¿Qué prefieres?', 'Cambio por otra talla');
  await pick(page, 'Nueva talla', /./);

  // Closing the question without an answer sends nothing.
  await form.getByRole('button', { name: 'Pedir devolución' }).click();
  await expect(page.getByText('¿Son todos los productos?')).toBeVisible();
  await device(page, 'back');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await form.getByRole('button', { name: 'Pedir devolución' }).click();
  await sandbox.post('faults', { url: '/devolucion/', method: 'POST', drop: true, after: true });
  await page.getByRole('button', { name: 'Confirmar' }).dblclick();
  await page.getByRole('button', { name: 'Descargar guía' }).click();
  const shared = () =>
    page.evaluate(async () => {
      const calls = (
        window as unknown as { device: { calls(): { facility: string; args: ShareData[] }[] } }
      ).device.calls();
      const [label] = calls.find(({ facility }) => facility === 'sharing')?.args[0].files ?? [];
      return label && [label.type, (await label.text()).slice(0, 5)];
    });
  await expect.poll(shared).toEqual(['application/pdf', '%PDF-']);
  const asked = (await sandbox.requests('/devolucion/')).filter(({ method }) => method === 'POST');
  expect(asked).toHaveLength(1);
  expect(JSON.stringify(asked[0].body)).not.toContain('"size":"0"');

  await lookAtFavourite(page);
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await page.locator('page-devolucion-productos-detalles').getByRole('button', { name: 'Volver' }).click();
  await expect(page.getByRole('button', { name: 'Ver mi solicitud' })).toBeVisible();
});

test('an order shows while the servers for its products, its delivery and its returns are down', async ({
  page,
  sandbox,
}) => {
  await openHistory(page);
  for (const url of ['productview/byIds', 'tracking/order', '/devolucion/']) {
    await sandbox.post('faults', { url, status: 500 });
  }
  await orders(page).filter({ hasText: 'Entregado' }).first().click();
  const order = page.locator('page-orden');
  await expect(order.getByRole('heading', { name: /^\d{5}-\d{3}-/ })).toHaveCount(2);
  await expect(order.locator('.rows')).toContainText(/Subtotal:\$1,748\.00.*TOTAL:\$1,578\.20/);
  await expect(order.getByText('Pendiente')).toHaveCount(0);
  await order.locator('.returns').getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(order.getByRole('button', { name: 'Pedir devolución' })).toBeVisible();
  await expect(order.getByText('Pedido entregado')).toHaveCount(2);
});
