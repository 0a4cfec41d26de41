/*
 * Checks what the cart provider shows and returns when reads fail, overlap or arrive late. `start`
 * builds a fresh world for chain 1, optionally with a remembered cart, and the fake server's
 * answers are then swapped between steps. Several tests hold a response back by keeping its
 * `resolve` function, which lets them decide the order in which answers arrive. Throughout, null
 * means that there is no cart and undefined that its state is unknown.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { OrderWishes } from '@services/payments/order-wishes';
import { of, throwError } from 'rxjs';
import { OpenCartProvider } from './open-cart';

/**
 * Every cart has the order ID 7, so the tests tell carts apart by their products and chain.
 */
const cartOf = (...products: string[]) => ({
  orderId: '7',
  orderItem: products.map((productId) => ({ orderItemId: `line-${productId}`, productId, quantity: '1' })),
});

async function start(...remembered: string[]) {
  const world = facadeWith();
  world.globalVars.storeId = '1';
  const storage = TestBed.inject(KeyValueStorage);
  // The cart has to be in storage before the provider is created, as it would be when the app
  // starts.
  if (remembered.length) await storage.set('cart-1', cartOf(...remembered));
  const cart = TestBed.inject(OpenCartProvider);
  const shown = () => cart.order()?.orderItem?.map(({ productId }) => productId);
  return { ...world, storage, cart, shown };
}

it('is only empty if the server says so', async () => {
  const { http, cart, shown } = await start('10');
  // After a 500 the remembered cart stays: the update ends quietly, whereas `read` passes the
  // error on. Only the 404 further down counts as an empty cart.
  http.on('GET', 'cart/@self', failure(500));
  await cart.updateCountItems();
  expect(shown()).toEqual(['10']);
  await expect(cart.read()).rejects.toMatchObject({ status: 500 });
  expect(await cart.known()).toMatchObject({ orderId: '7' });

  http.on('GET', 'cart/@self', failure(404));
  expect(await cart.read()).toBeNull();
  expect([shown(), await cart.known()]).toEqual([undefined, null]);
});

it('is unknown, not empty, if it could not be loaded', async () => {
  const { http, cart } = await start();
  http.on('GET', 'cart/@self', failure(500));
  expect(await cart.known()).toBeNull();
  await cart.updateCountItems();
  // Before the failed update the same call gave null. Now it gives undefined, so callers must not
  // treat the two alike.
  expect(await cart.known()).toBeUndefined();
});

const refused = expect.objectContaining({ status: 401 });
// A 401 alone doesn't say whether there was a cart. The result depends on whether one was
// remembered and whether the customer is logged in.
it.each([
  ['still empty for a guest who had none', [], false, null],
  ['lost for a guest who had one', ['10'], false, refused],
  ['unknown for a member, who may have filled it on another phone', [], true, refused],
])('is %s when the session has ended', async (_case, remembered, logged, expected) => {
  const { http, cart, globalVars } = await start(...remembered);
  globalVars.logged = logged;
  http.on('GET', 'cart/@self', failure(401));
  // The rejection is turned into a value, so one comparison covers both null and the error.
  expect(await cart.read().catch((reason: unknown) => reason)).toEqual(expected);
});

it("shows its lines even if the search server fails, and stays read if it can't be refreshed", async () => {
  const { http, cart, shown } = await start();
  // Only the request for product details fails here, which must not cost the customer the lines of
  // the cart.
  http.on('GET', 'cart/@self', cartOf('10', '11')).on('GET', 'productview', failure(500));
  await cart.read();
  expect(shown()).toEqual(['10', '11']);
  http.on('GET', 'cart/@self', failure(0));
  await expect(cart.read()).rejects.toMatchObject({ status: 0 });
  expect(cart.isRead()).toBe(true);
});

it('removes only the cart whose order was placed', async () => {
  const { cart, globalVars, shown } = await start('10');
  await cart.keep(cartOf('11') as never, '1');
  globalVars.storeId = '2';
  // The first call has the wrong order and the second the wrong chain, so neither may remove the
  // cart of chain 1.
  await cart.forget({ orderId: '6', storeUniqueID: '1' });
  await cart.forget({ orderId: '7', storeUniqueID: '2' });
  expect(await cart.known('1')).toMatchObject(cartOf('11'));
  await cart.forget({ orderId: '7', storeUniqueID: '1' });
  expect(await cart.known('1')).toBeNull();

  await cart.keep(cartOf('12') as never, '2');
  // Without a store, the cart of the current chain is meant, here chain 2.
  await cart.forget({ orderId: '7' });
  expect([shown(), await cart.known()]).toEqual([undefined, null]);
});

