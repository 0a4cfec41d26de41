import { inject, Injectable } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { wait } from '@services/foundation/values';

/** How often, in milliseconds, those who wait look again, and how long a purchase waits at most. */
const PAUSE = 100;
const LONGEST = 10_000;

/**
 * While a customer pays for an order, only the purchase itself may change it. Whoever else changes an open order passes
 * this gate, and waits here until the payment has ended.
 */
@Injectable({ providedIn: 'root' })
export class OrderGate {
  private readonly globalVars = inject(GlobalVarsProvider);
  /** The number of changes that are being made right now. */
  private inside = 0;

  get isOpen(): boolean {
    return this.globalVars.returnToRoot;
  }

  /** Resolves when no payment is in progress. */
  async opened(): Promise<void> {
    while (!this.isOpen) await wait(PAUSE);
  }

  /** Makes a change as soon as no payment is in progress. */
  async pass<T>(change: () => Promise<T>): Promise<T> {
    await this.opened();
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
