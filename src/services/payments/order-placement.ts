import { inject, Injectable } from '@angular/core';
import { _API_CANT_RESOLVE_FFMCENTER as CANT_DELIVER } from '@services/api/commerce/shipping';
import { failIfEmpty, getErrorKeyCommerce, isRefusal } from '@services/api/errors';
import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import { OrderGate } from '@services/foundation/order-gate';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { LogProvider } from '@services/foundation/log';
import { TranslateProvider } from '@services/foundation/translate';
import { centsToPay } from '@services/shop/order-sums';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { firstValueFrom } from 'rxjs';
import { PlacedOrders } from './placed-orders';
import { addressOf, contentOf, isBeingPlaced, isPlaced, waitingText } from './purchase-ending';
import { type Purchase, Purchases } from './purchases';
import type { ResumenNavParams } from './records';
import { type PaymentAttempt, PaymentStop, stopIfChanged, type WayToPay } from './way-to-pay';
import { WaysToPay } from './ways';

/** After how many milliseconds customers read what they are waiting for. */
const SLOW_MS = 4000;

const lineOf = (lines: PaymentInstruction[] | undefined, method: string) =>
  lines?.find(({ payMethodId }) => payMethodId === method);

/** An amount as the servers take it: "1149.3". */
const amountOf = (cents: number) => String(cents / 100);

/**
 * Pays for an order and places it, once. If a request fails, we look at the order itself before we say that the
 * purchase failed: perhaps only the response was lost. What happens is kept in `Purchases`, so that it is known after
 * a restart.
 */
@Injectable({ providedIn: 'root' })
export class OrderPlacement {
  private readonly api = inject(ApiResourcesProvider);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly log = inject(LogProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly programmes = inject(PointsProgrammes);
  private readonly purchases = inject(Purchases);
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);

  /** Returns the placed order. Fails with a `PaymentStop`, or with the failure of a request. */
  async place(checkout: ResumenNavParams, button?: HTMLElement): Promise<Order> {
    const way = this.ways.gatewayOf(checkout.paymentMethod);
    if (!way) throw new PaymentStop(this.globalVars.errorGenerico, { backToPayment: true });
    const cents = centsToPay(checkout.cartItem, checkout.clubkzPuntos.cents);
    const attempt = { ...checkout, button, cents, storeId: this.api.storeId };
    // A method with a button of its own says itself when the payment begins.
    if (!way.ownButton) this.gate.close(attempt);
    try {
      return await this.run(attempt, way);
    } finally {
      this.gate.open(attempt);
    }
  }

  /** From the open order to the placed one. */
  private async run(attempt: PaymentAttempt, way: WayToPay): Promise<Order> {
    const purchase = await this.begin(attempt, way);
    const order = await this.prepare(attempt, way, purchase).catch(async (failure) => {
      // A step that stops by itself knows why.
      if (failure instanceof PaymentStop && !failure.cause) throw failure;
      const found = await this.orders.read(purchase.orderId, attempt.storeId).catch(() => null);
      if (found && isPlaced(found)) return found;
      throw failure;
    });
    return isPlaced(order) ? order : this.send(attempt, way, purchase, order);
  }

