/*
 * Breaks purchases off between the payment and the confirmation, and checks what the customer
 * reads and how many orders the server ends up with. The tests first bring a guest or a member to
 * the summary or the payment page. Then they disturb the purchase through the sandbox, with a
 * fault, an ended session or a change from another device, or they cut the connection or restart
 * the app. A disturbance has to be in place before the tap or request that it should hit, so the
 * order of the lines matters.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import type { Order } from '../src/services/api/records/cart.ts';
import { addShoeOfKzstreet, device, expect, openFromMenu, signIn, test } from './journey.ts';
import {
  addElsewhere,
  answer,
  applyCodeElsewhere,
  changeElsewhere,
  CONFIRMATION,
  expectEnd,
  finish,
  goOn,
  goToTill,
  PAYMENT,
  payInCashElsewhere,
  removeElsewhere,
  restart,
  restartWhilePlacing,
  SUMMARY,
} from './till.ts';
import { WAYS } from './ways.ts';

// Purchases that are interrupted after the payment, or after the order was sent.

const REFUSED = { errors: [{ errorKey: '_ERR', errorMessage: 'El pedido no se pudo hacer' }] };

/**
 * At the summary this product comes to $3,600.00, while the one that goToTill adds by default
 * comes to $1,649.00.
 */
const ELECTRONICS = '00005-001-U';
const SHIPPING = 'page-datos-envio-miembro-v4';

const alert = (page: Page) => page.locator('ion-alert');
/**
 * The click waits for the button, so no separate wait for the alert is needed. It fails if two
 * open alerts offer the same button, because Playwright demands a single match.
 */
const onAlert = (page: Page, name: string) => alert(page).getByRole('button', { name, exact: true }).click();

/**
 * `way` must be a key of WAYS. Without `name` the customer is a guest, and without `partNumber`
 * goToTill uses its own product, because undefined triggers the default.
 */
async function atSummary(page: Page, sandbox: Sandbox, way: string, name?: string, partNumber?: string): Promise<void> {
  await goToTill(page, sandbox, name, partNumber);
  await WAYS[way].fillIn(page);
  await goOn(page);
}

/** Pays with the voucher, but the commerce server refuses the order. */
async function payRefusedOrder(page: Page, sandbox: Sandbox): Promise<void> {
  // The fault must be set before the payment, because the order is sent right after it. Nothing
  // clears the fault, yet some callers go on to finish the same order, so they count on it hitting
  // just one request.
  await sandbox.post('faults', { url: '/checkout', status: 400, body: REFUSED });
  await WAYS['a voucher'].pay(page);
  await expect(alert(page)).toContainText('El pedido no se pudo hacer');
  // The amount is left open because one caller pays a part with points: both $1,649.00 and
  // $1,498.90 match.
  await expect(alert(page)).toContainText(/Recibimos tu pago de \$1,\d+\.\d\d.*800 000 0000/);
  await onAlert(page, 'Ahora no');
  // Callers may tap on the page next, and an alert that is still closing would cover it.
  await expect(alert(page)).toHaveCount(0);
}

