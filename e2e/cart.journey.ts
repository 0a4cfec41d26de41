/*
 * Checks that the cart keeps the right lines, total and promotion codes when requests fail, stock
 * runs out, the connection drops or a guest signs in. The tests fill a cart through
 * `openCartWith`, act on it as a customer would, and compare the lines and the total on the page.
 * Faults and changes from elsewhere are timed between two steps of the customer, so the order of
 * the calls is part of each case. Where the page can't show how a result came about, the logged
 * requests are compared.
 */
import type { Page } from '@playwright/test';
import { chooseChain, device, expect, openCartWith, signIn, skipWelcome, test } from './journey.ts';
import { addElsewhere } from './till.ts';

/** At least three of size M are in stock, but only two of size G. */
const JERSEY = '00321-106';
/**
 * This part number ends with its size and can be put into a cart as it is, whereas `JERSEY` needs
 * one added, as in `00321-106-M`.
 */
const SHOES = '00006-001-27';
const BACKPACK = '00007-001-U';

const cart = (page: Page) => page.locator('page-carrito-v4');
const lines = (page: Page) => cart(page).locator('order-line');
const total = (page: Page) => cart(page).locator('.total b');
/**
 * Looks inside the alert only, so that a button with the same name on the page behind it is not
 * pressed.
 */
const accept = (page: Page) => page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();

async function applyCode(page: Page, code: string): Promise<void> {
  await page.getByPlaceholder('Código de promoción').fill(code);
  await page.getByRole('button', { name: 'Aplicar' }).click();
  // Waits until the cart lists the code, so that a second code is sent only after the first has
  // been accepted.
  await expect(page.getByRole('button', { name: `Eliminar ${code}` })).toBeVisible();
}

test.beforeEach(async ({ page }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
});

test("when a size can't be changed, the cart keeps the old one, and the next try has the new one only", async ({
  page,
  sandbox,
}) => {
  await openCartWith(page, sandbox, { [`${JERSEY}-M`]: 3 });
  const edit = page.locator('page-editar-producto');
  // Saves with a double click on purpose: the second click must not add the new size twice, so the
  // quantity has to stay at 3.
  const change = async (size: string) => {
    await edit.getByRole('button', { name: /Tallas/ }).click();
    await page.locator('ion-modal').getByText(size, { exact: true }).click();
    await edit.getByRole('button', { name: 'Guardar cambios' }).dblclick();
  };
  await page.getByRole('button', { name: 'Editar' }).click();
  // Three pieces are asked for and two are in stock, so nothing may change: the line is still M
  // with a quantity of 3.
  await change('G');
  await expect(page.getByText('hay 2 disponibles y pediste 3')).toBeVisible();
  await accept(page);
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(cart(page).getByRole('heading', { name: 'Tu carrito (3)' })).toBeVisible();
  await expect(lines(page)).toHaveText(/Talla:\s*M\s*Cantidad\s*3/);

  await page.getByRole('button', { name: 'Editar' }).click();
  // The new size gets into the cart, but the old one can't be taken out. For a moment both may be
  // there, which is what the message says.
  await sandbox.post('faults', { url: 'delete_order_item', status: 500, times: 3 });
  await change('XG');
  await expect(page.getByText('La talla nueva ya está en tu carrito, pero quizá también la anterior.')).toBeVisible();
  await accept(page);
  await expect(edit.getByRole('button', { name: 'Tallas XG' })).toBeVisible();
  await edit.getByRole('button', { name: 'Guardar cambios' }).click();
  // A single expected text also proves that there is a single line, because Playwright refuses a
  // locator that matches several. The total agrees: 3 × $679.20 = $2,037.60, with nothing left of
  // size M.
  await expect(lines(page)).toHaveText(/Talla:\s*XG\s*Cantidad\s*3/);
  await expect(total(page)).toHaveText('$2,037.60');

  await page.getByRole('button', { name: 'Editar' }).click();
  // This time the calculation after the change gets no answer. The line must still be there to
  // delete, and deleting it must leave the cart empty.
  await sandbox.post('faults', { url: 'cart/calculate', drop: true });
  await change('M');
  await lines(page).getByRole('button', { name: 'Eliminar' }).click();
  await accept(page);
  await expect(cart(page).getByText('Tu carrito está vacío')).toBeVisible();
});

test('the cart says that there is no connection, and shows its lines when there is one', async ({ page, sandbox }) => {
  await openCartWith(page, sandbox, { [SHOES]: 1, [BACKPACK]: 2 });
  await expect(lines(page)).toHaveCount(2);
  await page.getByRole('button', { name: 'Volver' }).click();
  await device(page, 'setOnline', false);
  // The label counts pieces, not lines: one pair of shoes and two backpacks make 3, while the cart
  // shows two lines.
  await page.getByRole('button', { name: 'Carrito, 3 artículos' }).click();
  await expect(cart(page).getByText('No hay conexión a internet')).toBeVisible();
  await page.getByRole('button', { name: 'Volver' }).click();
  await device(page, 'setOnline', true);
  await page.getByRole('button', { name: 'Carrito, 3 artículos' }).click();
  await expect(lines(page)).toHaveCount(2);
});

