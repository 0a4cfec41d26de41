/*
 * Drives `settle` and `confirm` against a faked server and faked alerts. The set-up stores order 7
 * as paid while the server still returns it with status P, so `settle` has a question to ask.
 * Cancelling, the default answer, keeps the purchase stored, so a later call can ask again.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '@services/api/records/cart';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { PageStack } from '@services/foundation/navigation';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { Purchases } from './purchases';
import { UnfinishedPurchases } from './unfinished-purchases';

/** A customer who has paid for an order that isn't placed yet. */
async function withPaidOrder() {
  const { http, globalVars } = facadeWith();
  http.on('GET', '/order/7', { orderId: '7', orderStatus: 'P', grandTotal: '100.00' });
  // Must equal the purchase's userId, or `find` answers 'signed out' without reading the order.
  globalVars.person = { userId: '5' };
  globalVars.storeId = '1';
  const question = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'cancelOk').mockResolvedValue('CANCEL');
  const order = { orderId: '7', storeId: '1', userId: '5', member: true, paymentMethod: 'Vale', cents: 10_000 };
  const clubkzPuntos = { count: 0, cents: 0, problem: '' };
  await TestBed.inject(Purchases).keep({ ...order, clubkzPuntos, state: 'paid' }, 'paid');
  return { http, globalVars, question, unfinished: TestBed.inject(UnfinishedPurchases) };
}

it('after a sign-in, what the customer has read in their cart meanwhile is left out', async () => {
  const { question, unfinished } = await withPaidOrder();
  // One millisecond back, because `settle` skips a purchase only if it was told strictly after
  // `since`, and both may fall in the same millisecond.
  const signedIn = Date.now() - 1;
  await unfinished.settle();
  await unfinished.settle({ everywhere: true, since: signedIn });
  expect(question).toHaveBeenCalledTimes(1);
  await unfinished.settle({ everywhere: true, since: Date.now() });
  expect(question).toHaveBeenCalledTimes(2);
});

it("leaves the customer in the other chain if they want to finish their order and it can't be read", async () => {
  const { http, globalVars, question, unfinished } = await withPaidOrder();
  globalVars.storeId = '715839934';
  const message = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  // The order can be read until the customer accepts, so it is the second read, in `finish`, that
  // fails.
  question.mockImplementation(async () => {
    http.on('GET', '/order/7', failure(500));
    return SIMPLE_ALERT_OK;
  });
  await unfinished.settle({ everywhere: true });
  await vi.waitFor(() => expect(message).toHaveBeenCalled());
  // `finish` goes back to the order's store only as part of pushing a page, which it doesn't reach
  // here.
  expect(globalVars.storeId).toBe('715839934');
});

it('confirms an order that the customer places while its summary is still opening', async () => {
  const { question, unfinished } = await withPaidOrder();
  question.mockResolvedValue(SIMPLE_ALERT_OK);
  let isOpen = () => {};
  // Keeps the page's push pending. `finish` must not await it, or `telling` would still hold order
  // 7 and `confirm` would get that promise instead of showing the confirmation.
  const opening = new Promise<void>((resolve) => (isOpen = resolve));
  const push = vi.fn((page: string) => (page === 'ConfirmacionCompraV4Page' ? Promise.resolve(false) : opening));
  vi.spyOn(PageStack, 'inView').mockReturnValue({ push } as never);
  void unfinished.settle();
  await vi.waitFor(() => expect(push).toHaveBeenCalled());
  const confirming = unfinished.confirm({ orderId: '7' } as Order, { push } as never);
  isOpen();
  await confirming;
  expect(push.mock.lastCall?.[0]).toBe('ConfirmacionCompraV4Page');
});
