/*
 * Tests how a guest's cart gets into the account's cart after signing in: `pack` sets it aside in
 * the storage and `moveIn` adds its lines to the account. The fake server keeps the account's cart
 * in a map, and a test decides for each attempt whether the lines are added and whether the answer
 * arrives. The tests then compare the map with the expected quantities, because a line sent twice
 * shows up as a larger number and a lost one as a smaller number.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { NewOrderItem } from '@services/api/records/cart';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { type Purchase, Purchases } from '@services/payments/purchases';
import { facadeWith } from '../../testing/facade';
import { failure, type SentRequest } from '../../testing/fake-http';
import { GuestCarts } from './guest-carts';
import { OpenCartProvider } from './open-cart';

/**
 * A guest with one piece of 10 and two of 11, whose account already has one piece of 10. `refuse` says which attempts to
 * add products the server refuses, or fails to answer "after" it has added them or because it is "down".
 */
type Refusal = 'before' | 'after' | 'down' | false;
/**
 * `wanted` has the product ids of one request, and `attempt` counts from 1. A promise as result
 * holds the answer back until the test resolves it.
 */
async function start(refuse: (wanted: string[], attempt: number) => Refusal | Promise<Refusal> = () => false) {
  const { http } = facadeWith();
  const account = new Map([['10', 1]]);
  let attempts = 0;
  // Tests change this object while the code runs: `isAway` makes reading the cart fail as if there
  // were no connection, and `orderId` is the account's current order.
  const line = { isAway: false, orderId: '8' };
  const cart = () => ({
    orderId: line.orderId,
    orderItem: [...account].map(([productId, quantity]) => ({ orderItemId: productId, productId, quantity })),
  });
  http
    .on('GET', '/store/1/cart/@self', () => (line.isAway ? failure(0) : cart()))
    .on('POST', 'cart/calculate', {})
    .on('POST', '/store/1/cart', async ({ url, body }: SentRequest) => {
      // This handler can also receive the calculation of the cart. Returning here keeps it out of
      // the count of attempts.
      if (url.includes('calculate')) return {};
      const { orderItem } = body as { orderItem: NewOrderItem[] };
      const refused = await refuse(
        orderItem.map(({ productId }) => productId),
        ++attempts,
      );
      if (refused === 'before') return failure(400);
      if (refused === 'down') return failure(503);
      // Quantities are added to what is there: 10 starts with 1 and `1.0` makes it 2. For "after"
      // this happens too, and then the answer fails, so the sender can't tell whether the lines
      // arrived.
      for (const { productId, quantity } of orderItem) {
        account.set(productId, (account.get(productId) ?? 0) + Number(quantity));
      }
      return refused ? failure(0) : cart();
    });

  const item = (productId: string, quantity: string) => ({
    orderItemId: productId,
    productId,
    partNumber: `P${productId}`,
    quantity,
  });
  const guest = { orderId: '7', orderItem: [item('10', '1.0'), item('11', '2.0')] };
  await TestBed.inject(OpenCartProvider).keep(guest as never, '1');
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  return { http, account, alert, line, carts: TestBed.inject(GuestCarts) };
}

// The account's one piece of 10 and the guest's one make 2. A refused 11 must not keep 10 out,
// even if both were sent together first.
it.each([
  ['all are accepted', () => false, { 10: 2, 11: 2 }],
  ['the response gets lost', (_, attempt) => attempt === 1 && 'after', { 10: 2, 11: 2 }],
  ['the server fails once', (_, attempt) => attempt === 1 && 'down', { 10: 2, 11: 2 }],
  ['one is refused', (wanted) => wanted.includes('11') && 'before', { 10: 2 }],
  [
    'one is refused, and the response for the other gets lost',
    (wanted) => (wanted.includes('11') ? 'before' : 'after'),
    { 10: 2 },
  ],
] satisfies [string, Parameters<typeof start>[0], object][])(
  'adds each line once when %s',
  async (_, refuse, expected) => {
    const { account, alert, carts } = await start(refuse);
    await carts.pack();
    await carts.moveIn();
    expect(Object.fromEntries(account)).toEqual(expected);
    // The user is told once about a line that could not be added, and not at all when everything
    // has arrived.
    expect(alert).toHaveBeenCalledTimes('11' in expected ? 0 : 1);
  },
);

it('goes on at the next start, and adds nothing twice, if the line breaks while the server adds the lines', async () => {
  const { account, alert, carts, line } = await start((_, attempt) => {
    // The connection breaks with the first attempt, so the cart can't be read afterwards to see
    // what was added.
    line.isAway = attempt === 1;
    return line.isAway && 'after';
  });
  await carts.pack();
  await carts.moveIn();
  line.isAway = false;
  account.delete('11'); // only one of them had arrived
  // The first start finds 10 complete and has to add just 11. The second has nothing left to do
  // and must not change the quantities.
  for (let starts = 0; starts < 2; starts++) await carts.moveIn();
  expect(Object.fromEntries(account)).toEqual({ 10: 2, 11: 2 });
  expect(alert).not.toHaveBeenCalled();
});

