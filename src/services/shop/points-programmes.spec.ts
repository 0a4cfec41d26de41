import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { ClubCards } from './club-cards';
import { PointsProgrammes } from './points-programmes';

const texts = {
  'activo-registro-clubkz-card-v2-9': '1',
  'activo-checkout-clubkz-card-v2-9': '1',
  'activo-checkout-clubkz-puntos-9': '1',
  'equivalencia-puntos-dinero-clubkz-puntos': '0.1',
  'no-tienes-suficientes-kz-puntos': 'too many',
  'el-total-de-puntos-debe-ser-menor-a-la-compra': 'leave {MinPermitAmount}',
};
const card = (BalancePoints: unknown, escenario: unknown = 1) => ({
  backendResponse: { escenario },
  blueServiceResponse: { CardID: '0000000000004821', BalancePoints },
});

/** Returns the programmes for a customer of both, who pays with the points of this card. */
function customer(balance: unknown, type = '1', dictionary: object = texts): PointsProgrammes {
  const { globalVars } = facadeWith({ ...dictionary });
  Object.assign(globalVars.enabledPuntos, { rewards: true, puntosKzVale: true });
  Object.assign(globalVars, {
    person: { [type === '2' ? 'clubkzPuntosBalance' : 'clubkzBalance']: balance, clubkzBalanceCheckoutCardType: type },
  });
  return TestBed.inject(PointsProgrammes);
}

it.each([
  // points wanted, points on the card, total, least to pay: cents saved, problem
  [1594, '3240', '259.40', '100', 15_940, ''],
  [1595, '3240', '259.40', '100', 0, 'leave $100.00'],
  [300, 300, '30.00', undefined, 3_000, ''],
  [300.01, 300, '999', undefined, 0, 'too many'],
  [5000, 300, '100', '10', 0, 'too many'],
  [0, null, '9.99', '10', 0, ''],
  [NaN, 300, '100', '10', 0, ''],
])('%s points of %s for an order of %s that needs %s in money: %s, "%s"', (...row) => {
  const [count, balance, grandTotal, least, cents, problem] = row;
  const settings = { MinPermitAmount_Default: least };
  expect(customer(card(balance)).select(count, { orderId: '7', grandTotal }, settings)).toMatchObject({
    cents,
    problem,
  });
});

it.each([
  ['a card that is not linked', card(300, 0)],
  ['a card that the club says nothing about', { backendResponse: { escenario: 1 } }],
  ['a balance that is not a number', card('unknown')],
  ['a card without a programme', card(300), '3'],
  ['a programme that is off', card(300), '2', { ...texts, 'activo-checkout-clubkz-puntos-9': '0' }],
  ['a card that can no longer be linked', card(300), '1', { ...texts, 'activo-registro-clubkz-card-v2-9': '0' }],
  ['points of unknown value', card(300), '1', { ...texts, 'equivalencia-puntos-dinero-clubkz-puntos': '' }],
])('does not let customers pay with %s', (_title, balance, type?: string, dictionary?: object) => {
  const programmes = customer(balance, type, dictionary);
  expect(programmes.paying()).toBeNull();
  expect(programmes.select(10, { orderId: '7', grandTotal: '100' }, null).cents).toBe(0);
});

it.each([
  ['enough points', card(300), true],
  ['fewer points', card(200), false],
  ['an unlinked card', card(300, 0), false],
  ['no card', null, 'unknown'],
  ['a linked card without a balance', card(undefined), 'unknown'],
])('asks the club before points are used: %s', async (_title, balance, expected) => {
  const programmes = customer(balance);
  const { person } = TestBed.inject(GlobalVarsProvider);
  vi.spyOn(TestBed.inject(ClubCards), 'readPerson').mockResolvedValue(person!);
  const answer = programmes.has({ count: 300, cents: 3000, problem: '' }).catch(() => 'unknown');
  expect(await answer).toBe(expected);
});

it('accepts the scenario of a linked card as text too', () => {
  const programmes = customer(card(300, '1'));
  expect([programmes.paying(), programmes.earning()]).toEqual([{ type: '1', points: 300 }, '4821']);
});

it.each([
  // the switch of today's pages, what the club says, the switch of the earlier page: where points can pay
  ['1', true, '0', [true, true]],
  ['1', false, '1', [false, true]],
  ['0', true, '1', [false, true]],
  ['0', false, '1', [false, true]],
  ['0', true, '0', [false, false]],
])('switch %s, club %s, earlier switch %s: points pay on [today’s pages, the earlier one] %j', (...row) => {
  const [current, rewards, earlier, expected] = row;
  const switches = { 'activo-checkout-clubkz-card-v2-9': current, 'activo-checkout-clubkz-card-9': earlier };
  const programmes = customer(card(300), '1', { ...texts, ...switches });
  TestBed.inject(GlobalVarsProvider).enabledPuntos.rewards = rewards;
  const paysOn = (earlierPage: boolean) => {
    programmes.onEarlierPage.set(earlierPage);
    return !!programmes.paying();
  };
  expect([false, true].map(paysOn)).toEqual(expected);
});

it('excludes the payment methods that a store does not combine with the points of this card', () => {
  const barred = (type: string, list: 1 | 2) =>
    customer(card(300), type).barredMethods({ [`not_allowed_for_redeem_card${list}`]: '' });
  expect(barred('1', 1)).toEqual(['Aplazo']);
  expect(barred('2', 2)).toEqual(['Aplazo', 'PayPalExpress', 'CoppelPay']);
  expect([barred('1', 2), barred('2', 1), barred('3', 1)]).toEqual([[], [], []]);
});

it.each([
  ['1', 'failed'],
  ['0', 'shown'],
])('says that the balance is missing only while cards can be linked: %s', async (linking, state) => {
  const { http, globalVars } = facadeWith({
    ...texts,
    'activo-registro-clubkz-card-v2-9': linking,
    'activo-registro-clubkz-puntos-9': '1',
  });
  Object.assign(globalVars, { logged: true, person: { userId: '7' } });
  const enabled = { rewards: true, puntosKzVale: true };
  http
    .on('GET', 'card-for-checkout', { enabled, card: { type: 1 } })
    .on('GET', 'person/@self', { userId: '7' })
    .on('GET', 'loyalty/flags', { enabled })
    .on('GET', 'loyalty/cards', failure(500, [{ errorKey: 'ERR_KZ_SERVICE_NOT_RESPONDING' }]));
  const programmes = TestBed.inject(PointsProgrammes);
  await programmes.readCard();
  expect(programmes.state()).toBe(state);
});
