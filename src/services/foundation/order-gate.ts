import { Injectable, signal } from '@angular/core';
import { wait } from './values';

/** How often, in milliseconds, those who wait look again, and how long they wait at most for a change to end. */
const PAUSE = 100;
const LONGEST = 10_000;

/**
 * Closed while a payment is in progress. During that time, the app stays on its page, and only the purchase itself may
 * change the order. Whoever else changes an open order passes this gate: one after the other, and not before the payment
 * has ended.
 */
@Injectable({ providedIn: 'root' })
export class OrderGate {
  /** The payment in progress. */
  private readonly payment = signal<object | null>(null);
  /** The number of changes that are being made right now. More than one only if one takes too long. */
  private inside = 0;
  /** Resolves when the next change may begin. */
  private last: Promise<void> = Promise.resolve();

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

  /** Makes a change when the earlier ones have ended and no payment is in progress. Don't pass again within a change. */
  async pass<T>(change: () => Promise<T>): Promise<T> {
    const before = this.last;
    let end!: () => void;
    this.last = new Promise((resolve) => (end = resolve));
    await before;
    while (!this.isOpen) await wait(PAUSE);
    this.inside++;
    void wait(LONGEST).then(end);
    try {
      return await change();
    } finally {
      this.inside--;
      end();
    }
  }

  /** For a purchase, which has closed the gate: lets the changes end that had begun before. */
  async emptied(): Promise<void> {
    for (let waited = 0; this.inside && waited < LONGEST; waited += PAUSE) await wait(PAUSE);
  }
}