// The first four attempts fail as if the server were down. From the fifth on, requests with 10 are
// refused, so 11 can get in only in a request without it.
it('tries again what the server fails to do, and only says in the end what has not arrived', async () => {
  const { http, account, alert, carts } = await start((wanted, attempt) =>
    attempt < 5 ? 'down' : wanted.includes('10') && 'before',
  );
  const cart = TestBed.inject(OpenCartProvider);
  const guest = await cart.known('1');
  await cart.keep({ ...guest!, promotionCode: [{ code: 'P150' }] }, '1');
  http.on('POST', 'assigned_promotion_code', failure(503));
  account.clear();
  await carts.pack();
  await cart.forgetAll();
  // Product 10 and the promotion code stay outstanding, so store 1 is still expected after each
  // try, although `forgetAll` has run, and no alert appears yet.
  for (const expected of [{}, { 11: 2 }, { 11: 2 }]) {
    await carts.moveIn();
    expect(Object.fromEntries(account)).toEqual(expected);
    expect(cart.expected()).toEqual(['1']);
  }
  expect(alert).not.toHaveBeenCalled();
  // Moves just the date 15 seconds ahead; timers stay real. The next try then gives up and names
  // everything outstanding in a single alert.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 15_000 });
  await carts.moveIn();
  vi.useRealTimers();
  expect(alert.mock.calls).toEqual([['Revisa tu carrito', 'No pudimos pasar a tu cuenta: P10, código P150']]);
  expect(cart.expected()).toEqual([]);
});

it("adds one chain's cart although the other's can't be read yet", async () => {
  const { http, carts, line } = await start();
  const cap = { productId: '20', partNumber: '00020-001-U', quantity: '1' };
  await TestBed.inject(OpenCartProvider).keep({ orderId: '9', orderItem: [cap] } as never, '715839934');
  http.on('GET', '/store/715839934/cart/@self', null).on('POST', '/store/715839934/cart', { orderId: '10' });
  // Breaks the reading of store 1's cart only. Its packed cart has to stay in the storage for a
  // later try, while the other one is delivered and removed.
  line.isAway = true;
  await carts.pack();
  await carts.moveIn();
  expect(http.sent('/store/715839934/cart').flatMap(({ body }) => body ?? [])).toContainEqual({ orderItem: [cap] });
  expect(await TestBed.inject(KeyValueStorage).get('guest-carts')).toMatchObject([{ storeId: '1' }]);
});

it("adds only the guest's lines if the account's order was paid between two tries", async () => {
  const { account, carts, line } = await start((_, attempt) => {
    line.isAway = attempt === 1;
    return line.isAway && 'before';
  });
  await carts.pack();
  await carts.moveIn();
  // The account now has a new, empty order. The quantity 2 for product 10 included the piece in
  // the old order, so aiming for it again would add one piece too many; the guest's own line has
  // 1.
  Object.assign(line, { isAway: false, orderId: '9' });
  account.clear();
  await carts.moveIn();
  expect(Object.fromEntries(account)).toEqual({ 10: 1, 11: 2 });
});

it.each([
  ['signs in again', { 10: 3, 11: 2 }],
  ['fails to sign in', { 10: 2, 11: 2 }],
  ['closes the app just then', { 10: 2, 11: 2 }],
])(
  "loses and doubles no line that is still on its way into a guest's cart when the guest %s",
  async (what, expected) => {
    // The late answer is tried in three forms: the lines were added, they were added but the
    // answer got lost, or they were not added.
    for (const late of [false, 'after', 'down'] as const) {
      let answer = (_: Refusal) => {};
      const answered = new Promise<Refusal>((resolve) => (answer = resolve));
      const { http, account, carts, line } = await start((_, attempt) => attempt === 1 && answered);
      const cart = TestBed.inject(OpenCartProvider);
      await carts.pack();
      await cart.forgetAll(); // The app was closed before the guest was signed in, and has opened another guest session.
      const moving = carts.moveIn();
      // Waits until the lines are on their way, so that `pack` starts in the middle of `moveIn`.
      await vi.waitFor(() => expect(http.sent('/store/1/cart').some(({ body }) => body)).toBe(true));
      const packing = carts.pack();
      // Comes before `packing` is awaited, because a `pack` that waits for the running request
      // could not finish otherwise.
      answer(late);
      const unpack = await packing;
      await moving;
      // `pack` resolves with a function that takes the packing back. When the app is closed,
      // nobody calls it, and the result has to be the same.
      if (what === 'fails to sign in') await unpack();
      if (what === 'signs in again') {
        await cart.forgetAll();
        line.orderId = '9';
        // The new account has one piece of 10 in order 9. The guest's session had one of its own
        // and received one from the packed cart, which makes 3.
        account.clear();
        account.set('10', 1);
      }
      await carts.moveIn();
      expect(Object.fromEntries(account)).toEqual(expected);
    }
  },
);

it('leaves a cart behind that may be paid already', async () => {
  const { carts } = await start();
  const purchases = TestBed.inject(Purchases);
  // Order 7 is the guest's. The storage isn't emptied between the rounds, so `pack` also has to
  // remove the cart that the round with `open` left there.
  for (const [state, taken] of [
    ['open', 1],
    ['paying', 0],
    ['paid', 0],
    ['placing', 0],
  ] as const) {
    await purchases.keep({ orderId: '7' } as Purchase, state);
    await carts.pack();
    expect(await TestBed.inject(KeyValueStorage).get('guest-carts')).toHaveLength(taken);
  }
});