test('lines can be seen and removed although other requests of the cart fail', async ({ page, sandbox }) => {
  // Both faults are posted before the cart is filled, so that its first load meets them.
  await sandbox.post('faults', { url: 'payment_instruction', status: 500, times: 9 });
  await sandbox.post('faults', { url: 'productview/byIds', status: 500, times: 99 });
  await openCartWith(page, sandbox, { [SHOES]: 1, [BACKPACK]: 2 });
  await expect(lines(page)).toHaveCount(2);
  // One pair at $1,649.00 and two backpacks at $1,099.00 make $3,847.00, even though the product
  // data can't be read.
  await expect(total(page)).toHaveText('$3,847.00');
  await lines(page).first().getByRole('button', { name: 'Eliminar' }).click();
  await accept(page);
  await expect(lines(page)).toHaveCount(1);
  // Without product data the line is recognised by its part number, not by its name.
  await expect(lines(page)).toContainText(BACKPACK);
  await lines(page).getByRole('button', { name: 'Eliminar' }).click();
  await accept(page);
  await expect(cart(page).getByText('Tu carrito está vacío')).toBeVisible();
});

test('a guest who signs in keeps the lines, which are sent in one request, and the promotion codes', async ({
  page,
  sandbox,
}) => {
  await openCartWith(page, sandbox, { [SHOES]: 1, [`${JERSEY}-M`]: 3, [BACKPACK]: 2 });
  await applyCode(page, 'P150');
  await applyCode(page, 'BIENVENIDA10');
  const before = await total(page).innerText();
  // Counted after the codes are applied, so that the slice below leaves out what the guest has
  // sent and keeps what signing in causes.
  const sent = (await sandbox.requests()).length;
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await page.getByRole('button', { name: 'Comprar con mi cuenta' }).click();
  await signIn(page, 'ana');
  await expect(cart(page).getByText('terminación 4821')).toBeVisible();
  await expect(lines(page)).toHaveCount(3);
  await expect(total(page)).toHaveText(before);

  const changes = (await sandbox.requests())
    .slice(sent)
    .filter(({ method, url }) => method === 'POST' && /\/cart$|promotion_code$/.test(url))
    .map(({ body }) => body as { orderItem?: { partNumber: string }[]; promoCode?: string });
  // The first request must carry all three lines in their old order. The rest must be the two
  // codes in the order in which they were applied, so a line sent on its own would break the
  // comparison.
  expect(changes[0].orderItem?.map(({ partNumber }) => partNumber)).toEqual([SHOES, `${JERSEY}-M`, BACKPACK]);
  expect(changes.slice(1).map(({ promoCode }) => promoCode)).toEqual(['P150', 'BIENVENIDA10']);
});

test('a guest whose session has ended can sign in with the cart, and reads what is out of stock by now', async ({
  page,
  sandbox,
}) => {
  await openCartWith(page, sandbox, { [SHOES]: 1, [BACKPACK]: 2 });
  await expect(lines(page)).toHaveCount(2);
  const none = { response: [{ currentlyAvailable: 0 }] };
  // From here on the shoes count as sold out, although they are already in the cart. The sign-in
  // further down is what brings this to light.
  await sandbox.post('faults', { url: `GetAvailability?sku=${SHOES}`, body: none, times: 9 });
  const pay = page.getByRole('button', { name: 'Ir a pagar' }).first();
  const withAccount = page.getByRole('button', { name: 'Comprar con mi cuenta' });
  await pay.click();
  await expect(withAccount).toBeVisible();
  // Going back and pressing the button again makes the app compare the cart once more, now with a
  // backpack it doesn't know of.
  await device(page, 'back');
  await expect(withAccount).toHaveCount(0);
  await addElsewhere(sandbox, BACKPACK); // as a request does that seemed lost and arrives late
  await pay.click();
  await expect(page.locator('ion-alert')).toContainText('Tu carrito cambió');
  await accept(page);
  // The guest session ends only after the changed cart has been accepted, so the sign-in has to
  // work from a session that is no longer valid.
  await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
  await pay.click();
  await withAccount.click();
  await signIn(page, 'beto');
  await expect(page.getByText('No pudimos pasar a tu cuenta: Tenis Brisa 3 azul cobalto (talla 27)')).toBeVisible();
  await accept(page);
  // The shoes stay behind and the backpack moves to the account, so one line remains.
  await expect(lines(page)).toHaveCount(1);
  await expect(lines(page)).toContainText('Mochila Travesía');
});
