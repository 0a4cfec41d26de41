/*
 * Walks through the checkout up to the confirmation or an error: first with loops over the payment
 * methods, then with single scenarios such as lost responses, ended sessions, a slow PayPal script
 * and loyalty points. The steps from till.ts bring the app to the payment page, on to the summary
 * and to the final tap, while WAYS supplies what differs between methods. Trouble is set up
 * through the sandbox right before the action that should meet it, because setting it up earlier
 * could hit a request of the preparation. The last argument of expectEnd is 0 after failed or
 * abandoned attempts and 1 where the confirmation is reached.
 */
import type { Page, Route } from '@playwright/test';
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { NotificationType } from '../src/services/engagement/notification-type.ts';
import { device, expect, openAccount, openCartWith, openFromMenu, signIn, tapPush, test } from './journey.ts';
import {
  addElsewhere,
  applyCodeElsewhere,
  CONFIRMATION,
  expectEnd,
  expectUntold,
  finish,
  goOn,
  goToTill,
  PAYMENT,
  STORE,
  SUMMARY,
} from './till.ts';
import { CARD, CODE, choose, SECURITY_CODE, STORE_CARD, tap, WAYS } from './ways.ts';

// In an entry of WAYS, unpaid is a list of triples (step, expected text, expected place) and
// refused is a pair (step, expected text). Both may be missing: without unpaid the inner loop runs
// zero times, and without refused the first block is skipped.
for (const [name, { fillIn, pay, unpaid = [], refused }] of Object.entries(WAYS)) {
  test(`${name}: the payment is refused, then cancelled, and succeeds at last`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    // A refusal shows up on the summary, after the final tap. Going back from there returns to the
    // payment page, where fillIn can start over with data that is accepted.
    if (refused) {
      await refused[0](page);
      await goOn(page);
      await finish(page);
      await expectEnd(page, sandbox, refused[1], SUMMARY, 0);
      await device(page, 'back');
    }
    await fillIn(page);
    await goOn(page);
    // These attempts follow one another without filling in the form again, so each must leave the
    // app in a state from which the next one, and finally pay, can start.
    for (const [done, text, place] of unpaid) {
      await done(page);
      await expectEnd(page, sandbox, text, place, 0);
    }
    await pay(page);
    await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  });
}

for (const name of Object.keys(WAYS)) {
  test(`${name}: the order is placed, but the response is lost`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    await WAYS[name].fillIn(page);
    await goOn(page);
    // With after set, the sandbox handles the checkout before it drops the response, so the order
    // exists although the app gets no answer. The test expects the confirmation and the count 1,
    // not an error that would tempt the customer to pay twice.
    await sandbox.post('faults', { url: '/checkout', drop: true, after: true });
    await WAYS[name].pay(page);
    await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  });
}

// The first item is a key of WAYS, the second the label of the button that starts the payment on
// the summary. The label is needed for the second attempt, which taps the button directly instead
// of running the whole pay step.
for (const [name, button] of [
  ['PayPal', 'Pagar con PayPal'],
  ['Mercado Pago', 'Finalizar compra'],
  ['the store card', 'Finalizar compra'],
]) {
  test(`${name}: the payment fails and leaves no card data in log or storage; then the session ends`, async ({
    page,
    sandbox,
  }) => {
    await goToTill(page, sandbox);
    await WAYS[name].fillIn(page);
    await goOn(page);
    // The error response repeats the card data.
    const pairs = { card_num: STORE_CARD, txt_num: CODE };
    // Gives [{ name: 'card_num', value: STORE_CARD }, { name: 'txt_num', value: CODE }], a list of
    // name and value pairs. The name in this callback hides the name of the payment method
    // outside.
    const protocolData = Object.entries(pairs).map(([name, value]) => ({ name, value }));
    const body = { cardNumber: CARD, securityCode: SECURITY_CODE, paymentInstruction: [{ protocolData }] };
    await sandbox.post('faults', { url: '/payment_instruction', method: 'PUT', status: 500, body });
    await WAYS[name].pay(page);
    await expectEnd(page, sandbox, 'Ha ocurrido algo inesperado', PAYMENT, 0);
    // Checked after the error message has appeared, when the app has already dealt with the
    // response that contains the four values. A check before the payment would miss what the error
    // handling writes.
    await expectUntold(page, sandbox, [CARD, SECURITY_CODE, STORE_CARD, CODE], /payment_instruction/);
    await goOn(page);
    // Ends the session after the summary is open again, so that the tap on the button meets the
    // ended session, and not the way to the summary. The form wasn't filled in a second time: it
    // must have survived the failed payment.
    await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
    await tap(button)(page);
    await expectEnd(page, sandbox, 'Tu sesión terminó', STORE, 0);
  });
}

