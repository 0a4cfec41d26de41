import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { CardStatement } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { formatNumber, toCents } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

interface Payoff {
  /** In pesos. */
  amount: number;
  /** The time when it was sent. */
  sent: number;
  /** The customer has the receipt, but the statement may not show the payment yet. */
  paid?: boolean;
}

interface Pending {
  payoffs: Payoff[];
  /** What the customer owes while none of these payments has arrived, in cents. */
  owed: number;
}

/** What the customer is told about the payments. Empty texts if there are none. */
export interface PayoffNotes {
  /** About those that can be seen in the statement by now. */
  arrived: string;
  pending: string;
}

const RECORD = 'store-card-payoffs-';

/** Two weeks. By then, customers can see at their bank whether a payment was charged. */
const LONGEST = 14 * 24 * 60 * 60 * 1000;

/**
 * Remembers each payment to the store card until it is certain how it ended, and the statement shows it: the app may be closed while it runs, or
 * the response may be lost. The records are stored on the phone, so they never hold any data of the bank card.
 */
@Injectable({ providedIn: 'root' })
export class PendingPayoffs {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storage = inject(KeyValueStorage);

  /** Call this before a payment is sent. `owed` is the balance of the latest statement. Both are in pesos. */
  async begin(userId: string, amount: number, owed: CardStatement['SaldoActual']): Promise<void> {
    const { payoffs } = await this.read(userId);
    payoffs.push({ amount, sent: Date.now() });
    await this.write(userId, { payoffs, owed: toCents(owed) });
  }

  /** Call this when the customer knows how the payment ended. */
  async end(userId: string, amount: number, paid: boolean): Promise<void> {
    const { payoffs, owed } = await this.read(userId);
    const ended = payoffs.findLast((payoff) => payoff.amount === amount && !payoff.paid);
    if (!ended) return;
    const others = payoffs.filter((payoff) => payoff !== ended);
    await this.write(userId, { payoffs: paid ? [{ ...ended, paid }, ...others] : others, owed });
  }

  /** Returns what to tell the customer. Payments that have arrived are forgotten, so this is told only once. */
  async check(statement?: CardStatement | null): Promise<PayoffNotes> {
    const userId = this.globalVars.person?.userId ?? '';
    const { payoffs, owed } = await this.read(userId);
    const balance = toCents(statement?.SaldoActual);
    // If the customer has bought something since then, the sums don't match. Still, what we know to be paid is in a
    // balance that has fallen.
    const arrived = addingUpTo(owed - balance, payoffs) ?? (balance < owed ? payoffs.filter(({ paid }) => paid) : []);
    const others = payoffs.filter((payoff) => !arrived.includes(payoff));
    if (arrived.length) await this.write(userId, { payoffs: others, owed: balance });
    const [news, pending] = [arrived, others].map((list) => list.filter(({ paid }) => !paid));
    return {
      arrived: news.length ? `Ya está en tu tarjeta ${named(news)}.` : '',
      pending: pending.length ? unconfirmed(...pending) : '',
    };
  }

  /** Tells the customer which payments have arrived, for example after the app was closed while one was running. */
  async tellArrivals(): Promise<void> {
    const { userId = '', fax2 = '' } = this.globalVars.person ?? {};
    if (!(await this.read(userId)).payoffs.some(({ paid }) => !paid)) return;
    const { arrived } = await this.check(await firstValueFrom(this.api.estadoDeCuentaRazoz(fax2)));
    if (arrived) await this.alerts.accept('', arrived);
  }

  private async read(userId: string): Promise<Pending> {
    const pending = await this.storage.get<Pending>(RECORD + userId).catch(() => null);
    const payoffs = pending?.payoffs.filter(({ sent }) => Date.now() - sent < LONGEST) ?? [];
    return { payoffs, owed: pending?.owed ?? 0 };
  }
  private async write(userId: string, pending: Pending): Promise<void> {
    await this.storage.set(RECORD + userId, pending);
  }
}

const named = (payoffs: Pick<Payoff, 'amount'>[]) =>
  `tu pago de ${payoffs.map(({ amount }) => formatNumber(amount)).join(' y el de ')}`;

/** The text for payments of which nobody knows whether they were made. */
export const unconfirmed = (...payoffs: Pick<Payoff, 'amount'>[]) =>
  `Todavía no podemos confirmar ${named(payoffs)}. Si tu banco ya te cobró, no pagues de nuevo.`;

/** Returns those payments that add up to the sum, or null if none do. Prefers the first ones. */
function addingUpTo(cents: number, [first, ...others]: Payoff[]): Payoff[] | null {
  if (!first) return cents === 0 ? [] : null;
  const rest = addingUpTo(cents - toCents(first.amount), others);
  return rest ? [first, ...rest] : addingUpTo(cents, others);
}
