/*
 * Checks the shop's cart, promotion codes, sessions and club accounts through requests injected
 * into one server, without opening a port. A test gets its identity from `logIn` or `guest` and
 * passes that whole object as headers to `call`, which also picks out the first error key. `add`
 * fills a cart and `cart` reads it back. The server keeps its state between requests, so the steps
 * inside a test depend on their order, and a reset comes before each test.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { Order } from '../src/services/api/records/cart.ts';
import type { LoyaltyCards } from '../src/services/api/records/loyalty.ts';
import type { UserIdentity } from '../src/services/api/records/person.ts';
import { findProduct, QUENFORTA } from './data/catalogue.ts';
import { FREE_REWARDS_CARD, ONE_TIME_CODE } from './data/club.ts';
import { buildServer } from './server.ts';

const server = await buildServer('dist/app');
const store = `/wcs/resources/store/${QUENFORTA}`;

async function call<T = unknown>(method: 'GET' | 'POST' | 'PUT' | 'DELETE', url: string, who?: object, body?: object) {
  const answer = await server.inject({
    method,
    url: url.startsWith('/') ? url : `${store}/${url}`,
    headers: { ...who },
    ...(body && { payload: body }),
  });
  const json = answer.json();
  return { status: answer.statusCode, json: json as T, errorKey: json.errors?.[0].errorKey as string | undefined };
}
const logIn = async (name = 'ana') =>
  (
    await call<UserIdentity>('POST', 'loginidentity', undefined, {
      logonId: `${name}@quenforta.example`,
      logonPassword: 'Muestra1',
    })
  ).json;
const guest = async () => (await call<UserIdentity>('POST', 'guestidentity')).json;
/**
 * Takes the first size with enough units, since stock differs by size and can be 0. A product
 * without such a size makes the helper throw.
 */
const add = (who: object, partNumber: string, quantity = 1) => {
  const sku = findProduct(partNumber)!.skus.find(({ stock }) => stock >= quantity)!;
  return call('POST', 'cart', who, { orderItem: [{ productId: sku.id, quantity: `${quantity}` }] });
};
const cart = async (who: object) => (await call<Order>('GET', 'cart/@self', who)).json;

beforeEach(() => call('POST', '/sandbox/reset'));

test('/sandbox/expire ends every session with the given error key, with a token or with a password', async () => {
  const member = await logIn();
  // A client that holds a password instead of a token: the Basic header goes with the user's id
  // and a personalization id from a second login.
  const remembered = {
    userId: member.userId,
    personalizationID: (await logIn()).personalizationID,
    Authorization: `Basic ${btoa('ana@quenforta.example:Muestra1')}`,
  };
  // All three identities work first, so the errors further down come from the expiry.
  for (const who of [member, remembered, await guest()]) {
    assert.equal((await call('GET', 'person/@self', who)).status, 200);
  }
  await call('POST', '/sandbox/expire', undefined, { errorKey: 'CWXBB1012E' });
  for (const who of [member, remembered]) {
    assert.equal((await call('GET', 'person/@self', who)).errorKey, 'CWXBB1012E');
  }
  assert.equal((await call('GET', 'person/@self', await logIn())).status, 200);
  const wrong = { Authorization: `Basic ${btoa('ana@quenforta.example:otra')}` };
  assert.equal((await call('GET', 'person/@self', wrong)).status, 401);
});

test('a request without a session is refused; recovering the password unblocks a customer', async () => {
  for (const who of [{}, { userId: '1001' }]) {
    assert.equal((await call('GET', 'person/@self', who)).errorKey, 'CWXBB1010E');
  }
  const body = { logonId: 'fabian@quenforta.example', logonPassword: 'Muestra1' };
  assert.equal((await call('POST', 'loginidentity', undefined, body)).errorKey, '_ERR_USER_LOCKED');
  // The same body is sent before and after, so this shows that recovery lifts the block and leaves
  // the password valid.
  await call('PUT', 'person/@self?action=resetPassword', undefined, { logonId: body.logonId });
  assert.equal((await call('POST', 'loginidentity', undefined, body)).status, 201);
});

