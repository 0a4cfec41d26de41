import type { Order } from '@services/api/records/cart';
import { formatNumber, isUnnamed, toCents } from '@services/foundation/values';
import type { Purchase } from './purchases';

/** How the commerce server marks an order that is still the customer's cart, and one that was cancelled. */
const OPEN = 'P';
const CANCELLED = 'X';

/** Whether the order was placed. It may have been paid, sent or delivered since then. */
export const isPlaced = ({ orderStatus }: Order) => ![OPEN, CANCELLED].includes(orderStatus || OPEN);

/** How long, in milliseconds, the servers may need to place an order that they haven't confirmed. */
const LONGEST = 60_000;

/** Whether the servers may still be placing the order. Until they are done, it looks like an open one. */
export const isBeingPlaced = ({ sent = -Infinity }: Purchase) => Date.now() - sent < LONGEST;

/** What customers read while the servers may still be placing their order. */
export const waitingText = ({ orderId }: Purchase) =>
  `Estamos esperando la respuesta sobre tu pedido ${orderId}. Te avisamos en un momento.`;

/** What is in an order, as a text that can be compared: the products, their quantities and the promotion codes. */
export const contentOf = ({ orderItem = [], promotionCode = [] }: Order): string =>
  [
    ...orderItem.map(({ productId, quantity }) => `${Number(quantity)} × ${productId}`),
    ...promotionCode.map(({ code }) => code),
  ]
    .sort()
    .join(', ');

/** The name of the address that an order goes to. Empty if there is no address yet, or no name. */
export function addressOf({ orderItem = [] }: Order): string {
  const name = orderItem[0]?.nickName ?? '';
  return isUnnamed(name) ? '' : name;
}

/**
 * What we get when we ask for the order of a purchase: the order, or why not.
 * - unreachable: the servers don't answer
 * - signed out: the member has to sign in again
 * - gone: it doesn't exist any more, or it belongs to a guest whose session is over
 */
export type Found = Order | 'unreachable' | 'signed out' | 'gone';

/** How a purchase has ended, as far as we know. */
export interface Ending {
  title?: string;
  /** What the customer reads. Empty if there is nothing to tell. */
  text: string;
  /**
   * What they can do next:
   * - pay: the order, or another one, as if nothing had happened
   * - finish: place the order, which is paid already
   * - pay again: pay for the order a second time, if they insist
   * - see: look at the confirmation of the order, which is placed
   * - call: not pay, because only the shop can help
   * - wait: not pay, until the servers can be reached
   * - ask again: nothing yet, because the servers may still be placing the order
   */
  next: 'pay' | 'finish' | 'pay again' | 'see' | 'call' | 'wait' | 'ask again';
  /** With "pay again": the key of the text on the button, if it isn't the usual one. */
  accept?: string;
  /** The state of the purchase once the customer has read this. Null: it is over, so it is forgotten. */
  state: Purchase['state'] | null;
}

