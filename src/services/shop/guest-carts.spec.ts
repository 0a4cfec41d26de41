import { TestBed } from '@angular/core/testing';
import type { NewOrderItem } from '@services/api/records/cart';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { type Purchase, Purchases } from '@services/payments/purchases';
import { facadeWith } from '../../testing/facade';
import { failure, type SentRequest } from '../../testing/fake-http';
import { GuestCarts } from './guest-carts';
import { OpenCartProvider } from './open-cart';

/** A guest with one piece of 10 and two of 11, whose account already has one piece of 10. */
async function start(refuse: (wanted: string[], attempt: number) => 'before' | 'after' | false = () => false) {
  const { http } = facadeWith();
  const account = new Map([['10', 1]]);
  let attempts = 0;
  const cart = () => ({
    orderId: '8',
    orderItem: [...account].map(([productId, quantity]) => ({ orderItemId: productId, productId, quantity })),
  });
  http
    .on('GET', '/store/1/cart/@self', cart)
    .on('POST', 'cart/calculate', {})
    .on('POST', '/store/1/cart', ({ url, body }: SentRequest) => {
      if (url.includes('calculate')) return {};
      const { orderItem } = body as { orderItem: NewOrderItem[] };
      const refused = refuse(
        orderItem.map(({ productId }) => productId),
        ++attempts,
      );
      if (refused === 'before') return failure(400);
      for (const { productId, quantity } of orderItem) {
        account.set(productId, (account.get(productId) ?? 0) + Number(quantity));
      }
      return refused ? failure(0) : cart();
    });

  const line = (productId: string, quantity: string) => ({ orderItemId: productId, productId, quantity });
  const guest = { orderId: '7', orderItem: [line('10', '1.0'), line('11', '2.0')] };
  await TestBed.inject(OpenCartProvider).keep(guest as never, '1');
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  return { account, alert, carts: TestBed.inject(GuestCarts) };
}

it.each([
  ['all are accepted', () => false, { 10: 2, 11: 2 }],
  ['the response gets lost', (_, attempt) => attempt === 1 && 'after', { 10: 2, 11: 2 }],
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
    await carts.moveIn(await carts.read());
    expect(Object.fromEntries(account)).toEqual(expected);
    expect(alert).toHaveBeenCalledTimes('11' in expected ? 0 : 1);
  },
);

it('leaves a cart behind that may be paid already', async () => {
  const { carts } = await start();
  const purchases = TestBed.inject(Purchases);
  for (const [state, taken] of [
    ['open', 1],
    ['paying', 0],
    ['paid', 0],
    ['placing', 0],
  ] as const) {
    await purchases.keep({ orderId: '7', state } as Purchase);
    expect(await carts.read()).toHaveLength(taken);
  }
});
