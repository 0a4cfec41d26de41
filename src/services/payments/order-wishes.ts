import { Injectable, signal } from '@angular/core';

/** What a customer wants for one order. */
class Wishes {
  /** A promotion code that was typed in the cart, but not applied yet. */
  readonly code = signal('');
  /** The last code that the servers didn't take, with the total that it was for. The customer has read why. */
  refused = '';
  /** The name of the address that it goes to. */
  readonly address = signal('');
  /** How many points, as they were typed. */
  readonly points = signal('');
  /** The token of a saved card. */
  readonly savedCard = signal('');
  /** The `value` of an instalment plan, by payment method. */
  readonly plans = signal<Readonly<Record<string, string | undefined>>>({});
}

/**
 * What customers have chosen in the cart and at the till. It stays while they buy the order, although these pages are new
 * ones each time that they come back. An emptied cart can become the next order under the same id, so it ends then.
 */
@Injectable({ providedIn: 'root' })
export class OrderWishes {
  private readonly byOrder = new Map<string, Wishes>();

  for(orderId: string): Wishes {
    const wishes = this.byOrder.get(orderId) ?? new Wishes();
    this.byOrder.set(orderId, wishes);
    return wishes;
  }

  forget(orderId: string): void {
    this.byOrder.delete(orderId);
  }
}
