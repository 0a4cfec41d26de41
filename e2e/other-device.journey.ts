import { device, expect, test } from './journey.ts';
import { addElsewhere, goToTill, removeElsewhere } from './till.ts';

/** There are only two of it. */
const JERSEY = '00321-106-G';

test('the cart shows what another device has changed, at the latest before it is paid', async ({ page, sandbox }) => {
  const cart = page.locator('page-carrito-v4');
  const alert = page.locator('ion-alert');
  await goToTill(page, sandbox, 'ana', JERSEY);
  await device(page, 'back');
  await addElsewhere(sandbox, JERSEY);
  const line = await addElsewhere(sandbox, JERSEY);
  await page.locator('page-datos-envio-miembro-v4').getByRole('button', { name: 'Siguiente paso' }).click();
  await expect(alert).toContainText('Ya no hay suficientes piezas de un producto');
  await page.mouse.click(10, 10); // beside the alert
  await alert.getByRole('button', { name: 'Regresar al carrito' }).click();
  await expect(cart.locator('order-line')).toContainText('Ya no hay suficientes piezas');

  await removeElsewhere(sandbox, line);
  await cart.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await expect(cart.getByText('Tu carrito está vacío')).toBeInViewport();
  await expect(alert).toHaveCount(0);

  await addElsewhere(sandbox, JERSEY);
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  await expect(async () => {
    await touch('touchStart', { x: 195, y: 200 });
    for (let y = 220; y <= 400; y += 20) await touch('touchMove', { x: 195, y });
    await touch('touchEnd');
    await expect(cart.locator('order-line')).toHaveCount(1, { timeout: 2000 });
  }).toPass();

  const pay = cart.getByRole('button', { name: 'Ir a pagar' }).first();
  await pay.click();
  await expect(
    page.locator('page-datos-envio-miembro-v4').getByRole('button', { name: 'Siguiente paso' }),
  ).toBeVisible();
  await device(page, 'back');
  await addElsewhere(sandbox, '00007-001-U');
  await pay.click();
  await expect(alert).toContainText('Tu carrito cambió');
  await alert.getByRole('button', { name: 'Aceptar' }).click();
  await expect(cart.locator('order-line')).toHaveCount(2);
});
