import { TestBed } from '@angular/core/testing';
import type { Order, OrderItem } from '@services/api/records/cart';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { OrderGate } from '@services/foundation/order-gate';
import { facadeWith } from '../../testing/facade';
import { failure, type SentRequest } from '../../testing/fake-http';
import { OrderPlacement } from './order-placement';
import { type Purchase, Purchases } from './purchases';
import { PaymentStop, type WayToPay } from './way-to-pay';
import { WaysToPay } from './ways';

const TEXTS = {
  'payMethodId-efectivo': 'Efectivo',
  'payMethodId-clubkzpuntos': 'Puntos',
  'activo-checkout-clubkz-card-v2-9': '1',
  'activo-registro-clubkz-card-v2-9': '1',
  'equivalencia-puntos-dinero-clubkz-puntos': '0.1',
  'no-tienes-suficientes-kz-puntos': 'too few',
};

/**
 * A commerce server with one open order. `breaks` is the request whose response is lost, after or before the server's
 * work, or replaced by `instead`. `reads` are the first responses to requests for the placed order. `points` are those
 * that the customer has, and 0 if they have no card.
 */
function shop({
  breaks = '',
  after = true,
  instead = failure(0) as unknown,
  reads = [] as unknown[],
  points = 0,
} = {}) {
  const { http, globalVars } = facadeWith(TEXTS);
  const order: Order = {
    orderId: '7',
    orderStatus: 'P',
    grandTotal: '1299.40',
    orderItem: [{ productId: '1', addressId: 'A1', nickName: 'Mi casa' } as never],
    paymentInstruction: [{ payMethodId: 'Efectivo' }],
  };
  /** What the customer sees on the summary. */
  const seen = structuredClone(order);
  const placements: unknown[] = [];
  let broken = false;
  let ids = 0;
  const serve = (method: string, url: string, work: (request: SentRequest) => unknown) =>
    http.on(method, url, (request: SentRequest) => {
      const breakNow = !broken && `${method} ${url}` === breaks;
      broken ||= breakNow;
      if (breakNow && !after) return instead;
      const answer = work(request);
      return breakNow ? instead : answer;
    });
  serve('GET', '/productview/byIds', () => ({ catalogEntryView: [{ uniqueID: '1' }] }));
  serve('GET', '/cart/@self', () => (order.orderStatus === 'P' ? order : failure(404)));
  serve('DELETE', '/payment_instruction', () => (order.paymentInstruction = []) && {});
  serve('POST', '/payment_instruction', ({ body }) => {
    const { paymentInstruction } = body as { paymentInstruction: Order['paymentInstruction'] };
    order.paymentInstruction = paymentInstruction!.map((line) => ({ ...line, piId: `${++ids}` }));
    return order;
  });
  serve('GET', '/payment_instruction', () => order);
  serve('PUT', '/payment_instruction', () => (order.paymentInstruction?.length ? {} : failure(404)));
  serve('POST', '/cart/calculate', () => ({}));
  serve('PUT', '/precheckout', () => ({}));
  serve('GET', '/order/7', () => (order.orderStatus === 'M' && reads.length ? reads.shift() : order));
  serve('POST', '/checkout', ({ body }) => placements.push(body) && (order.orderStatus = 'M') && { orderId: '7' });
  serve('POST', '/kzfraude/triggerOrder', () => ({}));
  globalVars.logged = true;
  globalVars.enabledPuntos.rewards = true;
  globalVars.person = { userId: '5', clubkzBalanceCheckoutCardType: '1' };
  const enabled = { rewards: true };
  const rewards = { last4Digits: '4821', balancePoints: points };
  serve('GET', '/person/@self', () => ({ userId: '5' }));
  serve('GET', '/loyalty/flags', () => ({ enabled }));
  serve('GET', '/loyalty/card-for-checkout', () => ({ enabled, ...(points && { card: { type: '1' } }) }));
  serve('GET', '/loyalty/cards', () => (points ? { linked: { rewards: true }, cards: { rewards } } : { linked: {} }));
  const place = (cents = 0, paymentMethod = 'Efectivo') =>
    TestBed.inject(OrderPlacement).place({
      cartItem: seen,
      paymentMethod,
      usablePaymentInformation: { paymentMethodName: 'Efectivo', description: '' },
      clubkzPuntos: { count: cents / 10, cents, problem: '' },
    });
  return { place, placements, order, http };
}