  /** Pays, or does what the method needs for it. Returns the order, which another device may have placed meanwhile. */
  private async prepare(attempt: PaymentAttempt, way: WayToPay, purchase: Purchase): Promise<Order> {
    const { storeId, paymentMethod } = attempt;
    const { orderId } = purchase;
    const read = () => this.orders.readBound(orderId, paymentMethod, storeId);
    await this.gate.emptied();
    const before = await read();
    if (isPlaced(before)) return before;
    stopIfChanged(attempt.cartItem, before);
    const isPaid = purchase.state === 'paid';
    if (!isPaid) await this.stopWithoutPoints(attempt);

    await way.authorize?.(attempt);
    let line = await this.writeLines(attempt, purchase);
    /** Another device may have removed the payment lines, or placed the order. Returns the order as it is now. */
    const lookAfterLines = async () => {
      const now = await read();
      const isThere = isPlaced(now) || now.paymentInstruction?.some(({ piId }) => piId === line.piId);
      if (!isThere) line = await this.writeLines(attempt, purchase);
      return now;
    };
    const data: ProtocolData[] = [];
    if (way.pay && !isPaid) {
      await this.stopForAplazo(purchase);
      const pay = () => way.pay!(attempt, line);
      data.push(...(await (way.paysAtOnce ? this.takeMoney(attempt, purchase, pay) : pay())));
      // That may have taken minutes.
      const now = await lookAfterLines();
      if (isPlaced(now)) return now;
    }

    const complete = () => {
      const whole = { ...line, protocolData: [...(line.protocolData ?? []), ...data] };
      return firstValueFrom(this.api.updatePaymentInstruction(orderId, [whole], storeId));
    };
    const order = await complete().catch(async (failure) => {
      const written = line;
      const now = await lookAfterLines();
      if (isPlaced(now)) return now;
      if (line === written) throw failure;
      return complete();
    });
    if (!isPlaced(order)) stopIfChanged(attempt.cartItem, order);
    return order;
  }

  private async takeMoney<T>(attempt: PaymentAttempt, purchase: Purchase, pay: () => Promise<T>): Promise<T> {
    await this.purchases.keep(purchase, 'paying');
    try {
      const data = await pay();
      purchase.reference = attempt.reference;
      await this.purchases.keep(purchase, 'paid');
      return data;
    } catch (failure) {
      // After any other failure, nobody knows whether the money was taken.
      const isUnpaid = failure instanceof PaymentStop && !failure.options.unclear;
      if (isUnpaid && !isBeingPlaced(purchase)) await this.purchases.keep(purchase, 'open');
      throw failure;
    }
  }

  /** Lets the servers place the order, or Aplazo, once the customer has accepted its plan. */
  private async send(attempt: PaymentAttempt, way: WayToPay, purchase: Purchase, order: Order): Promise<Order> {
    const { storeId, cartItem } = attempt;
    const isPaid = purchase.state === 'paid';
    await this.stopForAplazo(purchase);
    if (!way.checkout) purchase.sent = Date.now(); // Aplazo's link says when it begins
    await this.purchases.keep(purchase, isPaid ? 'paid' : way.checkout ? 'paying' : 'placing');
    const slow = setTimeout(() => purchase.sent && this.loader.setContent(waitingText(purchase)), SLOW_MS);
    try {
      if (way.checkout) return withProductsOf(order, await way.checkout(attempt, order));
      const request = this.api.checkout(order.orderId, this.recipientOf(order, attempt), storeId);
      await firstValueFrom(request.pipe(failIfEmpty()));
      return order;
    } catch (failure) {
      const { status = 0 } = (failure ?? {}) as { status?: number };
      const isAnswered = failure instanceof PaymentStop || (status > 0 && status <= 500);
      if (isAnswered && !way.checkout) delete purchase.sent;
      const look = isAnswered
        ? this.orders.read(order.orderId, storeId)
        : this.orders.readUntilPlaced(order.orderId, storeId);
      const found = await look.catch(() => null);
      if (found && isPlaced(found)) {
        this.log.warn('OrderPlacement', 'the order was placed although a request failed', order.orderId);
        return found;
      }
      purchase.isRefused = !!getErrorKeyCommerce(failure)?.includes(CANT_DELIVER);
      const isOpen = !isPaid && !isBeingPlaced(purchase) && (found || isRefusal(failure));
      await this.purchases.keep(purchase, isOpen ? 'open' : purchase.state);
      if (found) stopIfChanged(cartItem, found); // perhaps that is why it wasn't placed
      throw failure;
    } finally {
      clearTimeout(slow);
    }
  }

  /** Since the attempt began, Aplazo may have said that it places the order. Then nobody may pay for it here. */
  private async stopForAplazo({ orderId }: Purchase): Promise<void> {
    if (await this.purchases.isBeingPlaced(orderId)) throw new PaymentStop();
  }