test('the connection is lost just after the order was placed: the order is confirmed when it is back', async ({
  page,
  context,
  sandbox,
}) => {
  // Triples the time limit, because single waits below may take up to 30 seconds.
  test.slow();
  await atSummary(page, sandbox, 'Mercado Pago');
  // With `after`, the server places the order before the answer is lost. The second of delay
  // leaves time to go offline while the app is still waiting.
  await sandbox.post('faults', { url: '/checkout', delayMs: 1000, drop: true, after: true });
  // Listening starts before the tap, or a quick request could be missed. The connection is cut
  // only once the request has left, or the order would never reach the server.
  const sent = page.waitForRequest(/\/checkout/);
  await finish(page);
  await sent;
  await context.setOffline(true);
  await expect(alert(page)).toContainText('Todavía no sabemos si tu pedido', { timeout: 30_000 });
  await onAlert(page, 'Aceptar');
  await context.setOffline(false);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("the connection is lost before the order is placed: the customer reads later that it wasn't", async ({
  page,
  context,
  sandbox,
}) => {
  test.slow();
  await atSummary(page, sandbox, 'cash');
  // Without `after`, the request is dropped before the server places anything.
  await sandbox.post('faults', { url: '/checkout', delayMs: 1000, drop: true });
  const sent = page.waitForRequest(/\/checkout/);
  await finish(page);
  await sent;
  await context.setOffline(true);
  await expect(alert(page)).toContainText('No lo pagues otra vez', { timeout: 30_000 });
  await context.setOffline(false);
  // For a minute, the servers might still be placing it.
  await page.evaluate(() => {
    // The value is taken once, so Date.now stands still one minute ahead. Timers and `new Date()`
    // keep the real time, and loading the page again would undo the change.
    const later = Date.now() + 60_000;
    Date.now = () => later;
  });
  await expect(alert(page)).toContainText('no quedó hecho. Ya puedes pagarlo', { timeout: 30_000 });
  // The first alert was never closed, so a count of one shows that the new message replaced it
  // instead of lying on top of it.
  await expect(alert(page)).toHaveCount(1);
  await onAlert(page, 'Aceptar');
  // goOn starts at the payment page and needs a chosen method, so this also shows that the app
  // went back there and kept the choice.
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('the app is closed while the order is placed: the next start shows its confirmation', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'cash', 'ana');
  // The server places the order, but its answer is held back for 5 seconds. The restart comes as
  // soon as the sandbox counts one order, so the app never sees that answer.
  await restartWhilePlacing(page, sandbox, finish);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  // The request may come after the confirmation is shown, so it is polled. The restart must not
  // lose it.
  await expect.poll(async () => (await sandbox.requests('/kzfraude/triggerOrder')).length).toBe(1);
});

test('a paid order that was refused can be finished after a restart, without paying again and with its points', async ({
  page,
  sandbox,
}) => {
  test.slow();
  await goToTill(page, sandbox, 'ana');
  // The points take $150.10 off: $1,649.00 becomes the $1,498.90 that the summary shows after the
  // restart.
  await page.getByRole('textbox', { name: 'Puntos' }).fill('1501');
  await WAYS['a voucher'].fillIn(page);
  await goOn(page);
  await payRefusedOrder(page, sandbox);

  // The order can't be paid with another method.
  await page.getByRole('button', { name: 'Efectivo' }).first().click();
  // Choosing cash has to bring the alert back. If it didn't, this tap would find no button and the
  // test would fail.
  await onAlert(page, 'Ahora no');
  await restart(page);
  await onAlert(page, 'Terminar compra');
  await expect(page.locator(SUMMARY).locator('.total')).toContainText('$1,498.90');
  await expect(page.locator(SUMMARY).getByRole('heading', { name: 'Tenis Brisa 3 azul cobalto' })).toBeVisible();
  await page.locator(SUMMARY).getByRole('button', { name: 'Finalizar compra' }).click();
  await expect(page.locator(CONFIRMATION).getByText('Tu pedido ha sido recibido')).toBeVisible();
  // expectEnd doesn't fit here, because it demands one payment for each order. This order has two,
  // and the comparison also fixes their sequence: the voucher first, then the points.
  const [{ paymentInstruction }] = await sandbox.orders();
  expect(paymentInstruction?.map(({ payMethodId }) => payMethodId)).toEqual(['KzValeElectronico', 'ClubKzPuntos']);
});

test("an order that was paid on the bank's own page and then refused can be finished after a restart", async ({
  page,
  context,
  sandbox,
}) => {
  test.slow();
  await goToTill(page, sandbox, 'ana');
  await page.goto('/#forma-pago-v4'); // Only the earlier payment page offers this method.
  // Going to an address that differs only after the # doesn't load the page again, so the reload
  // is what starts the app there.
  await page.reload();
  await page.getByRole('button', { name: 'Preferencia de pago' }).click();
  await page.getByRole('radio', { name: 'Tarjeta en la página del banco' }).click();
  await page.locator('terms-acceptance input').check();
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await sandbox.post('faults', { url: '/checkout', status: 400, body: REFUSED });
  await answer(page, 'Pagar');
  await expect(alert(page)).toContainText('Recibimos tu pago de $1,649.00');
  await restart(page);

  await expect(alert(page)).toContainText('Recibimos tu pago');
  // Finishing fails without a connection, but the paid order must stay within reach. Below, the
  // cart offers it again.
  await context.setOffline(true);
  await onAlert(page, 'Terminar compra');
  await expect(alert(page)).toContainText('conexión');
  await onAlert(page, 'Aceptar');
  await context.setOffline(false);
  // The pattern demands a count that starts with 1 to 9, so an empty cart doesn't match.
  await page.getByRole('button', { name: /^Carrito, [1-9]/ }).click();
  await onAlert(page, 'Terminar compra');
  await page.locator(SUMMARY).getByRole('button', { name: 'Finalizar compra' }).click();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('when the total of a paid order has changed, the customer is warned before paying again', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'a voucher', 'ana');
  await payRefusedOrder(page, sandbox);
  // The code comes after the payment, so the order now costs $1,484.10 although $1,649.00 was
  // paid.
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await restart(page);
  await expect(alert(page)).toContainText(/Ya pagaste \$1,649.00 por tu pedido \d+, que después cambió/);
  await onAlert(page, 'Cancelar');
});

test('a voucher pays for an order that another device has placed: the customer reads where to call, even after a restart', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'a voucher', 'ana');
  await finish(page);
  const pay = page.getByRole('button', { name: 'Pagar', exact: true });
  // Once the voucher's dialog is open, the app has already got past the summary. The other device
  // must not order earlier, or the app could notice it before the voucher pays.
  await expect(pay).toBeVisible();
  await payInCashElsewhere(sandbox);
  await pay.click();
  const text = /Recibimos tu pago de \$1,649.00.* ya estaba hecho con otro pago. Llámanos al 800 000 0000/;
  await expect(alert(page)).toContainText(text);
  await expect(page.locator(CONFIRMATION)).toBeVisible();
  // Nobody has tapped the alert yet, so it must come back. expectEnd then accepts it, and after
  // the next restart it must stay away.
  await restart(page);
  await expect(alert(page)).toContainText(text);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  await restart(page);
  // Waits until the app has started. On a page that is still empty, the count of zero below would
  // pass without proving anything.
  await expect(page.getByRole('button', { name: /^Carrito/ })).toBeVisible();
  await expect(page.locator(`ion-alert, ${CONFIRMATION}`)).toHaveCount(0);
});

