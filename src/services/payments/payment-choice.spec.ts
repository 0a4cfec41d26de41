import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { ChainProvider } from '@services/shop/chain';
import type { Order, OrderItem } from '@services/api/records/cart';
import { Servers } from '@services/shop/servers';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { PaymentChoice } from './payment-choice';

const order = (grandTotal: string) => ({ orderId: '7', grandTotal });
const method = (paymentMethodName: string) => ({ paymentMethodName, description: '' });

/** A payment page for a member who has 5000 points, worth $500. */
function choiceWithPoints(): PaymentChoice {
  const { globalVars } = facadeWith({
    'activo-registro-clubkz-card-v2-9': '1',
    'activo-checkout-clubkz-card-v2-9': '1',
    'equivalencia-puntos-dinero-clubkz-puntos': '0.1',
    'el-total-de-puntos-debe-ser-menor-a-la-compra': 'Leave {MinPermitAmount}',
  });
  globalVars.enabledPuntos.rewards = true;
  const blueServiceResponse = { CardID: '4821', CustomerName: '', BalancePoints: 5000 };
  globalVars.person = {
    userId: '1',
    clubkzBalanceCheckoutCardType: '1',
    clubkzBalance: { backendResponse: { escenario: 1 }, blueServiceResponse },
  };
  return TestBed.runInInjectionContext(() => new PaymentChoice());
}

it('gives points back when the order gets too cheap for them, and counts them only with methods that take them', async () => {
  const choice = choiceWithPoints();
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  choice.settings.set({ MinPermitAmount_Default: '10', not_allowed_for_redeem_card1: '' });
  choice.takeOver(order('259.40'));
  const bound = vi.spyOn(TestBed.inject(Servers), 'ask');

  choice.wishes().points.set('1500');
  expect(choice.cents()).toBe(10_940);
  bound.mockResolvedValue(order('159.99'));
  await choice.choose(method('Efectivo'));
  expect([choice.cents(), choice.wishes().points(), alert.mock.calls]).toEqual([15_999, '', [['', 'Leave $10.00']]]);

  choice.wishes().points.set('100');
  await choice.choose(method('Aplazo'));
  expect(choice.cents()).toBe(15_999);
  await choice.choose(method('Efectivo'));
  expect([choice.cents(), alert.mock.calls.length]).toEqual([14_999, 1]);
});

it('keeps the points and the plan while the order is being bought, and says when the plan is no longer offered', async () => {
  const plans = signal([
    { min: 0, label: 'At once', value: '1', id: '' },
    { min: 900, label: 'In 3 months', value: '3', id: '' },
  ]);
  const firstVisit = choiceWithPoints();
  const nextVisit = TestBed.runInInjectionContext(() => new PaymentChoice());
  vi.spyOn(TestBed.inject(Servers), 'ask').mockResolvedValue(order('950'));
  for (const [choice, chosen] of [
    [firstVisit, '1'],
    [nextVisit, '3'],
  ] as const) {
    choice.takeOver(order('950'));
    await choice.choose(method('Banco'));
    choice.section.set({ plans });
    expect(choice.plan()?.value).toBe(chosen);
    choice.wishPlan('3');
    choice.wishes().points.set('100');
  }
  nextVisit.accepted.set(true);
  expect([nextVisit.cents(), nextVisit.ready()]).toEqual([94_000, true]);

  nextVisit.wishes().points.set('1000');
  expect(nextVisit.problems().map(({ text }) => text)).toEqual([
    expect.stringMatching(/^In 3 months: ya no se ofrece/),
  ]);
  expect([nextVisit.plan(), nextVisit.ready()]).toEqual([undefined, false]);
  nextVisit.wishes().points.set('');
  expect([nextVisit.plan()?.value, nextVisit.ready()]).toEqual(['3', true]);
});

it('leaves something to pay for every method but the points, also in a store that names no least amount', async () => {
  const choice = choiceWithPoints();
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  choice.settings.set({ not_allowed_for_redeem_card1: '' });
  choice.takeOver(order('303.25'));
  vi.spyOn(TestBed.inject(Servers), 'ask').mockResolvedValue(order('303.25'));
  // With Aplazo, no points can be used at all, which its card says. They stay for the next method.
  for (const [name, typed, alerts] of [
    ['Aplazo', '3032.5', 0],
    ['Efectivo', '', 1],
  ] as const) {
    choice.leave();
    choice.wishes().points.set('3032.5');
    expect(choice.cents()).toBe(0);
    await choice.choose(method(name));
    expect([choice.cents(), choice.wishes().points(), alert.mock.calls.length]).toEqual([30_325, typed, alerts]);
  }

  choice.accepted.set(true);
  const readyWith = (points: string) => {
    choice.wishes().points.set(points);
    return choice.ready();
  };
  expect(['3032.5', '3032.4'].map(readyWith)).toEqual([false, true]);
});

