/*
 * Tests the customer's own coupons, first in their list and then in the cart, which offers a part
 * of them and takes typed codes as well. The order of rows is compared each time, with a newly
 * added coupon on top. The second test loses responses after the server has done its work, so the
 * list must show the server's state and not that of the failed request.
 */
import type { Page } from '@playwright/test';
import { chooseChain, expect, openCartWith, openFromMenu, signIn, skipWelcome, test } from './journey.ts';

const coupons = (page: Page) => page.locator('.coupon');

async function add(page: Page, code: string): Promise<void> {
  await page.getByRole('button', { name: 'Agregar cupón' }).click();
  await page.getByRole('textbox', { name: 'Código de promoción' }).fill(code);
  // The exact name is needed, because “Agregar” is also a part of “Agregar cupón”.
  await page.getByRole('button', { name: 'Agregar', exact: true }).click();
}

test('coupons can be added and deleted; the cart offers those of its chain and applies the chosen one', async ({
  page,
  sandbox,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openFromMenu(page, 'Cupones');
  await signIn(page, 'ana');
  await expect(coupons(page)).toHaveText([/R200/, /P150/, /BIENVENIDA10/]);
  await add(page, 'NADA');
  await expect(page.getByText('Ese cupón no existe')).toBeVisible();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await add(page, 'ENVIO');
  await expect(coupons(page)).toHaveText([/ENVIO/, /R200/, /P150/, /BIENVENIDA10/]);
  await coupons(page).filter({ hasText: 'BIENVENIDA10' }).click();
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await expect(coupons(page)).toHaveText([/ENVIO/, /R200/, /P150/]);

  await page.getByRole('button', { name: 'Volver' }).click();
  await openCartWith(page, sandbox, { '00006-001-27': 1 });
  await page.getByRole('button', { name: 'Seleccionar de mis cupones' }).click();
  // R200 is not offered for this cart, although it is in the customer's list. Typed by hand
  // further down, it is accepted.
  await expect(coupons(page)).toHaveText([/ENVIO/, /P150/]);
  await coupons(page).filter({ hasText: 'P150' }).click();
  await expect(page.getByRole('button', { name: 'Eliminar P150' })).toBeVisible();
  const total = page.locator('page-carrito-v4 .total b');
  // The shoes cost $1,649.00, and P150 takes off 150.
  await expect(total).toHaveText('$1,499.00');

  // The typed code is applied as soon as the one in its way is gone.
  await page.getByRole('textbox', { name: 'Código de promoción' }).fill('R200');
  const pay = page.getByRole('button', { name: 'Ir a pagar' }).last();
  // Paying first tries the code that is still in the field. P150 stands in its way, so the app
  // stays in the cart.
  await pay.click();
  await expect(page.getByText('Ya tienes P150.')).toBeVisible();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0); // it closes
  // The alert before must be closed by now, or the next “Aceptar” might match two buttons.
  await page.getByRole('button', { name: 'Eliminar P150' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  // The full price is back, so R200 is not applied until paying is tried again.
  await expect(total).toHaveText('$1,649.00');
  await pay.click();
  await expect(page.locator('page-datos-envio-miembro-v4')).toBeVisible();
  // R200 now takes off 200. The total is read from the cart page, which stays in the document
  // behind the delivery page.
  await expect(total).toHaveText('$1,449.00');
});

test('coupons are added and deleted although the response is lost', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openFromMenu(page, 'Cupones');
  await signIn(page, 'ana');
  await expect(coupons(page)).toHaveText([/R200/, /P150/, /BIENVENIDA10/]);
  // `after` lets the server add the coupon before the response is dropped. Adding it again would
  // be wrong; the coupon has to appear once, without an alert.
  await sandbox.post('faults', { url: '/add_cupon', drop: true, after: true });
  await add(page, 'ENVIO');
  await expect(coupons(page)).toHaveText([/ENVIO/, /R200/, /P150/, /BIENVENIDA10/]);
  await sandbox.post('faults', { url: '/delete_cupon', drop: true, after: true });
  await coupons(page).filter({ hasText: 'P150' }).click();
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await expect(coupons(page)).toHaveText([/ENVIO/, /R200/, /BIENVENIDA10/]);
  await expect(page.locator('ion-loading, ion-alert')).toHaveCount(0);

  // The line stays away for the list too.
  await sandbox.post('faults', { url: '/delete_cupon', drop: true, after: true });
  // With the list out of reach too, the app can't find out what became of the coupon. It shows an
  // alert, and the retry then reads the list without R200.
  await sandbox.post('faults', { url: '/listado_cupones', drop: true });
  await coupons(page).filter({ hasText: 'R200' }).click();
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(coupons(page)).toHaveText([/ENVIO/, /BIENVENIDA10/]);
});