test('a paid order that lost its address and its price on another device can be finished for what was paid', async ({
  page,
  sandbox,
}) => {
  test.slow();
  await atSummary(page, sandbox, 'a voucher', 'ana', ELECTRONICS);
  await expect(page.locator(SUMMARY).locator('.total b')).toHaveText('$3,600.00');
  await finish(page);
  const pay = page.getByRole('button', { name: 'Pagar', exact: true });
  await expect(pay).toBeVisible();
  // The body is undefined because fetch rejects a GET request that has one.
  const { orderItem } = (await changeElsewhere(sandbox, 'cart/@self', undefined, 'GET')) as Order;
  // Adding the same product again creates a new line, which has no delivery address yet. That is
  // why the shipping page comes before the summary at the end.
  await removeElsewhere(sandbox, orderItem![0].orderItemId);
  await addElsewhere(sandbox, ELECTRONICS);
  await changeElsewhere(sandbox, 'cart/@self/payment_instruction', {}, 'DELETE');
  await pay.click();
  await expect(alert(page)).toContainText('Recibimos tu pago de $3,600.00');
  await onAlert(page, 'Ahora no');

  // The other chain isn't concerned.
  await addShoeOfKzstreet(page);
  await page.getByRole('button', { name: 'Ir al carrito' }).click();
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await expect(page.locator(SHIPPING)).toBeVisible();

  // restart also chooses quenforta, which leads back from the other chain to the paid order.
  await restart(page);
  await onAlert(page, 'Terminar compra');
  await page.locator(SHIPPING).getByRole('button', { name: 'Siguiente paso' }).click();
  await page.locator(SUMMARY).getByRole('button', { name: 'Finalizar compra' }).click();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  // The order must cost what the voucher paid, whatever happened to the line in between.
  expect((await sandbox.orders())[0].grandTotal).toBe('3600.00');
});

