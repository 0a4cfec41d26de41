/*
 * Manages how a cart is paid, up to the point where it becomes an order. The app adds payment
 * lines to the open cart, changes or clears them, and then calls the checkout, which checks the
 * store card's code and runs `placeOrder`. `placeOrder` is exported because the Aplazo page places
 * orders too, so the rules that must hold for every order belong in it and not in the checkout
 * route. The routes for PayPal and Aplazo only prepare a payment and don't place anything.
 */
import type { FastifyInstance } from 'fastify';
import type { PaymentInstruction } from '../../src/services/api/records/payment.ts';
import { KZSTREET } from '../data/catalogue.ts';
import { addSpending } from '../data/club.ts';
import { paymentMethods } from '../data/payment-methods.ts';
import { STORE_CARD_CODE } from '../data/saved-cards.ts';
import { Refusal } from '../refusal.ts';
import { type Cart, orderView } from '../state/carts.ts';
import { PESOS_PER_POINT } from '../state/club.ts';
import { callerOf, world } from '../world.ts';
import { isAllowed } from './bank-card.ts';
import { cartOf, openCart } from './cart.ts';

interface Lines {
  Body: { orderId: string; paymentInstruction: PaymentInstruction[] };
}

/**
 * Amounts are compared in whole cents, since fractions aren't exact: 19.99 * 100 gives
 * 1998.9999999999998, which rounds to 1999. Missing or unreadable amounts count as 0.
 */
const cents = (amount: unknown) => Math.round(Number(amount) * 100) || 0;

/** The ways to pay, the payment lines of the open cart, and the checkout. */
export function payments(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';

  // Adds the description, an e-mail address and an empty `protocolData` to a line from the app.
  // `line` is spread last, so whatever the app sent wins over these defaults. The address of the
  // first cart line gives the e-mail, and the customer's record is used if there is none.
  const complete = (cart: Cart, line: PaymentInstruction): PaymentInstruction => {
    const method = paymentMethods[line.payMethodId];
    if (!method) throw new Refusal('_ERR_INVALID_PAYMENT_METHOD', 'Esa forma de pago no existe');
    const email = cart.lines[0]?.address?.email1 ?? world().people.find(cart.userId)?.person.email1;
    return { piDescription: method.description, ...(email && { email1: email }), protocolData: [], ...line };
  };

  server.get(`${base}/cart/@self/usable_payment_info`, async (request) => {
    const { orderId } = cartOf(request);
    return {
      orderId,
      usablePaymentInformation: Object.entries(paymentMethods).map(([paymentMethodName, { description }], index) => ({
        paymentMethodName,
        description,
        xumet_policyId: `${13000 + index}`,
      })),
    };
  });
  server.get(`${base}/cart/@self/payment_instruction`, async (request) => {
    const { orderId, payments } = cartOf(request);
    return { orderId, paymentInstruction: payments };
  });
  server.post<Lines>(`${base}/cart/@self/payment_instruction`, async (request, reply) => {
    const cart = openCart(request);
    for (const line of request.body.paymentInstruction) {
      const stored = { ...complete(cart, line), piId: `${world().nextId++}` };
      // The cart holds this same object, so the amount set below also reaches the cart. With a
      // total of 500, two lines without an amount would each get 500, and `placeOrder` would
      // refuse the sum of 1000.
      cart.payments.push(stored);
      // A line without an amount pays the whole order.
      stored.piAmount ??= orderView(cart).grandTotal;
    }
    return reply.code(201).send({ orderId: cart.orderId, paymentInstruction: cart.payments });
  });
  server.put<Lines>(`${base}/cart/@self/payment_instruction`, async (request) => {
    const cart = openCart(request);
    for (const line of request.body.paymentInstruction) {
      const place = cart.payments.findIndex(({ piId }) => piId === line.piId);
      if (place < 0) throw new Refusal('_ERR_PAYMENT_NOT_FOUND', 'La forma de pago ya no está en el pedido', 404);
      // Fields that the request leaves out, such as the amount, keep their stored value.
      // `protocolData` is the exception: `complete` fills in an empty list when it isn't sent, and
      // that replaces the stored one.
      cart.payments[place] = { ...cart.payments[place], ...complete(cart, line) };
    }
    return { orderId: cart.orderId };
  });
  server.delete(`${base}/cart/@self/payment_instruction`, async (request) => {
    const cart = cartOf(request);
    cart.payments = [];
    return { orderId: cart.orderId };
  });
  server.get(`${base}/department/removeKzValeSegment/:order`, async (request) => {
    callerOf(request);
    return { response: { STATUS: 'SUCCESS' } };
  });

  // Changes nothing. It only passes if `openCart` accepts the request.
  server.put(`${base}/cart/@self/precheckout`, async (request) => ({ orderId: openCart(request).orderId }));
  server.post(`${base}/cart/@self/checkout`, async (request, reply) => {
    const cart = openCart(request);
    const storeCard = cart.payments.find(({ payMethodId }) => payMethodId === 'TarjetaClub');
    // Without a store card both sides are undefined and the check passes. With one, its `txt_num`
    // must equal the expected code, and a card line without that entry is refused.
    if (storeCard?.protocolData?.find(({ name }) => name === 'txt_num')?.value !== (storeCard && STORE_CARD_CODE)) {
      throw new Refusal('_ERR_STORE_CARD_CODE', 'El código de verificación no es correcto');
    }
    return reply.code(201).send({ orderId: placeOrder(cart) });
  });

  server.post(`${base}/createPaypalOrder`, async (request) => ({
    paypalOrderId: `PAYPAL-${openCart(request).orderId}`,
  }));
  server.post(`${base}/paypalplus/paymentCreate`, async (request) => {
    const { orderId, payments } = openCart(request);
    const line = payments.find(({ payMethodId }) => payMethodId === 'PayPalPlus');
    // Any earlier token is dropped before the new one is added, so repeated calls leave a single
    // token and keep the other entries.
    const others = line?.protocolData?.filter(({ name }) => name !== 'token') ?? [];
    if (line) line.protocolData = [...others, { name: 'token', value: `EC-${orderId}` }];
    const paypalAprovalURL = `http://${request.host}/img/sdk/paypalplus.html?pedido=${orderId}`;
    return { response: { responseCode: '201', id: `PAY-${orderId}`, paypalAprovalURL, paypalEnvironment: 'sandbox' } };
  });
  server.post<{ Body: { successUrl: string; errorUrl: string; cartUrl: string } }>(
    `${base}/paymentaplazo/createorder`,
    async (request) => {
      const { successUrl, errorUrl, cartUrl } = request.body;
      // `URLSearchParams` escapes the three return links, so their own `?` and `&` don't break the
      // query of the payment page.
      const query = new URLSearchParams({ pedido: openCart(request).orderId, successUrl, errorUrl, cartUrl });
      return { data: { urlAplazo: `http://${request.host}/webapp/pasarela/aplazo?${query}` } };
    },
  );
  server.get('/ip', async ({ ip }) => ({ ip }));
  // The answer is the text "true" or "false", not a boolean. Only exactly 16 digits, without
  // spaces, give "true".
  server.post<{ Body: { card_num: string } }>(`${base}/SendClubMsgCmd`, async ({ body }) => ({
    response: `${/^\d{16}$/.test(body.card_num)}`,
  }));
}

