import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import type { StoreId } from '@services/api/records/store';
import { formatNumber, toCents } from '@services/foundation/values';
import { hasAddress } from './payment-rules';
import { addressOf, contentOf } from './purchase-ending';
import type { Purchase } from './purchases';
import type { ResumenNavParams } from './records';

/** One attempt to pay for an order. A way to pay that reloads the order updates it here. */
export interface PaymentAttempt extends ResumenNavParams {
  /** What is left to pay with this method, in cents: the total less the points. */
  readonly cents: number;
  /** The store of the order. */
  readonly storeId: StoreId;
  /** The place on the summary for a button of the method's own. */
  readonly button?: HTMLElement;
  /** The payment's id on the gateway's servers, for `report`. The way to pay sets it. */
  reference?: string;
}

/**
 * A way to pay. Each gateway has a class in this folder. `OrderPlacement` runs the steps in this order, and each way
 * has only those that it needs. To stop, with or without a message, a step throws a `PaymentStop`. Any other failure
 * is one of a request.
 */
export interface WayToPay {
  /** The method draws its own button, so the attempt begins as soon as the summary is open. */
  readonly ownButton?: boolean;
  /**
   * `pay` takes the money. With the other methods it is taken when the order is placed. If nobody knows whether it was
   * taken, `pay` throws a `PaymentStop` that is `unclear`.
   */
  readonly paysAtOnce?: boolean;
  /** Called when the payment page offers this method, to load what it will need. */
  prepare?(): void;
  /** Asks for an approval that is needed before the order's payment lines are written. */
  authorize?(attempt: PaymentAttempt): Promise<void>;
  /** Takes the money or prepares for it. Returns the data that the server needs for it. */
  pay?(attempt: PaymentAttempt, line: PaymentInstruction): Promise<ProtocolData[]>;
  /** Places the order, if the app doesn't do it in the usual way. Returns it as it was placed. */
  checkout?(attempt: PaymentAttempt, order: Order): Promise<Order>;
  /** Tells the gateway's servers that the order was placed. Repeated later if it fails. */
  report?(purchase: Purchase): Promise<unknown>;
}

/** Ends the attempt without a placed order, for a reason other than a failed request. */
export class PaymentStop extends Error {
  constructor(
    /** The message for the customer. Empty if they cancelled it themselves. */
    readonly text = '',
    readonly options: {
      title?: string;
      /** Return to the payment page, because another method or card is needed. */
      backToPayment?: boolean;
      /** Nobody knows whether the gateway has taken the money. */
      unclear?: boolean;
      /** The order, if its payment lines were replaced during the attempt. */
      order?: Order;
      /** The failed request behind it. The order may have been placed all the same, so that is checked first. */
      cause?: unknown;
    } = {},
  ) {
    super(text || 'given up', { cause: options.cause });
  }
}

/** Whether the order goes to an address that it did not go to before. What has just been added has no address yet. */
const hasNewAddress = (before: Order, now: Order) =>
  now.orderItem?.some(({ addressId }) => addressId && !before.orderItem?.some((line) => line.addressId === addressId));

/**
 * If another device has changed the order since the customer saw it, they go back to the payment page: there they see the
 * order as it is now, and what they chose may not be allowed for it.
 */
export function stopIfChanged(seen: Order, now: Order): void {
  const isSame = toCents(seen.grandTotal) === toCents(now.grandTotal) && contentOf(seen) === contentOf(now);
  const goesElsewhere = hasNewAddress(seen, now);
  if (isSame && hasAddress(now) && !goesElsewhere) return;
  const address = goesElsewhere && addressOf(now) ? ` Ahora se envía a tu dirección ${addressOf(now)}.` : '';
  const text = `Tu pedido cambió y suma ${formatNumber(now.grandTotal)}.${address} Revisa cómo quieres pagarlo.`;
  throw new PaymentStop(text, { backToPayment: true });
}
