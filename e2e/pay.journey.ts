import type { Page } from '@playwright/test';
import { KZSTREET } from '../sandbox/data/catalogue.ts';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { chooseChain, device, expect, openAccount, openCartWith, signIn, test } from './journey.ts';
import {
  addElsewhere,
  answer,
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

const STORE_CARD = '6003110000004821';
const CODE = '123456';
const CARD = '5123450000000008';
const SECURITY_CODE = '8391';

type Step = (page: Page) => Promise<unknown>;

const tap =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name, exact: true }).dblclick();
const inWindow =
  (word: string): Step =>
  (page) =>
    answer(page, word);
/** Answers in the dialog that a button opens over the app. */
const inDialog =
  (word: string, open: Step = finish): Step =>
  async (page) => {
    await open(page);
    await page.getByRole('button', { name: word, exact: true }).click();
  };
const inPayPal = (word: string) => inDialog(word, tap('Pagar con PayPal'));

async function chooseOfTheShop(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Crédito kz' }).click();
  await page.getByRole('button', { name: 'Elige tu crédito' }).click();
  await page.getByRole('radio', { name }).click();
}
const choose =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name }).first().dblclick();

const fillInCard =
  (number: string): Step =>
  async (page) => {
    await choose('Mercado Pago')(page);
    const field = (name: string) => page.getByRole('textbox', { name });
    await field('Número de tarjeta').fill('');
    await field('Número de tarjeta').pressSequentially(number);
    await field('Nombre del titular').fill('Zoraida Quiñones');
    await page.getByRole('button', { name: 'Vencimiento' }).click();
    await page.getByRole('button', { name: 'Aceptar' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await field('Número de CVV2').fill(SECURITY_CODE);
  };
const fillInStoreCard =
  (code: string): Step =>
  async (page) => {
    if (!(await page.getByRole('textbox', { name: 'Código de verificación' }).isVisible())) {
      await chooseOfTheShop(page, 'Tarjeta kzcard');
      await page.getByRole('textbox', { name: 'Número de tarjeta kzcard' }).pressSequentially(STORE_CARD);
      await page.getByRole('button', { name: 'Enviar mensaje' }).click();
      await page.getByLabel('A un solo cargo').check();
    }
    await page.getByRole('textbox', { name: 'Código de verificación' }).fill(code);
  };

interface Way {
  fillIn: Step;
  pay: Step;
  /** Given up or refused: what is done, what the person reads then, and where. */
  unpaid?: [done: Step, text: string, place: string][];
  /** What the gateway doesn't take, and what the person reads. */
  refused?: [fillIn: Step, text: string];
}
const WAYS: Record<string, Way> = {
  'Mercado Pago': {
    fillIn: fillInCard(CARD),
    pay: finish,
    refused: [fillInCard('5123450000000000'), 'No pudimos validar tu tarjeta'],
  },
  PayPal: {
    fillIn: choose('PayPal'),
    pay: inPayPal('Pagar'),
    unpaid: [
      [inPayPal('Cancelar'), 'Pagar con PayPal', SUMMARY],
      [inPayPal('PayPal falla'), 'No pudimos completar tu compra', SUMMARY],
    ],
  },
  Aplazo: {
    fillIn: choose('Aplazo'),
    pay: inWindow('Aceptar el plan'),
    unpaid: [
      [inWindow('Cancelar y volver'), 'Finalizar compra', SUMMARY],
      [inWindow('Cerrar sin responder'), 'Finalizar compra', SUMMARY],
    ],
  },
  cash: { fillIn: choose('Efectivo'), pay: finish },
  'pay in store': { fillIn: (page) => chooseOfTheShop(page, 'Pago en tienda'), pay: finish },
  'the store card': {
    fillIn: fillInStoreCard(CODE),
    pay: finish,
    refused: [fillInStoreCard('654321'), 'El código de verificación no es correcto'],
  },
  'a voucher': {
    fillIn: (page) => chooseOfTheShop(page, 'kzvale electrónico'),
    pay: inDialog('Pagar'),
    unpaid: [
      [inDialog('Cancelar'), 'Finalizar compra', SUMMARY],
      [inDialog('El vale falla'), 'El vale no se pudo cobrar', SUMMARY],
    ],
  },
};

for (const [name, { fillIn, pay, unpaid = [], refused }] of Object.entries(WAYS)) {
  test(`${name}: refused, given up, and paid at last`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    if (refused) {
      await refused[0](page);
      await goOn(page);
      await finish(page);
      await expectEnd(page, sandbox, refused[1], SUMMARY, 0);
      await device(page, 'back');
    }
    await fillIn(page);
    await goOn(page);
    for (const [done, text, place] of unpaid) {
      await done(page);
      await expectEnd(page, sandbox, text, place, 0);
    }
    await pay(page);
    await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  });
}

for (const name of Object.keys(WAYS)) {
  test(`${name}: the order is placed, but its answer is lost`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    await WAYS[name].fillIn(page);
    await goOn(page);
    await sandbox.post('faults', { url: '/checkout', drop: true, after: true });
    await WAYS[name].pay(page);
    await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  });
}