test('a guest who has paid and then signs in reads that the order could be charged again', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'a voucher');
  await payRefusedOrder(page, sandbox);
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  await expect(alert(page)).toContainText(/Recibimos tu pago.*se te puede cobrar otra vez/);
});

test('the session ends after the voucher has paid: the member signs in again and finishes', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'a voucher', 'ana');
  await finish(page);
  const pay = page.getByRole('button', { name: 'Pagar', exact: true });
  await expect(pay).toBeVisible();
  // The session ends while the dialog is open, so the voucher can still pay but the order can't be
  // finished without a new sign-in.
  await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
  await pay.click();
  await expect(alert(page)).toContainText(/Recibimos tu pago.*Inicia sesión para verlo o terminarlo/, {
    timeout: 30_000,
  });
  await onAlert(page, 'Aceptar');
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  await onAlert(page, 'Terminar compra');
  await page.locator(SUMMARY).getByRole('button', { name: 'Finalizar compra' }).click();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('the session ends while the order is placed and the app is closed: the member signs in again to see it', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'cash', 'ana');
  // The session ends after the server has counted the order and before the restart. Any earlier,
  // the order itself could fail.
  await restartWhilePlacing(page, sandbox, finish, () => sandbox.post('expire', { errorKey: 'CWXBB1012E' }));
  await expect(alert(page)).toContainText(/No sabemos si tu pedido.*Inicia sesión para verlo o terminarlo/);
  await onAlert(page, 'Aceptar');
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("a guest's session ends while Aplazo places the order: the guest reads where to ask for it", async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'Aplazo');
  const opened = page.waitForEvent('popup');
  // `answer` would tap in the window at once. Here the session has to end between the window's
  // opening and the tap.
  await finish(page);
  const accept = (await opened).getByText('Aceptar el plan');
  await expect(accept).toBeVisible();
  await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
  await accept.click();
  // A guest has no account in which to look the order up, so the alert must give its number and
  // the telephone number.
  await expect(alert(page)).toContainText(/No sabemos si tu pedido \d+ quedó hecho. Llámanos al 800 000 0000/);
});

/** Opens Aplazo's page. The result closes it, places the order as Aplazo does, and sends the link that says so. */
async function atAplazo(page: Page, sandbox: Sandbox) {
  await atSummary(page, sandbox, 'Aplazo');
  const opened = page.waitForEvent('popup');
  await finish(page);
  const window = await opened;
  // The link is read and not tapped, so that a test can place the order, close the window and send
  // the app's link in any sequence.
  const accept = await window.getByText('Aceptar el plan').getAttribute('href');
  return {
    close: () => window.close(),
    // The request runs in the app's page, so it works after the window is closed or the app has
    // restarted. The link is passed as an argument because the function runs in the browser, where
    // the test's variables don't exist.
    place: () => page.evaluate(async (url) => fetch(url!, { redirect: 'manual' }), accept),
    sendLink: () => device(page, 'openLink', 'appkz://link?action=regresarApp&pasarela=aplazo&status=success'),
  };
}

