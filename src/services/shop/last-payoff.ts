import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { CardStatement } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { formatNumber, toCents } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

interface Payoff {
  userId: string;
  /** In pesos. */
  amount: number;
  /** What the customer owed before this payment. */
  owed: CardStatement['SaldoActual'];
}

/** What the customer is told about the last payment. */
export interface PayoffNote {
  text: string;
  /** The payment can be seen in the statement. */
  arrived: boolean;
}

const RECORD = 'store-card-payoff';

/**
 * Remembers the last payment to the store card until it is certain how it ended: the app may be closed while it runs,
 * or the response may be lost. The record is stored on the phone, so it never holds any data of the bank card.
 */
@Injectable({ providedIn: 'root' })
export class LastPayoff {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storage = inject(KeyValueStorage);

  /** Call this before the payment is sent. */
  async keep(payoff: Payoff): Promise<void> {
    await this.storage.set(RECORD, payoff).catch(() => undefined);
  }
  async forget(): Promise<void> {
    await this.storage.remove(RECORD).catch(() => undefined);
  }

  /**
   * Returns what to tell the customer, or null when there is nothing to tell. A payment that can be seen in the
   * statement is forgotten, so this is told only once.
   */
  async check(statement?: CardStatement | null): Promise<PayoffNote | null> {
    const payoff = await this.find();
    if (!payoff) return null;
    const { amount, owed } = payoff;
    const arrived = toCents(owed) - toCents(statement?.SaldoActual) === toCents(amount);
    if (!arrived) return { text: unconfirmed(amount), arrived };
    await this.forget();
    return { text: `Tu pago de ${formatNumber(amount)} ya está en tu tarjeta.`, arrived };
  }

  /** Tells the customer that the payment has arrived, for example after the app was closed while it was running. */
  async tellArrival(): Promise<void> {
    if (!(await this.find())) return;
    const statement = await firstValueFrom(this.api.estadoDeCuentaRazoz(this.globalVars.person?.fax2 ?? ''));
    const note = await this.check(statement);
    if (note?.arrived) await this.alerts.accept('', note.text);
  }

  /** Returns the payment only to the customer who made it. */
  private async find(): Promise<Payoff | null> {
    const payoff = await this.storage.get<Payoff>(RECORD).catch(() => null);
    return payoff && payoff.userId === this.globalVars.person?.userId ? payoff : null;
  }
}

/** The text for a payment of which nobody knows whether it was made. */
export const unconfirmed = (amount: number) =>
  `Todavía no podemos confirmar tu pago de ${formatNumber(amount)}. Si tu banco ya lo cobró, no pagues de nuevo.`;
