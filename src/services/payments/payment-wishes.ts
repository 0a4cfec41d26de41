import { Injectable, signal } from '@angular/core';

/** How a customer wants to pay for one order. */
class Wishes {
  /** How many points, as they were typed. */
  readonly points = signal('');
  /** The token of a saved card. */
  readonly savedCard = signal('');
  /** The `value` of an instalment plan, by payment method. */
  readonly plans = signal<Readonly<Record<string, string | undefined>>>({});
}

/**
 * What customers have chosen on the payment page. It stays while they buy the order, although the page is a new one each
 * time that they come back from the address or from the cart.
 */
@Injectable({ providedIn: 'root' })
export class PaymentWishes {
  private readonly byOrder = new Map<string, Wishes>();

  for(orderId: string): Wishes {
    const wishes = this.byOrder.get(orderId) ?? new Wishes();
    this.byOrder.set(orderId, wishes);
    return wishes;
  }
}