it.each([
  // the method's limit, the order's total: whether the method is offered
  ['1000', '1000.00', true],
  ['1000', '1000.01', false],
  ['1000', '', true],
  ['use-default', '10', false],
  ['sin límite', '10', false],
])('offers a method with the limit "%s" for an order of "%s": %s', (limit, total, offered) => {
  facadeWith({
    'payMethodId-efectivo': 'Efectivo',
    'monto-maximo-compra-metodos-inhabilitados': 'Efectivo',
    'monto-maximo-compra-Efectivo': limit,
  });
  const choice = TestBed.runInInjectionContext(() => new PaymentChoice());
  choice.methods.set([method('Efectivo')]);
  choice.order.set(order(total));
  expect(!!choice.offered('efectivo')).toBe(offered);
});

const discount = (description: string) => ({ description, amount: '-50', displayLevel: 'Order' });
it.each<[string, Partial<Order>, ReturnType<PaymentChoice['changedTotal']>]>([
  ['the method has another price', { grandTotal: '850' }, 'by the method'],
  [
    'the method has a discount',
    { grandTotal: '850', adjustment: ['Summer', 'By card'].map(discount) },
    'by the method',
  ],
  ['a promotion has ended', { grandTotal: '950', adjustment: [] }, 'otherwise'],
  ['another phone has removed something', { grandTotal: '850', orderItem: [] }, 'otherwise'],
  ['all is as before', {}, null],
])('tells a new total, and names the method only if that is the reason: %s', async (_reason, changes, expected) => {
  const choice = choiceWithPoints();
  const line = { orderItemId: '1', productId: '10', quantity: '1.0' } as OrderItem;
  const before = { ...order('900'), orderItem: [line], adjustment: [discount('Summer')] };
  choice.takeOver(before);
  vi.spyOn(TestBed.inject(Servers), 'ask').mockResolvedValue({ ...before, ...changes });
  await choice.choose(method('Efectivo'));
  expect(choice.changedTotal()).toBe(expected);
});

it('names the method, too, when the discount of the one before is gone, but not when a promotion has ended', async () => {
  let choice = choiceWithPoints();
  const costs = (total: string, ...discounts: string[]) => ({ ...order(total), adjustment: discounts.map(discount) });
  const changedBy = async (name: string, now: Order) => {
    vi.spyOn(TestBed.inject(Servers), 'ask').mockResolvedValue(now);
    await choice.choose(method(name));
    return choice.changedTotal();
  };
  choice.takeOver(costs('900', 'Summer'));
  expect(await changedBy('Banco', costs('850', 'Summer', 'By card'))).toBe('by the method');
  expect(await changedBy('Efectivo', costs('900', 'Summer'))).toBe('by the method');
  expect(await changedBy('Aplazo', costs('950'))).toBe('otherwise');

  // Back from the shipping page, the order still has the discount of the method.
  choice = TestBed.runInInjectionContext(() => new PaymentChoice());
  choice.takeOver({ ...costs('900', 'By card'), paymentInstruction: [{ payMethodId: 'Banco' }] });
  expect(await changedBy('Efectivo', costs('950'))).toBe('by the method');
});

it("asks for the store's settings again when a method is chosen, if they couldn't be loaded", async () => {
  const { http } = facadeWith();
  const choice = TestBed.runInInjectionContext(() => new PaymentChoice());
  http.on('GET', 'online_store', failure(500));
  await choice.load().catch(() => undefined);
  http.on('GET', 'online_store', { resultList: [{ userData: { mercadopagomsi: '3:300' } }] });
  vi.spyOn(TestBed.inject(Servers), 'ask').mockResolvedValue(order('900'));
  for (const name of ['Efectivo', 'MercadoPago']) await choice.choose(method(name));
  await vi.waitFor(() => expect(choice.settings()).toEqual({ mercadopagomsi: '3:300' }));
  expect(http.sent('online_store')).toHaveLength(2);
});

it("binds the order to the method in the order's own store, although the app shows the other chain by now", async () => {
  const { http, globalVars } = facadeWith();
  TestBed.inject(ChainProvider).switchTo('1');
  globalVars.person = { userId: '5' };
  const choice = TestBed.runInInjectionContext(() => new PaymentChoice());
  choice.takeOver(order('900'));
  http
    .on('DELETE', 'payment_instruction', () => TestBed.inject(ChainProvider).switchTo('715839934') && {})
    .on('POST', 'payment_instruction', { paymentInstruction: [{ piId: '1' }] })
    .on('GET', 'payment_instruction', {})
    .on('POST', 'cart/calculate', {})
    .on('PUT', 'precheckout', {})
    .on('GET', 'cart/@self', { ...order('800'), orderItem: [{ productId: '10' }] });
  expect(await choice.choose(method('Efectivo'))).toBe('chosen');
  expect(choice.order().grandTotal).toBe('800');
  expect(http.sent('/cart').filter(({ url }) => !url.includes('/store/1/'))).toEqual([]);
});