  /** Members get the order's mail themselves, also when somebody else gets the parcel. */
  private recipientOf({ paymentInstruction }: Order, { paymentMethod }: PaymentAttempt): string | undefined {
    const { logged, person } = this.globalVars;
    return (logged && person?.email1) || lineOf(paymentInstruction, paymentMethod)?.email1;
  }

  /** A new purchase, or the earlier one if the customer has already paid for this order. */
  private async begin(attempt: PaymentAttempt, way: WayToPay): Promise<Purchase> {
    const { cartItem, paymentMethod, clubkzPuntos, cents, storeId } = attempt;
    const { orderId } = cartItem;
    const earlier = await this.purchases.find(orderId);
    if (earlier && (earlier.state === 'paid' || isBeingPlaced(earlier))) {
      const isSame = earlier.paymentMethod === paymentMethod && earlier.cents === cents;
      if (isSame && !isBeingPlaced(earlier)) return earlier;
      throw new PaymentStop(); // `UnfinishedPurchases` tells what can be done
    }
    const { logged: member, person } = this.globalVars;
    const buyer = { member, userId: person?.userId ?? '', storeId: String(storeId) };
    const [content, address] = [contentOf(cartItem), addressOf(cartItem)];
    const withAplazo = earlier?.withAplazo || !!way.checkout;
    return { ...buyer, orderId, paymentMethod, clubkzPuntos, cents, content, address, withAplazo, state: 'open' };
  }

  /** Perhaps the points were used on another device, or the card was unlinked there. */
  private async stopWithoutPoints({ clubkzPuntos }: PaymentAttempt): Promise<void> {
    if (!clubkzPuntos.count) return;
    const has = await this.programmes.has(clubkzPuntos).catch((failure) => {
      if (isRefusal(failure)) throw failure; // the session may be over
      const text = 'El club no responde, así que no podemos usar tus puntos ahora. Intenta más tarde o paga sin ellos.';
      throw new PaymentStop(text, { backToPayment: true });
    });
    if (has) return;
    void this.programmes.readCard();
    throw new PaymentStop(this.translate.instant('no-tienes-suficientes-kz-puntos'), { backToPayment: true });
  }

  /** Writes the order's payment lines: one for the method and, if points are used, one for them. */
  private async writeLines(attempt: PaymentAttempt, purchase: Purchase): Promise<PaymentInstruction> {
    const { cartItem, paymentMethod, clubkzPuntos, cents, storeId } = attempt;
    const billing_address_id = cartItem.orderItem?.[0]?.addressId;
    const points = this.ways.idOf('clubkzpuntos');
    const withPoints = clubkzPuntos.cents > 0 && paymentMethod !== points;
    const lines: PaymentInstruction[] = [
      { billing_address_id, payMethodId: paymentMethod, piAmount: withPoints ? amountOf(cents) : cartItem.grandTotal },
    ];
    if (withPoints) {
      const piAmount = amountOf(clubkzPuntos.cents);
      lines.push({ billing_address_id, piAmount, payMethodId: points, x_allowMultiplePI: 'true' });
    }
    const stored = await firstValueFrom(this.api.addPaymentInstruction(cartItem.orderId, lines, true, false, storeId));
    const line = lineOf(stored, paymentMethod);
    if (!line) throw new Error('The payment line was not stored');
    purchase.lineId = line.piId;
    if (purchase.state !== 'open') await this.purchases.keep(purchase, purchase.state);
    return line;
  }
}

/** A placed order comes without its products. They are those of the order from just before. */
function withProductsOf({ orderItem: known = [] }: Order, placed: Order): Order {
  const productOf = (id: string) => known.find(({ orderItemId }) => orderItemId === id)?.catalogEntryView;
  const orderItem = placed.orderItem?.map((line) => ({ ...line, catalogEntryView: productOf(line.orderItemId) }));
  return { ...placed, orderItem };
}
