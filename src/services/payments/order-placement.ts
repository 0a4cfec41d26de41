import { inject, Injectable } from '@angular/core';
import { isRefusal } from '@services/api/errors';
import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { centsToPay } from '@services/shop/order-sums';
import { firstValueFrom } from 'rxjs';
import { bindMethod } from './bind-method';
import { PlacedOrders } from './placed-orders';
import { contentOf, isPlaced } from './purchase-ending';
import { type Purchase, Purchases } from './purchases';
import type { ResumenNavParams } from './records';
import { type PaymentAttempt, PaymentStop, stopIfChanged, type WayToPay } from './way-to-pay';
import { WaysToPay } from './ways';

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
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly purchases = inject(Purchases);
  private readonly ways = inject(WaysToPay);

  /** Returns the placed order. Fails with a `PaymentStop`, or with the failure of a request. */
  async place(checkout: ResumenNavParams, button?: HTMLElement): Promise<Order> {
    // While a gateway takes the money, a push message must not replace the page.
    this.globalVars.returnToRoot = false;
    try {
      const way = this.ways.gatewayOf(checkout.paymentMethod);
      if (!way) throw new PaymentStop(this.globalVars.errorGenerico, { backToPayment: true });
      const cents = centsToPay(checkout.cartItem, checkout.clubkzPuntos.cents);
      return await this.run({ ...checkout, button, cents }, way);
    } finally {
      this.globalVars.returnToRoot = true;
    }
  }

  /** From the open order to the placed one. */
  private async run(attempt: PaymentAttempt, way: WayToPay): Promise<Order> {
    const { orderId } = attempt.cartItem;
    const purchase = await this.begin(attempt);
    const note = (state: Purchase['state']) => this.purchases.keep(purchase, state);
    const isPaid = () => purchase.state === 'paid';
    let placing = false;
    try {
      const before = await this.readBound(attempt);
      if (isPlaced(before)) return before;
      stopIfChanged(attempt.cartItem, before);

      await way.authorize?.(attempt);
      const line = await this.writeLines(attempt);
      purchase.lineId = line.piId;
      const data: ProtocolData[] = [];
      if (isPaid()) await note('paid');
      else {
        if (way.paysAtOnce) await note('paying');
        data.push(...((await way.pay?.(attempt, line)) ?? []));
        purchase.reference = attempt.reference;
        if (way.paysAtOnce) await note('paid');
      }
      const now = await this.orders.read(orderId);
      if (isPlaced(now)) return now;

      const complete = { ...line, protocolData: [...(line.protocolData ?? []), ...data] };
      const order = await firstValueFrom(this.api.updatePaymentInstruction(orderId, [complete]));
      stopIfChanged(attempt.cartItem, order);
      if (!isPaid()) await note('placing');
      placing = true;
      if (way.checkout) await way.checkout(attempt, order);
      else {
        const { email1 } = lineOf(order.paymentInstruction, attempt.paymentMethod) ?? {};
        // An empty response doesn't come from the shop's servers, so perhaps the order never reached them.
        if (!(await firstValueFrom(this.api.checkout(order.orderId, email1)))) throw new Error('Empty response');
      }
      return order;
    } catch (failure) {
      const gaveUp = failure instanceof PaymentStop && !failure.cause && !placing;
      const found = gaveUp ? null : await this.lookAgain(orderId, placing, failure);
      if (found && isPlaced(found)) {
        this.log.warn('OrderPlacement', 'the order was placed although a request failed', orderId);
        return found;
      }
      // If an order can't be read after it was sent, nobody knows how the purchase ended.
      const known = found || !placing || isRefusal(failure);
      if (known && !isPaid() && purchase.state !== 'open') await note('open');
      // Perhaps that is why it wasn't placed.
      if (found && placing) stopIfChanged(attempt.cartItem, found);
      throw failure;
    }
  }

  /** A new purchase, or the earlier one if the customer has already paid for this order. */
  private async begin({ cartItem, paymentMethod, clubkzPuntos, cents }: PaymentAttempt): Promise<Purchase> {
    const { orderId } = cartItem;
    const earlier = await this.purchases.find(orderId);
    if (earlier?.state === 'paid') {
      if (earlier.paymentMethod === paymentMethod && earlier.cents === cents) return earlier;
      throw new PaymentStop(); // `UnfinishedPurchases` tells what can be done
    }
    const { logged: member, person, storeId } = this.globalVars;
    const buyer = { member, userId: person?.userId ?? '', storeId: String(storeId) };
    const content = contentOf(cartItem);
    return { ...buyer, orderId, paymentMethod, clubkzPuntos, cents, content, state: 'open' };
  }

  /**
   * The order as it is now, with the prices for this method. When another device opens its cart, that removes the
   * method from the order.
   */
  private async readBound({ cartItem: { orderId }, paymentMethod }: PaymentAttempt): Promise<Order> {
    const order = await this.orders.read(orderId);
    const isReady = isPlaced(order) || !order.orderItem?.length || lineOf(order.paymentInstruction, paymentMethod);
    return isReady ? order : firstValueFrom(bindMethod(this.api, orderId, paymentMethod));
  }

  /** The order after something has failed, or null if it can't be read. */
  private lookAgain(orderId: string, placing: boolean, failure: unknown): Promise<Order | null> {
    const { status } = (failure ?? {}) as { status?: number };
    const answered = failure instanceof PaymentStop || (status && status <= 500);
    const look = placing && !answered ? this.orders.readUntilPlaced(orderId) : this.orders.read(orderId);
    return look.catch(() => null);
  }

  /** Writes the order's payment lines: one for the method and, if points are used, one for them. */
  private async writeLines({
    cartItem,
    paymentMethod,
    clubkzPuntos,
    cents,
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
    const stored = await firstValueFrom(this.api.addPaymentInstruction(cartItem.orderId, lines, true, false));
    const line = lineOf(stored, paymentMethod);
    if (!line) throw new Error('The payment line was not stored');
    return line;
  }
}