/** A voucher pays, but the order is refused. */
async function payInVain(page: Page, sandbox: Sandbox): Promise<void> {
  await WAYS['a voucher'].fillIn(page);
  await goOn(page);
  const body = { errors: [{ errorKey: '_ERR', errorMessage: 'El pedido no se pudo hacer' }] };
  await sandbox.post('faults', { url: '/checkout', status: 400, body });
  await WAYS['a voucher'].pay(page);
  await expectEnd(page, sandbox, 'El pedido no se pudo hacer', SUMMARY, 0);
}

test('once a voucher has paid, nothing pays the order again when its placing is refused', async ({ page, sandbox }) => {
  test.slow(); // it goes to the till more than once
  await goToTill(page, sandbox);
  await payInVain(page, sandbox);
  await device(page, 'back');
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'ya está pagado con otro método', PAYMENT, 0);
  await WAYS['a voucher'].fillIn(page);
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('a voucher that has paid is not asked again after a restart, nor for another total', async ({ page, sandbox }) => {
  test.slow(); // it goes to the till more than once
  const payAgain = async () => {
    await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
    await page.getByRole('button', { name: 'Siguiente paso' }).click();
    await WAYS['a voucher'].fillIn(page);
    await goOn(page);
    await finish(page);
  };
  await goToTill(page, sandbox, 'ana');
  await payInVain(page, sandbox);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await page.reload();
  await chooseChain(page, 'quenforta');
  await page.getByRole('button', { name: 'Carrito, 1 artículo' }).click();
  await payAgain();
  await expectEnd(page, sandbox, 'Ya pagaste $1,649.00 por este pedido, que ahora suma $1,484.10', PAYMENT, 0);

  for (const place of [PAYMENT, 'page-datos-envio-miembro-v4']) {
    await device(page, 'back');
    await expect(page.locator(place)).toHaveCount(0);
  }
  await page.getByRole('button', { name: 'Eliminar BIENVENIDA10' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('page-carrito-v4 .total b')).toHaveText('$1,649.00');
  await payAgain();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

for (const [name, button] of [
  ['PayPal', 'Pagar con PayPal'],
  ['Mercado Pago', 'Finalizar compra'],
  ['the store card', 'Finalizar compra'],
]) {
  test(`${name}: the servers fail, then the session ends; no secret is left`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    await WAYS[name].fillIn(page);
    await goOn(page);
    // The servers quote what they were sent.
    const pairs = { card_num: STORE_CARD, txt_num: CODE };
    const protocolData = Object.entries(pairs).map(([name, value]) => ({ name, value }));
    const body = { cardNumber: CARD, securityCode: SECURITY_CODE, paymentInstruction: [{ protocolData }] };
    await sandbox.post('faults', { url: '/payment_instruction', method: 'PUT', status: 500, body });
    await WAYS[name].pay(page);
    await expectEnd(page, sandbox, 'Ha ocurrido algo inesperado', PAYMENT, 0);
    await expectUntold(page, sandbox, [CARD, SECURITY_CODE, STORE_CARD, CODE], /payment_instruction/);
    await goOn(page);
    await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
    await tap(button)(page);
    await expectEnd(page, sandbox, 'La sesión terminó', STORE, 0);
  });
}

for (const name of ['Aplazo', 'cash', 'pay in store', 'a voucher']) {
  test(`${name}: the session ends before the payment`, async ({ page, sandbox }) => {
    await goToTill(page, sandbox);
    await WAYS[name].fillIn(page);
    await goOn(page);
    await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
    await finish(page);
    await expectEnd(page, sandbox, 'La sesión terminó', STORE, 0);
  });
}

test('a total that changes at the last moment is shown before it is paid', async ({ page, sandbox }) => {
  await goToTill(page, sandbox);
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await finish(page);
  await expectEnd(page, sandbox, '$1,484.10', SUMMARY, 0);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('Mercado Pago: a store without an account there says so before a card is typed', async ({ page, sandbox }) => {
  await goToTill(page, sandbox);
  await sandbox.post('faults', { url: 'online_store', body: { resultList: [{ userData: {} }] }, times: 9 });
  await choose('Mercado Pago')(page);
  await expectEnd(page, sandbox, 'elige otra forma de pago', PAYMENT, 0);
  await expect(page.getByRole('textbox', { name: 'Número de tarjeta' })).toHaveValue('');
});

test('a method says that it does not go with a promotion code, which can be removed', async ({ page, sandbox }) => {
  await sandbox.post('dictionary', { 'codigo-promociones-restringidos-Efectivo': 'BIENVENIDA10' });
  await goToTill(page, sandbox);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await WAYS['cash'].fillIn(page);
  await page.locator('terms-acceptance input').check();
  await expect(page.getByText('Tu código de promoción no se puede usar con esta forma de pago')).toBeVisible();
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await page.getByRole('button', { name: 'Eliminar cupón' }).click();
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('what another device puts into the cart on the way to the till is sent to the same address', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox);
  await device(page, 'back');
  await expect(page.locator(PAYMENT)).toHaveCount(0);
  await addElsewhere(sandbox, '00007-001-U');
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('who looks around from the till finds the purchase in its own chain, and the cart with its own prices', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox, 'ana', '00005-001-U'); // electronics cost more by voucher
  await page.locator(PAYMENT).getByRole('button', { name: 'Menú' }).click();
  await page.locator('side-menu').getByText('Favoritos').click();
  const boots = page.locator('page-favoritos').getByRole('listitem').filter({ hasText: 'Tenis Azotea Mid' });
  await boots.getByRole('button', { name: 'Ver producto' }).click();
  await expect(page.locator('page-detalle-producto-v4')).toBeVisible();
  await expect(page.locator('body')).toHaveClass(/chain-kzstreet/);
  await device(page, 'back');
  await expect(page.locator('page-detalle-producto-v4')).toHaveCount(0);
  await device(page, 'back');
  await expect(page.locator('body')).toHaveClass(/chain-quenforta/);
  await WAYS['a voucher'].fillIn(page);
  await expect(page.getByText('Total a pagar: $3,600.00')).toBeVisible();
  for (const place of [PAYMENT, 'page-datos-envio-miembro-v4']) {
    await device(page, 'back');
    await expect(page.locator(place)).toHaveCount(0);
  }
  await expect(page.locator('page-carrito-v4 .total b')).toHaveText('$3,240.00');
});

test('an answer for the order of one chain never fills the cart of the other', async ({ page, sandbox }) => {
  await openAccount(page, 'ana');
  await openCartWith(page, sandbox, { '00006-001-27': 1 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await sandbox.post('faults', { method: 'PUT', url: '/shipping_info', delayMs: 3000 });
  const sent = page.waitForResponse((response) => response.url().includes('/shipping_info'));
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  const message = { notificationId: '1', tipo_notificacion: 5, store_id: KZSTREET };
  await device(page, 'push', message, { opened: true });
  // While the new home opens, the old one is still there
  const badge = page.locator('page-tienda-v4 cart-button button').last();
  await expect(badge).toHaveAccessibleName('Carrito, 0 artículos');
  await sent;
  await page.waitForTimeout(1000); // in which it would come
  await expect(badge).toHaveAccessibleName('Carrito, 0 artículos');
});

test('a guest who signs in on the way to the till is led to the cart that is theirs now', async ({ page, sandbox }) => {
  await goToTill(page, sandbox);
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await page.locator(SUMMARY).getByRole('button', { name: 'Menú' }).click();
  await page.locator('side-menu').getByText('Ver mi cuenta').click();
  await signIn(page, 'ana');
  await expect(page.locator('page-mi-cuenta')).toBeVisible();
  await device(page, 'back');
  await expect(page.locator('page-carrito-v4').getByText('Tu carrito está vacío')).toBeVisible();
});

test('a member pays a part with points', async ({ page, sandbox }) => {
  await goToTill(page, sandbox, 'ana');
  const points = page.getByRole('textbox', { name: 'Puntos' });
  await points.fill('99999');
  await expect(page.getByText('No tienes tantos puntos')).toBeVisible();
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Resumen de compra' })).toContainText('$1,649.00');
  await points.fill('1501');
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  await expect(page.locator(SUMMARY).getByText('Usas 1,501.00 puntos y pagas $1,498.90')).toBeVisible();
  await finish(page);
  await expect(page.locator(CONFIRMATION).getByText('$1,498.90')).toHaveCount(2);
  const [{ paymentInstruction }] = await sandbox.orders();
  expect(paymentInstruction?.map(({ payMethodId, piAmount }) => [payMethodId, piAmount])).toEqual([
    ['Efectivo', '1498.9'],
    ['ClubKzPuntos', '150.1'],
  ]);
});

test('points that were used elsewhere meanwhile are not offered again', async ({ page, sandbox }) => {
  await goToTill(page, sandbox, 'ana');
  await page.getByRole('textbox', { name: 'Puntos' }).fill('1501');
  await WAYS['cash'].fillIn(page);
  await goOn(page);
  const [{ url, headers }] = (await sandbox.requests('loyalty/cards')).slice(-1);
  const left = await (await fetch(sandbox.address + url, { headers })).json();
  left.cards.rewards.balancePoints = '240';
  await sandbox.post('faults', { url: 'loyalty/cards', body: left });
  const body = { errors: [{ errorKey: '_ERR_NOT_ENOUGH_POINTS', errorMessage: 'No tienes puntos suficientes' }] };
  await sandbox.post('faults', { url: '/checkout', status: 400, body });
  await finish(page);
  await expectEnd(page, sandbox, 'No tienes puntos suficientes', SUMMARY, 0);
  await device(page, 'back');
  await expect(page.getByText('Tienes 240.00 puntos')).toBeVisible();
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await page.getByRole('textbox', { name: 'Puntos' }).fill('');
  await expect(page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' })).toBeEnabled();
});