test('Aplazo places the order after its page was closed: the order is confirmed', async ({ page, sandbox }) => {
  const aplazo = await atAplazo(page, sandbox);
  await aplazo.close();
  // The app must have finished dealing with the closed window before the order exists. Otherwise
  // this would test an ordinary payment.
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await aplazo.place();
  await aplazo.sendLink();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('Aplazo places the order long after its link: until then, nothing else can pay for it', async ({
  page,
  sandbox,
}) => {
  test.slow();
  const aplazo = await atAplazo(page, sandbox);
  // The link says success, but no order exists yet. The app must wait for the order and not
  // believe the link.
  await aplazo.sendLink();
  await expect(page.locator('ion-loading')).toContainText('Estamos esperando la respuesta sobre tu pedido');
  await restart(page);
  await page.getByRole('button', { name: /^Carrito, [1-9]/ }).click();
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await expect(page.locator('ion-loading')).toContainText('Estamos esperando la respuesta sobre tu pedido');
  await aplazo.place();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("the app restarts while Aplazo's page is open: its link takes back that the payment was interrupted", async ({
  page,
  sandbox,
}) => {
  const aplazo = await atAplazo(page, sandbox);
  await restart(page);
  // Playwright fails if a locator matches twice, so this also checks that the alert has just one
  // button.
  await expect(alert(page).getByRole('button')).toBeVisible();
  await expect(alert(page)).toContainText(/se interrumpió. Si alcanzaste a autorizarlo, llámanos al 800 000 0000/);
  await aplazo.sendLink();
  await expect(alert(page)).toContainText('Estamos esperando la respuesta sobre tu pedido');
  await aplazo.place();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("when the payment with a voucher can't be reported, the next start reports it", async ({ page, sandbox }) => {
  await atSummary(page, sandbox, 'a voucher');
  // This breaks only the report. The order itself goes through, so the customer sees a normal
  // confirmation.
  await sandbox.post('faults', { url: 'kzvaleelectronico/pago', status: 500 });
  await WAYS['a voucher'].pay(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  const reports = async () => (await sandbox.requests('kzvaleelectronico/pago')).map(({ status }) => status);
  await expect.poll(reports).toEqual([500]);
  await restart(page);
  // The whole list is compared, so the restart must add one successful report and no more.
  await expect.poll(reports).toEqual([500, 200]);
  await expect(page.locator(CONFIRMATION)).toHaveCount(0);
});

for (const way of ['cash', 'a voucher']) {
  test(`${way}: if another device has changed the order, the app returns to the payment page`, async ({
    page,
    sandbox,
  }) => {
    await atSummary(page, sandbox, way, 'ana');
    await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
    // Uses finish and not the way's own `pay`, because the voucher's dialog must not open for a
    // changed order.
    await finish(page);
    // The code takes 10% off: $1,649.00 less $164.90 is $1,484.10. Zero orders means that the
    // server's list must be empty.
    await expectEnd(page, sandbox, '$1,484.10', PAYMENT, 0);
    await expect(page.locator(PAYMENT).getByRole('button', { name: 'Resumen de compra' })).toContainText('$1,484.10');
  });
}

test('what another device adds while the summary is open gets its delivery address before anything is paid', async ({
  page,
  sandbox,
}) => {
  await atSummary(page, sandbox, 'a voucher');
  await addElsewhere(sandbox, '00007-001-U');
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido cambió', SHIPPING, 0);
  // The earlier payment page must be gone, not just hidden, so the customer can't go back to it
  // and skip the address. The voucher is therefore chosen again below.
  await expect(page.locator(PAYMENT)).toHaveCount(0);
  await page.locator(SHIPPING).getByRole('button', { name: 'Siguiente paso' }).click();
  await WAYS['a voucher'].fillIn(page);
  await goOn(page);
  await WAYS['a voucher'].pay(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});