for (const name of ['Aplazo', 'cash', 'pay in store', 'a voucher']) {
  test(`${name}: the session ends before the payment`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    await WAYS[name].fillIn(page);
    await goOn(page);
    // The order matters here too: the form and the summary still need a valid session, and the
    // final tap is the first step after its end.
    await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
    await finish(page);
    await expectEnd(page, sandbox, 'Tu sesión terminó', STORE, 0);
  });
}

/** Opens the summary with PayPal while the script of its button is loading. The result lets the script come, or fail. */
async function awaitPayPal(page: Page, sandbox: Sandbox): Promise<(comes?: boolean) => void> {
  // The promise runs its callback at once, so answer is the real resolver before the next
  // statement. The empty function is a starting value for the type checker, which can't see that
  // assignment.
  let answer = (_: boolean) => {};
  const answered = new Promise<boolean>((resolve) => (answer = resolve));
  // The request for the script waits here until the test decides: true sends it on, false aborts
  // it as a network failure.
  const respond = async (route: Route) => ((await answered) ? route.continue() : route.abort());
  // Must be registered before the checkout is opened, or the script could be requested unnoticed.
  // Because of times: 1 a later request for the script isn't held back, so a new attempt after a
  // failure can succeed.
  await page.route('**/sdk/paypal.js', respond, { times: 1 });
  await goToTill(page, sandbox);
  await choose('PayPal')(page);
  await page.locator('terms-acceptance input').check();
  await page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' }).click();
  await expect(page.locator('#paypal-button')).toBeVisible(); // a placeholder
  // Called without an argument, this lets the script come; answer(false) makes it fail.
  return (comes = true) => answer(comes);
}
/**
 * Goes back to the payment page while the script is still held back. It waits until the summary
 * has left the document, so that what the caller does next can't touch the old summary. The
 * returned function has no parameter in its type: callers here can let the script come, but not
 * fail.
 */
async function leaveLoadingPayPal(page: Page, sandbox: Sandbox): Promise<() => void> {
  const answer = await awaitPayPal(page, sandbox);
  await page.locator(SUMMARY).getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator(SUMMARY)).toHaveCount(0);
  return answer;
}

