import { Injectable, signal } from '@angular/core';
import { wait } from './values';

/** How often, in milliseconds, those who wait look again, and how long a purchase waits at most. */
const PAUSE = 100;
const LONGEST = 10_000;

/**
 * Closed while a payment is in progress. During that time, the app stays on its page, and only the purchase itself may
 * change the order: whoever else changes an open order passes this gate, and waits here until the payment has ended.
 */
@Injectable({ providedIn: 'root' })
export class OrderGate {
  /** The payment in progress. */
  private readonly payment = signal<object | null>(null);
  /** The number of changes that are being made right now. */
  private inside = 0;

  get isOpen(): boolean {
    return !this.payment();
  }

  /** Closes the gate for a payment, which opens it again when it ends. */
  close(payment: object): void {
    this.payment.set(payment);
  }
  /** Opens the gate, unless another payment has closed it in the meantime. */
  open(payment: object): void {
    if (this.payment() === payment) this.payment.set(null);
  }

  /** Makes a change as soon as no payment is in progress. */
  async pass<T>(change: () => Promise<T>): Promise<T> {
    while (!this.isOpen) await wait(PAUSE);
    this.inside++;
    try {
      return await change();
    } finally {
      this.inside--;
    }
  }

  /** For a purchase, which has closed the gate: lets the changes end that had begun before. */
  async emptied(): Promise<void> {
    for (let waited = 0; this.inside && waited < LONGEST; waited += PAUSE) await wait(PAUSE);
  }
}