it('keeps what was chosen for it until the servers say that it is empty, also while its owner is signed out', async () => {
  const { cart } = await start();
  // The wishes are looked up anew on each call, and the second pair of parentheses reads the
  // address.
  const address = () => TestBed.inject(OrderWishes).for('7').address;
  const keep = (content: object) => cart.keep(content as never, '1');
  await keep(cartOf('10', '11'));
  address().set('Mum');
  await cart.forgetAll();
  // The same order comes back with one line fewer, and the address is still there.
  await keep(cartOf('11'));
  expect(address()()).toBe('Mum');
  // This answer carries no cart and stands for an empty one. The next cart has the same order ID,
  // yet must start without the old address.
  await keep({ status: 204 });
  await keep(cartOf('12'));
  expect(address()()).toBe('');
});

it('is read once after a change that returned no cart, by whoever asks for it first', async () => {
  const { http, cart, shown } = await start();
  http.on('POST', 'cart/calculate', {}).on('GET', 'cart/@self', cartOf('10'));
  await cart.change(of({ status: 0 }));
  expect(cart.isRead()).toBe(false);
  // Both callers ask at the same time and share one read. The two requests counted below are the
  // calculation and that read.
  expect(await Promise.all([cart.latest(), cart.read()])).toMatchObject([cartOf('10'), cartOf('10')]);
  expect([cart.isRead(), shown(), http.sent('cart/').length]).toEqual([true, ['10'], 2]);
});

it("is read for a new customer although the last one's request hangs and fails", async () => {
  const { http, cart, shown } = await start();
  // The handler below replaces this with the function that ends the hanging request.
  let fail = (_: unknown) => {};
  http.on('GET', 'cart/@self', () => new Promise((resolve) => (fail = resolve)));
  const before = cart.updateCountItems();
  // The request must have reached the old handler before the next line replaces it, otherwise it
  // would be answered at once.
  await vi.waitFor(() => expect(http.sent('cart/@self')).toHaveLength(1));
  http.on('GET', 'cart/@self', cartOf('10'));
  await cart.forgetAll();
  // This read starts while the old one still hangs. It must neither join that request nor take
  // over its failure.
  const after = cart.updateCountItems();
  fail(failure(500));
  await Promise.all([before, after]);
  expect(shown()).toEqual(['10']);
});

it('is what the newest answer says, even if an older one comes last', async () => {
  const { http, cart, shown } = await start();
  let answer = (_: object) => {};
  http.on('GET', 'cart/@self', () => new Promise((resolve) => (answer = resolve)));
  const badge = cart.updateCountItems();
  await vi.waitFor(() => expect(http.sent('cart/@self')).toHaveLength(1));
  http.on('GET', 'cart/@self', cartOf('11'));
  await cart.read(undefined, true);
  // The older request is answered only now, after the newer read has delivered product 11, and its
  // product 10 must not be shown.
  answer(cartOf('10'));
  await badge;
  expect(shown()).toEqual(['11']);
});

it('after a change that failed, whoever asks gets no answer from before: it may have worked', async () => {
  const { http, cart, shown } = await start();
  let answer = (_: object) => {};
  http.on('GET', 'cart/@self', () => new Promise((resolve) => (answer = resolve)));
  const before = cart.read();
  await vi.waitFor(() => expect(http.sent('cart/@self')).toHaveLength(1));
  // Status 0 means that no response came, so the server may have made the change. The cart
  // therefore no longer counts as read.
  await expect(cart.change(throwError(() => failure(0)))).rejects.toMatchObject({ status: 0 });
  expect(cart.isRead()).toBe(false);
  http.on('GET', 'cart/@self', cartOf('11'));
  await cart.read();
  // This answer dates from before the change. It may end the first read but must not bring product
  // 10 back.
  answer(cartOf('10', '11'));
  await before;
  expect(shown()).toEqual(['11']);
});

it('reads the cart again if it has changed in the meantime, and keeps the carts of the chains apart', async () => {
  const { http, globalVars, storage, cart, shown } = await start();
  let answer = (_: object) => {};
  http.on('GET', 'cart/@self', () => new Promise((resolve) => (answer = resolve)));
  const reading = cart.read();
  await vi.waitFor(() => expect(http.sent('cart/@self')).toHaveLength(1));
  // The cart changes while the read is still waiting, so the answer that follows is already out of
  // date.
  await cart.keep(cartOf('11') as never, '1');
  answer(cartOf('10', '11'));
  // The outdated answer leads to a second request instead of being shown. The handler has set
  // `answer` again by then, so the next call answers that second request.
  await vi.waitFor(() => expect(http.sent('cart/@self')).toHaveLength(2));
  expect(shown()).toEqual(['11']);
  answer(cartOf('11'));
  expect(await reading).toMatchObject(cartOf('11'));

  globalVars.storeId = '2';
  // A cart kept for chain 1 while chain 2 is current goes to the storage of chain 1 and isn't
  // shown.
  await cart.keep(cartOf('12') as never, '1');
  expect(shown()).toBeUndefined();
  expect(await storage.get('cart-1')).toMatchObject(cartOf('12'));
});
