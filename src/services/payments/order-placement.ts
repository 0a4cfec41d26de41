import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber } from '@services/foundation/values';
import { centsToPay } from '@services/shop/order-sums';
import { firstValueFrom } from 'rxjs';
import { PaidOrders } from './paid-orders';
import type { ConfirmacionNavParams, ResumenNavParams } from './records';
import { PlacedOrders } from './placed-orders';
import { type PaymentAttempt, PaymentStop, stopIfTotalChanged, type WayToPay } from './way-to-pay';
import { WaysToPay } from './ways';

const lineOf = (lines: PaymentInstruction[] | undefined, method: string) =>
  lines?.find(({ payMethodId }) => payMethodId === method);

const PAID_OTHERWISE =
  'Este pedido ya está pagado con otro método. Elige ese método para terminar la compra: no se te cobrará otra vez.';

/** An amount as the servers take it: "1149.3". */
const amountOf = (cents: number) => String(cents / 100);

/**
 * Pays an order and places it, once. Whatever fails on the way, the order itself is asked before anybody is told that
 * the purchase failed: an answer may have been lost, not the order.
 */
@Injectable({ providedIn: 'root' })
export class OrderPlacement {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly paidOrders = inject(PaidOrders);
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);

  /** Answers what the confirmation shows; fails with a `PaymentStop`, or with the servers' failure. */
  async place(checkout: ResumenNavParams, button?: HTMLElement): Promise<ConfirmacionNavParams> {
    const { paymentMethod, clubkzPuntos } = checkout;
    const attempt = { ...checkout, button, cents: centsToPay(checkout.cartItem, clubkzPuntos.cents) };
    // While a gateway takes the money no message may take the page away.
    this.globalVars.returnToRoot = false;
    try {
      const way = this.ways.gatewayOf(paymentMethod);
      if (!way) throw new PaymentStop(this.globalVars.errorGenerico, { backToPayment: true });
      const order = await this.run(attempt, way);
      const confirmed = (await way.placed?.(attempt, order).catch(() => order)) ?? order;
      void this.paidOrders.remove(order.orderId);
      // Tells the fraud check. Nobody waits for it, and its failure is nobody's concern.
      this.api.consoleAppNotification(order.orderId).subscribe({ error: () => undefined });
      return { cartItem: confirmed };
    } finally {
      this.globalVars.returnToRoot = true;
    }
  }

  /** From the open order to the placed one. */
  private async run(attempt: PaymentAttempt, way: WayToPay): Promise<Order> {
    const { orderId } = attempt.cartItem;
    const method = attempt.paymentMethod;
    const isPaid = await this.isPaid(attempt);
    let placing = false;
    try {
      await way.authorize?.(attempt);
      const line = await this.writeLines(attempt);
      const data = isPaid ? [] : ((await way.pay?.(attempt, line)) ?? []);
      const placed = await this.orders.find(orderId);
      if (placed) return placed;

      const complete = { ...line, protocolData: [...(line.protocolData ?? []), ...data] };
      const order = await firstValueFrom(this.api.updatePaymentInstruction(orderId, [complete]));
      if (!way.paysAtOnce) stopIfTotalChanged(attempt, order, this.translate);
      placing = true;
      if (way.checkout) await way.checkout(attempt, order);
      else {
        const { email1 } = lineOf(order.paymentInstruction, method) ?? {};
        // An empty answer is none: something on the way has given it, and perhaps the order never arrived.
        if (!(await firstValueFrom(this.api.checkout(order.orderId, email1)))) throw new Error('No answer');
      }
      return order;
    } catch (failure) {
      if (failure instanceof PaymentStop && !failure.cause) throw failure;
      const placed = await (placing
        ? this.orders.findAfterAll(orderId, failure)
        : this.orders.find(orderId).catch(() => null));
      if (!placed) throw failure;
      this.log.warn('OrderPlacement', 'the order was placed although a call failed', placed.orderId);
      return placed;
    }
  }

  /** Whether an earlier try has taken the money. Nobody pays twice, nor a second time because the order has changed. */
  private async isPaid({ cartItem: { orderId }, paymentMethod, cents }: PaymentAttempt): Promise<boolean> {
    const paid = await this.paidOrders.find(orderId);
    if (!paid) return false;
    if (paid.method !== paymentMethod) throw new PaymentStop(PAID_OTHERWISE, { backToPayment: true });
    if (paid.cents === cents) return true;
    const [before, now] = [paid.cents, cents].map((each) => formatNumber(each / 100));
    const phone = this.translate.instant('telefono-800');
    const text = `Ya pagaste ${before} por este pedido, que ahora suma ${now}. Para no pagar dos veces, deja tu carrito como estaba o llámanos al ${phone}.`;
    throw new PaymentStop(text, { backToPayment: true });
  }

  /** Says how the order is paid: with the method, and with points for a part of it. */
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