test('PayPal: whoever goes back while its button is loading finds the button when they return', async ({
  page,
  sandbox,
}) => {
  const answer = await leaveLoadingPayPal(page, sandbox);
  await page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' }).click();
  await expect(page.locator('#paypal-button')).toBeVisible();
  // Released after the summary was opened a second time, so the script that the first summary
  // asked for must serve the second one.
  answer();
  await WAYS['PayPal'].pay(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("PayPal: a button that comes too late doesn't close the confirmation of an order that was paid in cash", async ({
  page,
  sandbox,
}) => {
  const answer = await leaveLoadingPayPal(page, sandbox);
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await finish(page);
  // The confirmation has to be open before the script is released; otherwise the test would not
  // show what a late button does to it.
  await expect(page.locator(CONFIRMATION)).toBeVisible();
  answer();
  // If all is well, nothing happens, and there is no event to wait for. The pause gives a late
  // reaction time to show itself before the confirmation is checked again.
  await page.waitForTimeout(1500);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("PayPal: whoever is on another page isn't told that its button doesn't come, and finds it when they return", async ({
  page,
  sandbox,
}) => {
  const answer = await awaitPayPal(page, sandbox);
  await device(page, 'setPosition', 19.43, -99.13);
  await openFromMenu(page, 'Mapa de sucursales');
  await expect(page.locator('page-sucursales')).toBeVisible();
  await expect(page.locator(SUMMARY)).toBeHidden(); // until the map has come in, it is still in view
  // The script fails while the map covers the checkout. An alert would now speak of a page that
  // the customer has left, so none may appear, even after the pause.
  answer(false);
  await page.waitForTimeout(1500);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await device(page, 'back');
  // Back on the summary, paying works because the script can be requested anew: the held route was
  // used up by its one request.
  await WAYS['PayPal'].pay(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('Mercado Pago: if it is not set up for the store, the app says so before a card is typed', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox);
  // Answers the request for the store's settings with an entry whose userData is empty. Set after
  // the till is reached and before the method is chosen; times: 9 covers repeated requests, so
  // that a second try by the app can't find the real settings.
  await sandbox.post('faults', { url: 'online_store', body: { resultList: [{ userData: {} }] }, times: 9 });
  await choose('Mercado Pago')(page);
  await expectEnd(page, sandbox, 'elige otra forma de pago', PAYMENT, 0);
  // The card field is there and still empty, which shows that the message came before any typing.
  await expect(page.getByRole('textbox', { name: 'Número de tarjeta' })).toHaveValue('');
});

test('a payment method says that it is barred by a promotion code, which can be removed', async ({ page, sandbox }) => {
  // The end of the key, Efectivo, is the id under which cash is sent in an order, so this entry
  // bars the code BIENVENIDA10 for cash.
  await sandbox.post('dictionary', { 'codigo-promociones-restringidos-Efectivo': 'BIENVENIDA10' });
  await goToTill(page, sandbox);
  // The code is applied outside this page after the checkout has begun, so the app has to find out
  // about it by itself.
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await WAYS['cash'].fillIn(page);
  await page.locator('terms-acceptance input').check();
  await expect(page.getByText('Tu código de promoción no se puede usar con esta forma de pago')).toBeVisible();
  // The terms were accepted two steps earlier, so they can't be the reason why the button is
  // disabled. What remains is the promotion code.
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  // The sandbox removes the code but the response gets lost. The app must notice that the code is
  // gone, or the customer could not go on.
  await sandbox.post('faults', { method: 'DELETE', url: '/assigned_promotion_code', drop: true, after: true });
  await page.getByRole('button', { name: 'Eliminar cupón' }).click();
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('a product that another device adds during the checkout is sent to the same address', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox);
  await device(page, 'back');
  await expect(page.locator(PAYMENT)).toHaveCount(0);
  // The product is added while the address page is in front. Tapping on from there again has to
  // include a line that the page didn't know when it was first completed.
  await addElsewhere(sandbox, '00007-001-U');
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('back from a page of the other chain, the checkout is in its own chain; the cart has its normal prices', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox, 'ana', '00005-001-U'); // Electronics cost more when they are paid with a voucher.
  await openFromMenu(page, 'Favoritos');
  const boots = page.locator('page-favoritos').getByRole('listitem').filter({ hasText: 'Tenis Azotea Mid' });
  await boots.getByRole('button', { name: 'Ver producto' }).click();
  await expect(page.locator('page-detalle-producto-v4')).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await device(page, 'back');
  // Waits until the product page is gone, so that the second back leaves the favourites and isn't
  // swallowed by the running transition.
  await expect(page.locator('page-detalle-producto-v4')).toHaveCount(0);
  await device(page, 'back');
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await WAYS['a voucher'].fillIn(page);
  await expect(page.getByText('Total a pagar: $3,600.00')).toBeVisible();
  // Leaves the payment page and then the address page, waiting for each to disappear before the
  // next back. The voucher price of $3,600.00 must not stay behind: the cart shows $3,240.00
  // again, $360.00 less.
  for (const place of [PAYMENT, 'page-datos-envio-miembro-v4']) {
    await device(page, 'back');
    await expect(page.locator(place)).toHaveCount(0);
  }
  await expect(page.locator('page-carrito-v4 .total b')).toHaveText('$3,240.00');
});

test("a late response for one chain's order does not change the other chain's cart", async ({ page, sandbox }) => {
  await openAccount(page, 'ana');
  await openCartWith(page, sandbox, { '00006-001-27': 1 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  // Holds the response back for three seconds, long enough for the push to switch to the other
  // chain while the request is still under way.
  await sandbox.post('faults', { method: 'PUT', url: '/shipping_info', delayMs: 3000 });
  // The wait starts before the click, so the response can't slip through. It is awaited further
  // down, after the badge of the new chain was seen at 0.
  const sent = page.waitForResponse((response) => response.url().includes('/shipping_info'));
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await tapPush(page, { tipo_notificacion: NotificationType.STORE, store_id: KZSTREET });
  // The last of the two: while the new home opens, the old one still exists.
  const badge = page.locator('page-tienda-v4 cart-button button').last();
  await expect(badge).toHaveAccessibleName('Carrito, 0 artículos');
  await sent;
  await page.waitForTimeout(1000); // time for the cart to change, if there is a fault
  await expect(badge).toHaveAccessibleName('Carrito, 0 artículos');
});

test("a guest who signs in during the checkout comes back to the account's own cart", async ({ page, sandbox }) => {
  await goToTill(page, sandbox);
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await openFromMenu(page, 'Ver mi cuenta');
  await signIn(page, 'ana');
  await expect(page.locator('page-mi-cuenta')).toBeVisible();
  // The summary was open before the sign-in, yet one step back shows the cart: the guest's order
  // is not resumed under the account.
  await device(page, 'back');
  await expect(page.locator('page-carrito-v4')).toContainText('Tenis Brisa 3');
});

test('a member pays a part of the order with points', async ({ page, sandbox }) => {
  // Sets a limit of $1,500.00 for TarjetaClub. The order of $1,649.00 is above it, so the store
  // card is accepted as soon as points bring the rest down to the limit.
  await sandbox.post('dictionary', {
    'monto-maximo-compra-metodos-inhabilitados': 'TarjetaClub',
    'monto-maximo-compra-TarjetaClub': '1500',
  });
  await goToTill(page, sandbox, 'ana');
  const points = page.getByRole('textbox', { name: 'Puntos' });
  // More points than the member has are not deducted, so the amount stays at the full $1,649.00.
  await points.fill('99999');
  await expect(page.getByText('No tienes tantos puntos')).toBeVisible();
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Resumen de compra' })).toContainText('$1,649.00');
  // Ten points are worth one peso: 1501 points take off $150.10 and leave $1,498.90, just under
  // the limit of $1,500.00. Clearing the field brings back $1,649.00 and with it the message about
  // the limit, while the code that was typed for the card stays.
  await points.fill('1501');
  await WAYS['the store card'].fillIn(page);
  await points.fill('');
  await expect(page.getByText('Esta forma acepta pagos de hasta $1,500.00')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Código de verificación' })).toHaveValue(CODE);
  await points.fill('1501');
  await expect(page.getByText('Esta forma acepta pagos de hasta')).toHaveCount(0);
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await expect(page.locator(SUMMARY).getByText('Usas 1,501.00 puntos y pagas $1,498.90')).toBeVisible();
  // The order is placed at once, but the response waits for a second. In that time the next fault
  // can be set up, so that it meets the request for the points that follows the order and not the
  // one before it.
  await sandbox.post('faults', { url: '/checkout', delayMs: 1000, after: true });
  const sent = page.waitForRequest(/\/checkout/);
  await finish(page);
  await sent;
  const body = { errors: [{ errorKey: 'ERR_KZ_SERVICE_NOT_RESPONDING' }] };
  await sandbox.post('faults', { url: 'loyalty/cards', status: 500, body });
  await expect(page.locator(CONFIRMATION).getByText('$1,498.90')).toHaveCount(2);
  // The second to last request failed with 500, so another one came after it: the app has tried
  // again by itself. Polling is needed because that second request may still be on its way.
  await expect.poll(async () => (await sandbox.requests('loyalty/cards')).at(-2)?.status).toBe(500);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(page.locator(CONFIRMATION).getByText('Puntos usados')).toBeVisible();
  const [{ paymentInstruction }] = await sandbox.orders();
  // The two parts add up to the total: 1498.9 + 150.1 = 1649. Amounts are sent as strings without
  // a trailing zero, and the comparison also fixes the order, cash before points.
  expect(paymentInstruction?.map(({ payMethodId, piAmount }) => [payMethodId, piAmount])).toEqual([
    ['Efectivo', '1498.9'],
    ['ClubKzPuntos', '150.1'],
  ]);
});

test("while the club doesn't respond, a member can pay, and see the points on another try", async ({
  page,
  sandbox,
}) => {
  await sandbox.post('faults', { url: '/clubkz/loyalty', status: 500, times: 99 });
  await goToTill(page, sandbox, 'ana');
  const club = page.locator('checkout-clubkz-puntos');
  await expect(club.getByText('Tus puntos del club')).toBeVisible();
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await device(page, 'back');
  // Ends the remaining failures, of which 99 were ordered, so that the tap on the retry button
  // gets a real answer.
  await sandbox.endFaults();
  await club.getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(club.getByText('Tienes 3,240.00 puntos')).toBeVisible();
  await expect(club.getByText('Tus puntos del club')).toHaveCount(0);
});

test("points that were spent on another device in the meantime can't be used", async ({ page, sandbox }) => {
  await goToTill(page, sandbox, 'ana');
  await page.getByRole('textbox', { name: 'Puntos' }).fill('1501');
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  // Repeats the app's latest request for the card with the same headers to get a genuine response.
  // Just the balance is then changed, so the app sees a valid card with fewer points.
  const [{ url, headers }] = (await sandbox.requests('loyalty/cards')).slice(-1);
  const left = await (await fetch(sandbox.address + url, { headers })).json();
  left.cards.rewards.balancePoints = '240';
  // Set after the summary was reached with 1501 points, so the new balance of 240 first comes up
  // during the final tap. The order must stop there and lead back to the payment page.
  await sandbox.post('faults', { url: 'loyalty/cards', body: left });
  await finish(page);
  await expectEnd(page, sandbox, 'No tienes tantos puntos', PAYMENT, 0);
  await expect(page.getByText('Tienes 240.00 puntos')).toBeVisible();
  // The field still holds 1501, more than the 240 that are left, which blocks the button. Emptying
  // the field is enough to go on without points.
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await page.getByRole('textbox', { name: 'Puntos' }).fill('');
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' })).toBeEnabled();
});