test('the totals include lines, offers and promotion codes, to the cent', async () => {
  const who = await guest();
  const [shoe, jersey] = [findProduct('00006-001')!, findProduct('00004-001')!];
  await add(who, shoe.partNumber, 2);
  await add(who, jersey.partNumber);
  // Amounts arrive as decimal text. Rounding is needed because 19.99 * 100 gives
  // 1998.9999999999998. A missing amount becomes NaN, which fails the comparison.
  const cents = (text?: string) => Math.round(Number(text) * 100);

  const ribbon = Math.round(jersey.price! * 0.2);
  let order = await cart(who);
  const products = 2 * shoe.price! + jersey.price! - ribbon;
  assert.equal(cents(order.grandTotal), products);
  assert.equal(cents(order.totalAdjustment), -ribbon);

  await call('POST', 'cart/@self/assigned_promotion_code', who, { promoCode: 'BIENVENIDA10' });
  await call('POST', 'cart/@self/assigned_promotion_code', who, { promoCode: 'P150' });
  order = await cart(who);
  // The 10% is taken from the products after the chain's discount and before the fixed 150.00. If
  // the jersey cost 899.00, its discount would be 179.80 and the products 3,298.00 + 899.00 -
  // 179.80 = 4,017.20; the codes then take 401.72 + 150.00, leaving 3,465.48.
  const off = Math.round(products / 10) + 15000;
  assert.equal(cents(order.grandTotal), products - off);
  assert.equal(cents(order.totalAdjustment), -ribbon - off);

  // Another customer can't see the guest's cart. Every line can be removed, the last one too.
  assert.equal((await call('GET', 'cart/@self', await logIn('beto'))).status, 404);
  // Recalculating after each removal also covers the cart whose last line has just gone. Its total
  // ends at zero, not below, despite the codes applied earlier.
  for (const { orderItemId } of order.orderItem!) {
    await call('PUT', 'cart/@self/delete_order_item', who, { orderItemId });
    assert.equal((await call('POST', 'cart/calculate', who, {})).status, 200);
  }
  assert.equal((await cart(who)).grandTotal, '0.00');
});

test('promotion codes can be unknown, entered twice, mutually exclusive or without effect', async () => {
  const who = await guest();
  await add(who, '00006-001');
  const apply = (promoCode: string) => call('POST', 'cart/@self/assigned_promotion_code', who, { promoCode });
  const codes = async () =>
    (await call<Order>('GET', 'cart/@self/assigned_promotion_code', who)).json.promotionCode?.map(({ code }) => code);

  assert.equal((await apply('NADA')).errorKey, 'ERR_PROMOTION_CODE_INVALID');
  // This code is accepted but has no effect, so the cart doesn't list it.
  assert.equal((await apply('SOLOKZ')).status, 200);
  assert.equal(await codes(), undefined);
  assert.equal((await apply('A/B 10')).status, 200);
  assert.equal((await apply('A/B 10')).errorKey, 'ERR_PROMOTION_CODE_DUPLICATED');
  assert.equal((await apply('P150')).status, 200);
  assert.equal((await apply('R200')).errorKey, 'ERR_PROMOTION_CODE_INVALID');
  // Without the encoding, the slash in the code would split it into two path segments.
  await call('DELETE', `cart/@self/assigned_promotion_code/${encodeURIComponent('A/B 10')}`, who);
  assert.deepEqual(await codes(), ['P150']);
});

test('an account buys only once with a welcome code, and the points that it spends are in its movements', async () => {
  const who = await logIn();
  const apply = () => call('POST', 'cart/@self/assigned_promotion_code', who, { promoCode: 'BIENVENIDA10' });
  await add(who, '00006-001');
  assert.equal((await apply()).status, 200);
  const { orderItem, grandTotal } = await cart(who);
  const lines = orderItem!.map(({ orderItemId }) => ({ orderItemId, addressId: '91001001' }));
  await call('PUT', 'cart/@self/shipping_info', who, { orderItem: lines });
  const payments = [
    { payMethodId: 'ClubKzPuntos', piAmount: '50.00' },
    { payMethodId: 'Efectivo', piAmount: `${Number(grandTotal) - 50}` },
  ];
  await call('POST', 'cart/@self/payment_instruction', who, { paymentInstruction: payments });
  assert.equal((await call('POST', 'cart/@self/checkout', who, {})).status, 201);

  await add(who, '00006-001');
  assert.equal((await apply()).errorKey, 'ERR_PROMOTION_CODE_USED');
  const { json } = await call<LoyaltyCards>('GET', 'clubkz/loyalty/cards?transactions=true', who);
  // The 50.00 paid with points costs 500 of them, ten for each 1.00, and the movement is negative
  // because they were spent.
  assert.equal(json.cards.rewards!.latestMovements![0]!.points, -500);
});