// Makes the time run faster, so that the tests don't wait for seconds.
let clock: ReturnType<typeof setInterval>;
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] });
  clock = setInterval(() => vi.advanceTimersByTime(500), 5);
});
afterEach(() => clearInterval(clock));

it('splits the total between money and points, in whole cents', async () => {
  const { place, order, placements } = shop({ points: 1501 });
  const { orderId } = await place(15_010);
  expect(order.paymentInstruction?.map(({ payMethodId, piAmount }) => [payMethodId, piAmount])).toEqual([
    ['Efectivo', '1149.3'],
    ['Puntos', '150.1'],
  ]);
  expect([orderId, placements.length]).toEqual(['7', 1]);
});

it.each([
  ['the order is placed but its answer is lost', 'POST /checkout', true, 'placed', 1],
  ['the order never reaches the server', 'POST /checkout', false, 'open', 0],
  ['something on the way gives an empty answer for it', 'POST /checkout', false, 'open', 0, null],
  ['the payment line is not updated', 'PUT /payment_instruction', false, 'open', 0],
  ['the order can not be read before it is placed', 'GET /order/7', false, 'open', 0],
])('%s', async (_title, breaks, after, end, placements, instead?: unknown) => {
  const { place, placements: placed } = shop({ breaks, after, instead });
  const result = await place().then(
    () => 'placed',
    () => 'open',
  );
  expect([result, placed.length, TestBed.inject(OrderGate).isOpen]).toEqual([end, placements, true]);
  // A second attempt doesn't buy it again, and waits until the servers must be done with the first.
  await place().catch(() => undefined);
  vi.advanceTimersByTime(60_000);
  await place().catch(() => undefined);
  expect(placed).toHaveLength(1);
});

it.each([
  ['used them on another device', 1500],
  ['unlinked their card there', 0],
  ['a club that does not respond', 1501, 'El club no responde', 'GET /loyalty/flags'],
])(
  'takes nothing from a customer who pays with points, but has %s',
  async (_title, points, text = 'too few', breaks = '') => {
    const { place, http } = shop({ points, breaks, after: false });
    await expect(place(15_010)).rejects.toThrow(text);
    expect(http.requests.filter(({ method }) => method !== 'GET')).toEqual([]);
  },
);

it('finds the placed order once a line that broke is back and the server is done with it', async () => {
  const { place, placements } = shop({ breaks: 'POST /checkout', reads: [failure(0), { orderStatus: 'P' }] });
  expect((await place()).orderId).toBe('7');
  expect(placements).toHaveLength(1);
});

it.each([
  ['another size', ([line]) => (line.productId = '2')],
  ['a line without an address', ([line]) => delete line.addressId],
  ['a new product', (lines) => lines.push({ productId: '2' } as never)],
  ['another address', ([line]) => (line.addressId = 'A2'), ' Ahora se envía a tu dirección Mi casa.'],
] satisfies [string, (lines: OrderItem[]) => unknown, string?][])(
  'takes nothing if another device has left %s in the order',
  async (_title, change, address = '') => {
    const { place, order, http } = shop();
    change(order.orderItem!);
    await expect(place()).rejects.toThrow(`Tu pedido cambió y suma $1,299.40.${address} Revisa`);
    expect(http.requests.filter(({ method }) => method !== 'GET')).toEqual([]);
  },
);

