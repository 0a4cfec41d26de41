/*
 * Pays off a store card and looks at vouchers as the customer diego, while the sandbox refuses,
 * delays or loses answers. A payment goes from the wallet to the statement, then to the amount and
 * the card form, and ends with a receipt or a message that it isn't confirmed yet. The balance of
 * 5,210.90 and the payment of 1,500.50 tie the tests together: 3,710.40 is left when exactly one
 * payment has counted. Recorded requests show whether something was sent twice.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { device, expect, openAccount, openFromMenu, openProductByPush, test, wallet } from './journey.ts';

/**
 * A number that the form accepts, unlike the one that fillInCard types first.
 */
const CARD = '4152310000000001';

// Keeps dates and times on the pages independent of the time zone of the machine that runs the
// tests.
test.use({ timezoneId: 'America/Mexico_City' });

/** Opens the card's statement and fills in a payment. */
async function fillInPayment(page: Page, sandbox: Sandbox, code: string): Promise<void> {
  // The dash matters: the text is matched as a part, so '4821' alone would also fit the voucher
  // entry with 48210.
  await wallet(page).filter({ hasText: '- 4821' }).click();
  await page.getByRole('button', { name: 'Pagar mi tarjeta' }).click();
  await fillInCard(page, sandbox, code);
}