/**
 * Turns the cart into an order and returns its id. Throws a `Refusal` when the delivery address is missing or the
 * payments aren't valid.
 */
export function placeOrder(cart: Cart): string {
  const total = cents(orderView(cart).grandTotal);
  // The length is checked as well because `some` is false for an empty cart, which would otherwise
  // pass as having all its addresses.
  if (!cart.lines.length || cart.lines.some(({ address }) => !address)) {
    throw new Refusal('_ERR_INVALID_ADDR', 'Falta la dirección de entrega');
  }
  // The sum must match to the cent, so paying too much is refused just like paying too little. A
  // total of 0 needs no payment line.
  if (cart.payments.reduce((sum, { piAmount }) => sum + cents(piAmount), 0) !== total) {
    throw new Refusal('_ERR_PAYMENT_AMOUNT', 'Los pagos no suman el total del pedido');
  }
  const byCard = cart.payments.find(({ payMethodId }) => payMethodId === 'BanamexEVO');
  if (byCard && !isAllowed(byCard)) throw new Refusal('_ERR_PAYMENT_NOT_ALLOWED', 'El banco no autorizó el pago');
  const inPoints = cart.payments.find(({ payMethodId }) => payMethodId === 'ClubKzPuntos');
  // Points are taken only after the checks above have passed, so an order refused there costs the
  // customer nothing. A new check that can refuse the order belongs before this block.
  if (inPoints) {
    const card = world().club.paying(cart.userId);
    // The line's amount is in pesos, while the card's balance is in points.
    const points = Number(inPoints.piAmount) / PESOS_PER_POINT;
    if (!card || points > Number(card.balancePoints)) {
      throw new Refusal('_ERR_NOT_ENOUGH_POINTS', 'No tienes puntos suficientes');
    }
    // Rounded to two decimals so that errors don't pile up in the balance: 0.3 - 0.1 gives
    // 0.19999999999999998, which is stored as 0.2.
    card.balancePoints = Math.round((Number(card.balancePoints) - points) * 100) / 100;
    // The spending is recorded on the rewards card, which is looked up separately from the card
    // that pays. A customer without a rewards card still pays, and nothing is recorded.
    const { rewards } = world().club.of(cart.userId).cards;
    if (rewards) addSpending(rewards, points, cart.storeId === KZSTREET ? 'kzstreet' : 'quenforta');
  }
  // The order is created before the cart goes, and it is found under the cart's id, which is
  // returned.
  world().orders.place(cart);
  world().carts.remove(cart);
  return cart.orderId;
}
