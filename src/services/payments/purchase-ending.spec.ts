import type { Order } from '@services/api/records/cart';
import { contentOf, type Ending, endingOf, type Found } from './purchase-ending';
import type { Purchase } from './purchases';

const line = (piId: string, payMethodId = 'Vale') => ({ piId, payMethodId });
const shoe = { productId: '27', quantity: '1.0' };
const order = (changes: Partial<Order> = {}): Order =>
  ({
    orderId: '7',
    orderStatus: 'P',
    grandTotal: '1649.00',
    orderItem: [shoe],
    paymentInstruction: [line('L1')],
    ...changes,
  }) as Order;
/** Paid with a voucher of $1,499.00 and with points of $150.00. */
const purchase = (state: Purchase['state'], changes: Partial<Purchase> = {}): Purchase => ({
  orderId: '7',
  storeId: '1',
  userId: '5',
  member: true,
  paymentMethod: 'Vale',
  clubkzPuntos: { count: 1500, cents: 15_000, problem: '' },
  cents: 149_900,
  content: contentOf(order()),
  lineId: 'L1',
  state,
  ...changes,
});

const placed = (piId: string) => order({ orderStatus: 'M', paymentInstruction: [line(piId)] });
const now = (orderStatus: Order['orderStatus']) => order({ orderStatus });
const justSent = { sent: Date.now() };
const otherSize = order({ orderItem: [{ ...shoe, productId: '28' }] as Order['orderItem'] });
const toOffice = (orderStatus: Order['orderStatus']) =>
  order({ orderStatus, orderItem: [{ ...shoe, nickName: 'Oficina' }] as Order['orderItem'] });
const withCode = order({ grandTotal: '1484.10', promotionCode: [{ code: 'BIENVENIDA10' }] });
const cheaper = order({ grandTotal: '78.40', orderItem: [] });
/** Another device has opened its cart: the method and its price are gone, but not what is in the order. */
const unbound = order({ grandTotal: '1549.00', paymentInstruction: [] });
const guest = { member: false };
const silent = /^$/;

it.each<[string, Purchase, Found, Ending['next'], Ending['state'], RegExp]>([
  ['nothing was paid or sent', purchase('open'), order(), 'pay', 'open', silent],
  ['… and the servers are down', purchase('open'), 'unreachable', 'pay', 'open', silent],
  ['… and the guest has signed in', purchase('open', guest), 'gone', 'pay', null, silent],
  ['… and somebody placed it elsewhere', purchase('open'), placed('L2'), 'see', 'placed', silent],

  ['sent and placed', purchase('placing'), placed('L1'), 'see', 'placed', silent],
  ['sent, but never placed', purchase('placing'), order(), 'pay', 'open', /no quedó hecho. Ya puedes pagarlo/],
  ['sent a moment ago', purchase('placing', justSent), order(), 'ask again', 'placing', /esperando la respuesta/],
  ['… and emptied elsewhere', purchase('placing', justSent), order({ orderItem: [] }), 'pay', 'open', /no quedó hecho/],
  ['sent, delivered days ago', purchase('placing'), now('D'), 'see', 'placed', silent],
  ['sent, then cancelled', purchase('placing'), now('X'), 'pay', null, /^Tu pedido 7 se canceló.*llámanos al 800/],
  ['sent, and the servers are down', purchase('placing'), 'unreachable', 'wait', 'placing', /No lo pagues otra vez/],
  [
    'sent, and a member is signed out',
    purchase('placing'),
    'signed out',
    'pay',
    'placing',
    /No sabemos.*Inicia sesión/,
  ],
  ["sent, and a guest's session is over", purchase('placing', guest), 'gone', 'pay', null, /Llámanos al 800/],

  ['interrupted while paying', purchase('paying'), order(), 'pay', 'open', /\$1,499.00 .* se interrumpió.*800/],
  ['accepted by Aplazo a moment ago', purchase('paying', justSent), order(), 'ask again', 'paying', /esperando/],
  ['… and placed elsewhere', purchase('paying'), placed('L2'), 'see', null, /se interrumpió.*con otro pago.*800/],

  ['paid and placed', purchase('paid'), placed('L1'), 'see', 'placed', silent],
  ['… for another address', purchase('paid', { address: 'Casa' }), toOffice('M'), 'see', 'placed', /dirección Oficina/],
  ['paid, and placed with another payment', purchase('paid'), placed('L2'), 'see', null, /\$1,499.00.*otro pago.*800/],
  ['paid and sent to the customer', purchase('paid'), now('S'), 'see', 'placed', silent],
  ['paid, then cancelled', purchase('paid'), now('X'), 'pay', null, /\$1,499.00, pero.*se canceló. Llámanos al 800/],
  ['paid and sent a moment ago', purchase('paid', justSent), order(), 'ask again', 'paid', /esperando la respuesta/],
  ['paid, then sent to another address', purchase('paid'), toOffice('P'), 'finish', 'paid', /a tu dirección Oficina/],
  ['paid, but refused', purchase('paid'), order(), 'finish', 'paid', /\$1,499.00.*sin pagar otra vez. Si tienes/],
  ['… for a guest', purchase('paid', guest), order(), 'finish', 'paid', /Hazlo antes de iniciar sesión/],
  ['paid, then another size for the same price', purchase('paid'), otherSize, 'finish', 'paid', /sin pagar otra vez/],
  ['paid, then unbound from the method', purchase('paid'), unbound, 'finish', 'paid', /sin pagar otra vez/],
  ['paid, then cheaper by a code', purchase('paid'), withCode, 'pay again', 'paid', /pagaste \$1,499.00.*cambió.*800/],
  ['paid, then worth less than the points', purchase('paid'), cheaper, 'pay again', 'paid', /^[^-]*$/],
  ['paid, but sold out', purchase('paid', { isRefused: true }), order(), 'call', 'paid', /\$1,499.00.*Llámanos al 800/],
  ['… changed since then', purchase('paid', { isRefused: true }), cheaper, 'pay again', 'paid', /No lo pagues otra/],
  ['paid, and the servers are down', purchase('paid'), 'unreachable', 'wait', 'paid', /No lo pagues otra vez/],
  ['paid, and a member is signed out', purchase('paid'), 'signed out', 'pay', 'paid', /\$1,499.00.*Inicia sesión/],
  ["paid, and a guest's session is over", purchase('paid', guest), 'gone', 'pay', null, /\$1,499.00.*Llámanos/],
])('%s', (_title, bought, found, next, state, text) => {
  const ending = endingOf(bought, found, '800');
  expect(ending).toMatchObject({ next, state });
  expect(ending.text).toMatch(text);
});