/** `phone` is the number that customers can call. */
export function endingOf(purchase: Purchase, found: Found, phone: string): Ending {
  const { orderId, state, member, paymentMethod } = purchase;
  const paid = `Recibimos tu pago de ${costOf(purchase)}, pero tu pedido ${orderId} todavía no está hecho.`;

  if (found === 'signed out' || found === 'gone') {
    const kept = found === 'gone' ? null : state;
    if (state === 'open') return { text: '', next: 'pay', state: kept };
    const end = state === 'paid' ? paid : `No sabemos si tu pedido ${orderId} quedó hecho.`;
    const advice = kept
      ? `Inicia sesión para verlo o terminarlo, o llámanos al ${phone}.`
      : `Llámanos al ${phone} para aclararlo: si compras de nuevo, se te puede cobrar otra vez.`;
    return { title: 'Tu compra quedó sin terminar', text: `${end} ${advice}`, next: 'pay', state: kept };
  }

  if (found !== 'unreachable' && isPlaced(found)) return placedEnding(purchase, found, phone);
  if (found === 'unreachable') {
    if (state === 'open') return { text: '', next: 'pay', state };
    const text = `Todavía no sabemos si tu pedido ${orderId} quedó hecho. No lo pagues otra vez: te avisamos en cuanto lo sepamos.`;
    return { title: 'Estamos revisando tu pedido', text, next: 'wait', state };
  }
  if (found.orderStatus === CANCELLED) {
    const text =
      state === 'paid'
        ? `Recibimos tu pago de ${costOf(purchase)}, pero tu pedido ${orderId} se canceló. Llámanos al ${phone} para aclararlo.`
        : `Tu pedido ${orderId} se canceló. Si ya lo pagaste, llámanos al ${phone}.`;
    return { text, next: 'pay', state: null };
  }
  const isEmpty = !found.orderItem?.length; // then it can't be placed
  if (isBeingPlaced(purchase) && !isEmpty) {
    return { text: waitingText(purchase), next: 'ask again', state };
  }

  switch (state) {
    case 'paid': {
      if (purchase.isRefused) {
        const title = 'Tu pedido no se pudo hacer';
        const text = `Recibimos tu pago de ${costOf(purchase)}, pero ya no había suficientes piezas para tu pedido ${orderId}. Llámanos al ${phone} para cambiarlo o para que te devolvamos tu dinero. No lo pagues otra vez.`;
        if (contentOf(found) === purchase.content) return { title, text, next: 'call', state };
        // They may buy something else once they have their money back.
        return { title, text, next: 'pay again', accept: 'ya-me-devolvieron-mi-dinero', state };
      }
      const total = purchase.cents + purchase.clubkzPuntos.cents;
      // The prices of an order can depend on how it is paid, and its payment line may have been removed since then.
      const hasLine = found.paymentInstruction?.some(({ payMethodId }) => payMethodId === paymentMethod);
      const isSame = toCents(found.grandTotal) === total || (!hasLine && contentOf(found) === purchase.content);
      if (!isSame) {
        const text = `Ya pagaste ${costOf(purchase)} por tu pedido ${orderId}, que después cambió. Para no pagar dos veces, deja tu carrito como estaba o llámanos al ${phone}.`;
        return { text, next: 'pay again', state };
      }
      const warning = member ? '' : 'Hazlo antes de iniciar sesión: después ya no podrás. ';
      const address = addressOf(found) && `Llega a tu dirección ${addressOf(found)}. `;
      const text = `${paid} Puedes terminarlo sin pagar otra vez. ${address}${warning}Si tienes dudas, llámanos al ${phone}.`;
      return { title: 'Tu pedido ya está pagado', text, next: 'finish', state };
    }
    case 'paying': {
      const text = `${interrupted(purchase)}. Si alcanzaste a autorizarlo, llámanos al ${phone} antes de pagar otra vez.`;
      return { text, next: 'pay', state: 'open' };
    }
    case 'placing':
      return { text: `Tu pedido ${orderId} no quedó hecho. Ya puedes pagarlo.`, next: 'pay', state: 'open' };
    default:
      return { text: '', next: 'pay', state };
  }
}

/** The ending of a purchase whose order is placed. The order may have been paid on another device. */
export function placedEnding(purchase: Purchase, order: Order, phone: string): Ending {
  const { orderId, state, lineId } = purchase;
  const { paymentInstruction = [] } = order;
  const isPaidElsewhere =
    !!lineId && !!paymentInstruction.length && paymentInstruction.every(({ piId }) => piId && piId !== lineId);
  if (isPaidElsewhere && state === 'paid') {
    const text = `Recibimos tu pago de ${costOf(purchase)}, pero tu pedido ${orderId} ya estaba hecho con otro pago. Llámanos al ${phone} para aclararlo antes de pagar algo más.`;
    return { title: 'Tu pedido ya estaba hecho', text, next: 'see', state: null };
  }
  if (isPaidElsewhere && state === 'paying') {
    const text = `${interrupted(purchase)}, que ya está hecho con otro pago. Si alcanzaste a autorizarlo, llámanos al ${phone}.`;
    return { text, next: 'see', state: null };
  }
  // Another device has chosen another address while the customer was on the gateway's page.
  const isMoved = purchase.address && addressOf(order) && addressOf(order) !== purchase.address;
  const text = isMoved ? `Tu pedido ${orderId} llega a tu dirección ${addressOf(order)}.` : '';
  return { text, next: 'see', state: 'placed' };
}

const costOf = ({ cents }: Purchase) => formatNumber(cents / 100);
const interrupted = (purchase: Purchase) =>
  `Tu pago de ${costOf(purchase)} por el pedido ${purchase.orderId} se interrumpió`;
