/*
 * Covers the confirmation of orders paid in cash: which payment it describes, and how it gets the
 * payment reference when the connection fails. The tests go to the till, let something happen
 * around the moment of ordering, and compare the page with the order that the sandbox holds.
 */
import { device, expect, openFromMenu, test } from './journey.ts';
import { CONFIRMATION, finish, goOn, goToTill, payInCashElsewhere } from './till.ts';

test('when another device has placed the order in cash, the confirmation shows how to pay in cash', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox);
  await page.getByRole('button', { name: 'Aplazo' }).first().click();
  await goOn(page);
  // The order is placed elsewhere after Aplazo was chosen here, so the page must follow the order
  // and not the choice made on this device.
  await payInCashElsewhere(sandbox);
  await finish(page);
  const confirmation = page.locator(CONFIRMATION);
  const [{ orderId }] = await sandbox.orders();
  // The reference encloses the order's number: an order 4711 would show 930047110005.
  await expect(confirmation.locator('.reference').last()).toHaveText(`9300${orderId}0005`);
  await expect(confirmation.getByText('Aplazo')).toHaveCount(0);
  expect(await sandbox.requests('/ip?format=json')).toMatchObject([{ status: 200 }]);
});

test('the payment reference is loaded when the connection is back, and is also shown with the order', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox, 'ana');
  await page.getByRole('button', { name: 'Efectivo' }).first().click();
  await goOn(page);
  // The order is placed at once but its answer waits for a second, which leaves time to cut the
  // connection in between.
  await sandbox.post('faults', { url: '/checkout', after: true, delayMs: 1000 });
  await finish(page);
  await expect.poll(async () => (await sandbox.orders()).length).toBe(1);
  await device(page, 'setOnline', false);
  const confirmation = page.locator(CONFIRMATION);
  await expect(confirmation.getByText('Solo falta el número con el que lo pagas')).toBeVisible();
  await expect(confirmation.getByText('No hay conexión a internet')).toBeVisible();

  // The first request after the connection returns is lost as well, so the notice about the
  // connection goes while the number still has to be asked for by hand.
  await sandbox.post('faults', { url: '/order/', drop: true });
  await device(page, 'setOnline', true);
  await expect(confirmation.getByText('No hay conexión a internet')).toHaveCount(0);
  await confirmation.getByRole('button', { name: 'Intentar de nuevo' }).click();
  const [{ orderId }] = await sandbox.orders();
  const reference = `9300${orderId}0005`;
  await expect(confirmation.getByText(reference)).toBeVisible();

  await openFromMenu(page, 'Ver mi cuenta');
  await page.locator('page-mi-cuenta block-noticias').getByRole('button').first().click();
  await expect(page.locator('page-orden').getByText(reference)).toBeVisible();
});
