import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import type { TranslateProvider } from '@services/foundation/translate';
import { formatNumber, toCents } from '@services/foundation/values';
import type { Purchase } from './purchases';
import type { ResumenNavParams } from './records';

/** One try to pay an order. A gateway that had the order read anew puts it here. */
export interface PaymentAttempt extends ResumenNavParams {
  /** What is left to pay with this method, in cents: the total less the points. */
  readonly cents: number;
  /** The place on the summary for a button of the method's own. */
  readonly button?: HTMLElement;
  /** The payment's id on the gateway's servers, for `report`. The way to pay sets it. */
  reference?: string;
}

/**
 * A way to pay: one class a gateway, beside this file. The steps are run in this order by `OrderPlacement`, and each
 * way has only those that it needs. To stop with or without a word, a step throws a `PaymentStop`; any other failure
 * is the servers'.
 */
export interface WayToPay {
  /** The method draws the button by which the customer pays: the attempt begins as soon as the summary stands. */
  readonly ownButton?: boolean;
  /** `pay` takes the money. With the other methods it is taken when the order is placed. */
  readonly paysAtOnce?: boolean;
  /** The payment page opens and offers this method: what should be at hand by the time it is chosen. */
  prepare?(): void;
  /** Before the order's payment lines are written: what has to be allowed first. */
  authorize?(attempt: PaymentAttempt): Promise<void>;
  /** Takes the money, or makes sure of it, and answers what the server must know of it. */
  pay?(attempt: PaymentAttempt, line: PaymentInstruction): Promise<ProtocolData[]>;
  /** Places the order where the app doesn't do that itself. */
  checkout?(attempt: PaymentAttempt, order: Order): Promise<void>;
  /** Tells the gateway's servers that the order was placed. Repeated later if it fails. */
  report?(purchase: Purchase): Promise<unknown>;
}

/** The attempt ends without a placed order, for a reason that isn't a failure of the servers. */
export class PaymentStop extends Error {
  constructor(
    /** What the person reads; nothing where they gave up themselves. */
    readonly text = '',
    readonly options: {
      title?: string;
      /** Another method, or other card data, is needed: back to the payment page. */
      backToPayment?: boolean;
      /** The open order as it is now, where the gateway had its payment lines made anew. */
      order?: Order;
      /** The servers' failure behind it. The order is asked first then: it may be placed already. */
      cause?: unknown;
    } = {},
  ) {
    super(text || 'given up', { cause: options.cause });
  }
}

/**
 * If the total has changed, the customer goes back to the payment page: what they chose there may not be allowed for the
 * new total.
 */
export function stopIfTotalChanged(attempt: PaymentAttempt, order: Order, dictionary: TranslateProvider): void {
  const change = toCents(order.grandTotal) - toCents(attempt.cartItem.grandTotal);
  if (!change) return;
  const total = formatNumber((attempt.cents + change) / 100);
  const title = `${dictionary.instant('total-a-pagar')}: ${total}`;
  throw new PaymentStop('Tu pedido cambió. Revisa cómo quieres pagarlo.', { title, backToPayment: true });
}