/** Fills in a payment of 1,500.50 pesos with a debit card. */
async function fillInCard(page: Page, sandbox: Sandbox, code: string): Promise<void> {
  // A test can fill in the form twice, so the wait below is for one more request than before, not
  // for a fixed number.
  const before = (await sandbox.requests('/bines')).length;
  const amount = page.getByRole('textbox', { name: 'Escribe el monto' });
  const goOn = page.getByRole('button', { name: 'Seleccionar método de pago' });
  await page.getByText('Opcional').click();
  // One centavo more than the balance of 5,210.90, so it isn't possible to go on. It is also too
  // much after a first payment, when 3,710.40 is left.
  await amount.fill('5210.91');
  await expect(goOn).toBeDisabled();
  await amount.fill('1500.50');
  await goOn.click();
  // Wait until the list of accepted cards is loaded.
  await expect.poll(async () => (await sandbox.requests('/bines')).length).toBe(before + 1);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  const number = page.getByRole('textbox', { name: 'Número de tarjeta' });
  // Types key by key, as a customer does, and the message must appear for a card that doesn't take
  // part. The field is emptied before the accepted number is typed, or the digits would be added
  // to the first one.
  await number.pressSequentially('5123450000000008');
  await expect(page.getByText('Paga con una tarjeta de débito participante')).toBeVisible();
  await number.fill('');
  await number.pressSequentially(CARD);
  await page.getByRole('textbox', { name: 'Nombre del titular' }).fill('Diego Paredes');
  await page.getByRole('textbox', { name: 'Código de seguridad' }).fill(code);
  // Accepts the expiry date that the picker proposes. The test then waits until the picker has
  // gone, since it would cover the form.
  await page.getByRole('button', { name: 'Vencimiento' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}
/**
 * Taps twice on purpose: each call of pay may lead to one payment request, which the tests check
 * by counting. The page is named because the statement has a button with the same text.
 */
const pay = (page: Page) =>
  page.locator('page-pagar-tarjeta-agregar-tarjeta-v4').getByRole('button', { name: 'Pagar mi tarjeta' }).dblclick();

test('the store card is paid off once, after a refused payment, and its balance is lower', async ({
  page,
  sandbox,
}) => {
  await openAccount(page, 'diego');
  // The sandbox refuses a payment with the security code 000 and approves one with 123.
  await fillInPayment(page, sandbox, '000');
  await pay(page);
  await expect(page.getByText('El banco no aprobó el pago')).toBeVisible();
  await page.getByRole('button', { name: 'Sí' }).click();
  // After the refusal the other fields are still filled in, and only the code has to be typed
  // again.
  await page.getByRole('textbox', { name: 'Código de seguridad' }).fill('123');
  await pay(page);
  const receipt = page.locator('page-pagar-tarjeta-pago-exitoso-v4');
  await expect(receipt.getByText('$1,500.50')).toBeVisible();
  await expect(receipt.getByText('mil quinientos pesos con 50/100 m.n.')).toBeVisible();
  // Two requests for four taps: the refused payment and the approved one.
  expect(await sandbox.requests('/tarjetaclubkz/abono')).toHaveLength(2);

  await receipt.getByRole('button', { name: 'Volver' }).click();
  // 5,210.90 less 1,500.50 is 3,710.40, so the refused payment has not been deducted.
  await expect(page.locator('page-estado-cuenta-v4').getByText('$3,710.40')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Desligar tarjeta' })).toHaveCount(0); // that is for the club card
  await page.locator('page-estado-cuenta-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(wallet(page).first()).toBeVisible();
});

test('a push message doesn’t open its product before the customer has read that the payment was made', async ({
  page,
  sandbox,
}) => {
  await openAccount(page, 'diego');
  await fillInPayment(page, sandbox, '123');
  // The payment is made at once, but its answer is held back for 1.5 seconds. That leaves a time
  // in which a push message can arrive while the app is still waiting.
  await sandbox.post('faults', { url: '/tarjetaclubkz/abono', after: true, delayMs: 1500 });
  await pay(page);
  // The message is sent only when the payment has reached the sandbox. Sent earlier, it could open
  // the product before there is a payment to protect.
  await expect.poll(async () => (await sandbox.requests('/tarjetaclubkz/abono')).length).toBe(1);
  await openProductByPush(page, '100006');
  await expect(page.locator('page-pagar-tarjeta-pago-exitoso-v4').getByText('$1,500.50')).toBeVisible();
  // While the receipt is still sliding in, messages are ignored too.
  await expect(async () => {
    await openProductByPush(page, '100006');
    // The short timeout lets toPass send a new message when the previous one was ignored. A longer
    // wait would be in vain, since an ignored message isn't expected to open anything later.
    await expect(page.locator('page-detalle-producto-v4')).toBeVisible({ timeout: 3000 });
  }).toPass();
});

test('the customer reads later that a payment was made: in the statement, or when the app starts again', async ({
  page,
  sandbox,
}) => {
  await openAccount(page, 'diego');
  await fillInPayment(page, sandbox, '123');
  // The payment is made and its response is lost, so the app can't tell at first whether it
  // succeeded. The statement then finds it, and the balance is lower.
  await sandbox.post('faults', { url: '/tarjetaclubkz/abono', drop: true, after: true });
  await pay(page);
  await expect(page.getByText('Todavía no podemos confirmar tu pago de $1,500.50')).toBeVisible();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  const statement = page.locator('page-estado-cuenta-v4');
  await expect(statement.getByText('Ya está en tu tarjeta tu pago de $1,500.50')).toBeVisible();
  await expect(statement.getByText('$3,710.40')).toBeVisible();

  await statement.getByRole('button', { name: 'Volver' }).click();
  // The second payment of 1,500.50 still fits into the remaining 3,710.40.
  await fillInPayment(page, sandbox, '123');
  await sandbox.post('faults', { url: '/tarjetaclubkz/abono', after: true, delayMs: 5000 });
  await pay(page);
  // Counts the first payment too. The reload must come after the request has arrived, but within
  // the 5 seconds before its answer, so that the app restarts with an open payment.
  await expect.poll(async () => (await sandbox.requests('/tarjetaclubkz/abono')).length).toBe(2);
  await page.reload();
  await expect(page.getByText('Ya está en tu tarjeta tu pago de $1,500.50')).toBeVisible();
});

test('while a payment isn’t confirmed, the customer is warned before paying again', async ({ page, sandbox }) => {
  await openAccount(page, 'diego');
  await fillInPayment(page, sandbox, '123');
  // Without after, the payment isn't carried out in the sandbox. The balance at the end shows
  // this, as it is lower by just one payment.
  await sandbox.post('faults', { url: '/tarjetaclubkz/abono', status: 500, body: { header: 500 } });
  await pay(page);
  await expect(page.getByText('Recibimos tu pago')).toBeVisible();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('page-tienda-v4')).toBeVisible();

  await openFromMenu(page, 'Ver mi cuenta');
  await wallet(page).filter({ hasText: '- 4821' }).click();
  const statement = page.locator('page-estado-cuenta-v4');
  await expect(statement.getByText('Todavía no podemos confirmar tu pago de $1,500.50')).toBeVisible();
  const again = page.locator('ion-alert', { hasText: '¿Quieres pagar otra vez?' });
  await statement.getByRole('button', { name: 'Pagar mi tarjeta' }).click();
  await again.getByRole('button', { name: 'No' }).click();
  // The first question must be gone before the button is tapped again, or the same locator could
  // find the alert that is closing.
  await expect(again).toHaveCount(0);
  await statement.getByRole('button', { name: 'Pagar mi tarjeta' }).click();
  await again.getByRole('button', { name: 'Sí' }).click();

  // The second payment is refused and then succeeds, which says nothing about the first.
  await fillInCard(page, sandbox, '000');
  // The warning and the form have sent nothing yet: the one request is still that of the first
  // payment.
  expect(await sandbox.requests('/tarjetaclubkz/abono')).toHaveLength(1);
  await pay(page);
  await page
    .locator('ion-alert', { hasText: 'El banco no aprobó el pago' })
    .getByRole('button', { name: 'Sí' })
    .click();
  await page.getByRole('textbox', { name: 'Código de seguridad' }).fill('123');
  await pay(page);
  await page.locator('page-pagar-tarjeta-pago-exitoso-v4').getByRole('button', { name: 'Volver' }).click();
  await expect(statement.getByText('$3,710.40')).toBeVisible();
  // Both payments have the same amount, so the app must not take the second one as the
  // confirmation of the first.
  await expect(statement.getByText('Todavía no podemos confirmar tu pago de $1,500.50')).toBeVisible();
});

test('while vouchers can’t be loaded, the customer reads so, and can try again', async ({ page, sandbox }) => {
  await openAccount(page, 'diego');
  // Each fault is used up by one request, so the page gets further with each try: first nothing is
  // loaded, then one voucher is missing, then all are there.
  await sandbox.post('faults', { url: '/s2credit/customer-search', status: 500 });
  await sandbox.post('faults', { url: '/s2credit/coupon-search', body: '' });
  await wallet(page).filter({ hasText: '48210' }).click();
  const alert = page.locator('ion-alert', { hasText: 'Ha ocurrido algo inesperado' });
  // A failed request must not be reported as if the customer had no vouchers.
  await expect(alert).not.toContainText('No encontramos');
  await alert.getByRole('button').click();
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(page.getByText('Falta 1 vale: el total no está completo.')).toBeVisible();
  await expect(page.getByText('$2,199.00')).toHaveCount(2);
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  // The total rises from 2,199.00 to 3,699.00, so the voucher that was missing adds 1,500.00.
  await expect(page.getByText('$3,699.00')).toBeVisible();
  await expect(page.getByText('el total no está completo')).toHaveCount(0);
  await page.getByRole('button', { name: 'VALE #77101' }).click();
  // One row of headings and eight payments of 323.00 each.
  await expect(page.getByRole('row')).toHaveCount(9);
  await expect(page.getByText('$323.00')).toHaveCount(8);
  // With larger text or on a narrow phone the columns don't fit, and each payment is a block.
  const columns = page.getByRole('columnheader');
  const setTextSize = (size: string) =>
    page.evaluate((size) => void (document.documentElement.style.fontSize = size), size);
  await expect(columns).toHaveCount(6);
  await setTextSize('150%');
  await expect(columns).toHaveCount(0);
  await setTextSize('');
  await expect(columns).toHaveCount(6);
  await page.setViewportSize({ width: 320, height: 700 });
  // The headings go, but all eight amounts must stay readable in the blocks.
  await expect(columns).toHaveCount(0);
  await expect(page.getByText('$323.00')).toHaveCount(8);
});

test('when the voucher service doesn’t respond, the customer waits only once', async ({ page, sandbox }) => {
  // Installed before the app is opened, so that its timers run on the clock that the test moves.
  await page.clock.install();
  await openAccount(page, 'diego');
  const url = '/s2credit/coupon-search';
  // The delay runs in real time in the sandbox, not on the page's clock. The jump of 30 seconds
  // below therefore reaches the app's time limit before the answer arrives. Repeated requests
  // would be delayed as well, as there are faults for nine.
  await sandbox.post('faults', { url, delayMs: 3000, times: 9 });
  await wallet(page).filter({ hasText: '48210' }).click();
  await expect.poll(async () => (await sandbox.requests(url)).length).toBe(1);
  await page.clock.fastForward(30_000);
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByRole('button', { name: 'Intentar de nuevo' })).toBeVisible();
  // Still one request after the time limit: the app must not repeat it by itself and make the
  // customer wait again.
  expect(await sandbox.requests(url)).toHaveLength(1);
});

test('a statement that can’t be loaded is loaded when the connection is back', async ({ page }) => {
  await page.clock.install();
  await openAccount(page, 'diego');
  await device(page, 'setOnline', false);
  await wallet(page).filter({ hasText: '- 4821' }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.clock.fastForward(30_000);
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByRole('button', { name: 'Intentar de nuevo' })).toBeVisible();
  // Without a loaded statement there is no balance to pay, so the button must stay disabled.
  await expect(page.getByRole('button', { name: 'Pagar mi tarjeta' })).toBeDisabled();
  // Nobody taps "Intentar de nuevo" here. The return of the connection alone has to load the
  // statement.
  await device(page, 'setOnline', true);
  await expect(page.getByText('$5,210.90')).toBeVisible();
});