it.each(['GET /order/7', 'PUT /payment_instruction'])(
  'takes nothing if Aplazo begins to place the order during the request "%s"',
  async (request) => {
    const { place, placements, http, order } = shop();
    http.on(...(request.split(' ') as ['GET', string]), async () => {
      await TestBed.inject(Purchases).keep({ orderId: '7', sent: Date.now() } as Purchase, 'paying');
      return order;
    });
    const pay = vi.fn().mockResolvedValue([]);
    vi.spyOn(TestBed.inject(WaysToPay), 'gatewayOf').mockReturnValue({ pay });
    await expect(place()).rejects.toThrow(PaymentStop);
    expect([placements.length, pay.mock.calls.length]).toEqual([0, request.startsWith('GET') ? 0 : 1]);
  },
);

const fails = (failure: unknown) => async () => {
  throw failure;
};
/** Aplazo's link arrives before the step fails. */
const failsLate = (failure: unknown) => async () => {
  (await TestBed.inject(Purchases).find('7'))!.sent = Date.now();
  throw failure;
};
it.each<[string, WayToPay, Purchase['state']]>([
  ['the voucher is refused', { paysAtOnce: true, pay: fails(new PaymentStop('No')) }, 'open'],
  ['nobody knows', { paysAtOnce: true, pay: fails(new PaymentStop('', { unclear: true })) }, 'paying'],
  ['its answer can not be read', { paysAtOnce: true, pay: fails(new SyntaxError('Error 500')) }, 'paying'],
  ['Aplazo offers no plan', { checkout: fails({ status: 400 }) }, 'open'],
  ['… because it places the order', { checkout: failsLate({ status: 400 }) }, 'paying'],
  ['the voucher is cancelled for that reason', { paysAtOnce: true, pay: failsLate(new PaymentStop()) }, 'paying'],
])('remembers whether money may have been taken: %s', async (_title, way, state) => {
  const { place } = shop();
  vi.spyOn(TestBed.inject(WaysToPay), 'gatewayOf').mockReturnValue(way);
  await place().catch(() => undefined);
  expect((await TestBed.inject(Purchases).find('7'))?.state).toBe(state);
});

it('an order that Aplazo places has the address of that moment, and still its products', async () => {
  const { place, order } = shop();
  const orderItem = order.orderItem!.map((line) => ({ ...line, nickName: 'Oficina' }));
  const checkout = async (): Promise<Order> => ({ ...order, orderStatus: 'M', orderItem });
  vi.spyOn(TestBed.inject(WaysToPay), 'gatewayOf').mockReturnValue({ checkout });
  expect((await place()).orderItem).toMatchObject([{ nickName: 'Oficina', catalogEntryView: { uniqueID: '1' } }]);
});

it('remembers that a paid order was refused because of missing pieces', async () => {
  const { place, http } = shop();
  vi.spyOn(TestBed.inject(WaysToPay), 'gatewayOf').mockReturnValue({ paysAtOnce: true, pay: async () => [] });
  http.on('POST', '/checkout', failure(400, [{ errorKey: '_API_CANT_RESOLVE_FFMCENTER' }]));
  await place().catch(() => undefined);
  expect(await TestBed.inject(Purchases).find('7')).toMatchObject({ state: 'paid', isRefused: true });
});

it("sends the order's mail to the member, and not to who gets the parcel", async () => {
  const { place, placements } = shop();
  TestBed.inject(GlobalVarsProvider).person!.email1 = 'ana@correo.example';
  await place();
  expect(placements).toEqual([expect.objectContaining({ notify_EMailSender_recipient: 'ana@correo.example' })]);
});

it('writes the payment lines again if another device removes them while the order is placed', async () => {
  const { place, order, http } = shop();
  let removed = false;
  http.on('GET', '/payment_instruction', () => {
    const answer = structuredClone(order);
    if (!removed) order.paymentInstruction = [];
    removed = true;
    return answer;
  });
  expect((await place()).paymentInstruction).toMatchObject([{ payMethodId: 'Efectivo' }]);
});

it('lets messages open again where nothing takes the method', async () => {
  await expect(shop().place(0, 'Trueque')).rejects.toThrow();
  expect(TestBed.inject(OrderGate).isOpen).toBe(true);
});