test('who registers with the club can unlink the card with the same account', async () => {
  const who = await logIn('beto');
  // The club account has its own email and password, different from those of the shop login, and
  // unlinking uses these.
  const account = { email: 'beto@correo.example', password: 'Distinta1' };
  const person = { firstName: 'Beto', lastName: 'Campos', code: ONE_TIME_CODE };
  await call('POST', 'clubkz/loyalty/activate-card', who, { ...account, ...person });
  const { json } = await call('POST', 'clubkz/loyalty/card/unlink', who, { ...account, cardType: 1 });
  assert.deepEqual(json, { unlinked: true });
});

test('three wrong passwords block a club account for a while', async () => {
  const who = await logIn('diego');
  const unlink = async (password: string) => {
    const account = { email: 'diego@quenforta.example', password, cardType: 2 };
    const { json, errorKey } = await call<object>('POST', 'clubkz/loyalty/card/unlink', who, account);
    return errorKey ?? json;
  };
  const blocked = { backendResponse: { escenario: 3, status: '200', diffTimeInSeconds: 0 } };
  const wrong = 'ERR_LOYALTY_WRONG_CREDENTIALS';
  // The calls run one after another, so the third failure is the one that blocks. It comes back as
  // a body with a scenario, not as an error key.
  assert.deepEqual([await unlink('x'), await unlink('x'), await unlink('x')], [wrong, wrong, blocked]);
  assert.deepEqual(await unlink('Muestra1'), blocked);
  // A waiting time of 0 ends the block at once. The earlier failures no longer count either: one
  // more wrong password gives the plain error, and the right one then works.
  await call('POST', '/sandbox/dictionary', undefined, { 'clubkz-puntos-diffTimeInSeconds': '0' });
  assert.deepEqual([await unlink('x'), await unlink('Muestra1')], [wrong, { unlinked: true }]);
});

test("linking a rewards card doesn't replace the one that a member has", async () => {
  const account = { email: 'ana@quenforta.example', password: 'Muestra1', cardId: FREE_REWARDS_CARD };
  const { errorKey } = await call('POST', 'clubkz/loyalty/card/link', await logIn(), account);
  assert.equal(errorKey, 'ERR_LOYALTY_MEMBER_HAS_CARD');
});

test('a favourite can be removed by a request with the JSON content type and no body', async () => {
  const { userId } = await logIn();
  // By default Fastify refuses an empty body with this content type, so the DELETE below fails
  // unless the server allows for it.
  const phone = { Authorization: 'Basic abc', 'Content-Type': 'application/json' };
  const list = `/webapp/api/v1/${userId}/favoritos/noticia`;
  const before = (await call('GET', list, phone)).json;
  await call('POST', list, phone, { item_id: '7' });
  assert.equal((await call('DELETE', `${list}/7`, phone)).status, 200);
  assert.deepEqual((await call('GET', list, phone)).json, before);
});

test('PayPal Plus stores its token in the payment line', async () => {
  const who = await logIn();
  await add(who, '00006-001');
  // The payment line comes first, because `paymentCreate` writes its token into it.
  await call('POST', 'cart/@self/payment_instruction', who, { paymentInstruction: [{ payMethodId: 'PayPalPlus' }] });
  await call('POST', 'paypalplus/paymentCreate', who, { action: 'create' });
  const [line] = (await cart(who)).paymentInstruction!;
  assert.equal(line!.protocolData!.find(({ name }) => name === 'token')!.value, `EC-${(await cart(who)).orderId}`);
});
