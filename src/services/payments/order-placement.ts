import { inject, Injectable } from '@angular/core';
import { failIfEmpty, isRefusal } from '@services/api/errors';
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
import { contentOf, isBeingPlaced, isPlaced, waitingText } from './purchase-ending';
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
    const { storeId } = attempt;
    const { orderId } = attempt.cartItem;
    const purchase = await this.begin(attempt);
    const note = (state: Purchase['state']) => this.purchases.keep(purchase, state);
    const isPaid = () => purchase.state === 'paid';
    let placing = false;
    let slow: ReturnType<typeof setTimeout> | undefined;
    try {
      await this.gate.emptied();
      const before = await this.orders.readBound(orderId, attempt.paymentMethod, storeId);
      if (isPlaced(before)) return before;
      stopIfChanged(attempt.cartItem, before);
      if (!isPaid()) await this.stopWithoutPoints(attempt);

      await way.authorize?.(attempt);
      let line = await this.writeLines(attempt);
      purchase.lineId = line.piId;
      const data: ProtocolData[] = [];
      /** Another device may have removed the payment lines, or placed the order. Returns the order as it is now. */
      const lookAfterLines = async () => {
        const now = await this.orders.readBound(orderId, attempt.paymentMethod, storeId);
        if (!isPlaced(now) && !now.paymentInstruction?.some(({ piId }) => piId === line.piId)) {
          line = await this.writeLines(attempt);
          purchase.lineId = line.piId;
        }
        return now;
      };
      const complete = () => {
        const whole = { ...line, protocolData: [...(line.protocolData ?? []), ...data] };
        return firstValueFrom(this.api.updatePaymentInstruction(orderId, [whole], storeId));
      };
      if (isPaid()) await note('paid');
      else if (way.pay) {
        if (way.paysAtOnce) await note('paying');
        data.push(...(await way.pay(attempt, line)));
        purchase.reference = attempt.reference;
        if (way.paysAtOnce) await note('paid');
        // That may have taken minutes.
        const now = await lookAfterLines();
        if (isPlaced(now)) return now;
      }

      const order = await complete().catch(async (failure) => {
        const written = line;
        const now = await lookAfterLines();
        if (isPlaced(now)) return now;
        if (line === written) throw failure;
        return complete();
      });
      if (isPlaced(order)) return order;
      stopIfChanged(attempt.cartItem, order);
      // Since the attempt began, Aplazo may have said that it places the order.
      const other = await this.purchases.find(orderId);
      if (other && other !== purchase && isBeingPlaced(other) && !isPaid()) throw new PaymentStop();
      if (!way.checkout) {
        purchase.sent = Date.now();
        slow = setTimeout(() => this.loader.setContent(waitingText(purchase)), SLOW_MS);
      }
      await note(isPaid() ? 'paid' : way.checkout ? 'paying' : 'placing');
      placing = true;
      if (way.checkout) await way.checkout(attempt, order);
      else {
        const { email1 } = lineOf(order.paymentInstruction, attempt.paymentMethod) ?? {};
        await firstValueFrom(this.api.checkout(order.orderId, email1, storeId).pipe(failIfEmpty()));
      }
      return order;
    } catch (failure) {
      const stop = failure instanceof PaymentStop ? failure : null;
      const { status = 0 } = (failure ?? {}) as { status?: number };
      const isAnswered = !!stop || (status > 0 && status <= 500);
      const found = stop && !stop.cause && !placing ? null : await this.lookAgain(attempt, placing && !isAnswered);
      if (found && isPlaced(found)) {
        this.log.warn('OrderPlacement', 'the order was placed although a request failed', orderId);
        return found;
      }
      // With Aplazo, its link says when the order is being placed.
      if (isAnswered && !way.checkout) delete purchase.sent;
      // If an order can't be read after it was sent, or may still be on its way, nobody knows how the purchase ended.
      const isKnown = placing ? isRefusal(failure) || (found && !isBeingPlaced(purchase)) : !stop?.options.unclear;
      if (purchase.state !== 'open') await note(isKnown && !isPaid() ? 'open' : purchase.state);
      // Perhaps that is why it wasn't placed.
      if (found && placing) stopIfChanged(attempt.cartItem, found);
      throw failure;
    } finally {
      clearTimeout(slow);
    }
  }

  /** A new purchase, or the earlier one if the customer has already paid for this order. */
  private async begin({ cartItem, paymentMethod, clubkzPuntos, cents, storeId }: PaymentAttempt): Promise<Purchase> {
    const { orderId } = cartItem;
    const earlier = await this.purchases.find(orderId);
    if (earlier && (earlier.state === 'paid' || isBeingPlaced(earlier))) {
      const isSame = earlier.paymentMethod === paymentMethod && earlier.cents === cents;
      if (isSame && !isBeingPlaced(earlier)) return earlier;
      throw new PaymentStop(); // `UnfinishedPurchases` tells what can be done
    }
    const { logged: member, person } = this.globalVars;
    const buyer = { member, userId: person?.userId ?? '', storeId: String(storeId) };
    const content = contentOf(cartItem);
    return { ...buyer, orderId, paymentMethod, clubkzPuntos, cents, content, state: 'open' };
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

  /** The order after something has failed, or null if it can't be read. */
  private lookAgain({ cartItem, storeId }: PaymentAttempt, mayBePlaced: boolean): Promise<Order | null> {
    const { orderId } = cartItem;
    const look = mayBePlaced ? this.orders.readUntilPlaced(orderId, storeId) : this.orders.read(orderId, storeId);
    return look.catch(() => null);
  }

  /** Writes the order's payment lines: one for the method and, if points are used, one for them. */
  private async writeLines({
    cartItem,
    paymentMethod,
    clubkzPuntos,
    cents,
    storeId,
  }: PaymentAttempt): Promise<PaymentInstruction> {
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
    return line;
  }
}
