import { computed, inject, Injectable, signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { OnlineStoreSettings } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { StoredPerson } from '@services/foundation/stored-person';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber, toCents } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import { ClubCards, isLinked } from './club-cards';
import { centsToPay } from './order-sums';

/** Points that the customer wants to pay with. */
export interface PointsSelection {
  count: number;
  /** What they save, in money. */
  cents: number;
  /** Tells the customer why these points can't be used. Empty if they can. */
  problem: string;
}

/**
 * The payment methods that can't be combined with points, by the type of the card that has the points. They apply in a
 * store that has the setting, whatever its value.
 */
const WITHOUT_POINTS = {
  '1': { setting: 'not_allowed_for_redeem_card1', methods: ['Aplazo'] },
  '2': { setting: 'not_allowed_for_redeem_card2', methods: ['Aplazo', 'PayPalExpress', 'CoppelPay'] },
};

/** The fields of the customer's record for the cards that can pay, by type. */
const CARDS = { '1': 'clubkzBalance', '2': 'clubkzPuntosBalance' } as const;

/** The club's two points programmes: what a purchase earns, and what points can pay. */
@Injectable({ providedIn: 'root' })
export class PointsProgrammes {
  private readonly api = inject(ApiResourcesProvider);
  private readonly cards = inject(ClubCards);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storedPerson = inject(StoredPerson);
  private readonly translate = inject(TranslateProvider);

  /** Whether the customer pays on the earlier payment page. */
  readonly onEarlierPage = signal(false);
  /** That page has a switch of its own, which turns the rewards on for everybody with a card, whatever the club says. */
  private readonly earlierSwitch = computed(
    () => this.onEarlierPage() && this.translate.isActive('activo-checkout-clubkz-card'),
  );

  /** Which programmes are on in this version of the app. While their cards can't be linked, nobody has a balance. */
  private readonly switches = computed(() => {
    const isOn = (...features: string[]) => features.some((feature) => this.translate.isActive(feature));
    const linking = 'activo-registro-clubkz-card-v2';
    return {
      rewards:
        isOn(linking, 'activo-registro-clubkz-card') &&
        (isOn('activo-checkout-clubkz-card-v2') || this.earlierSwitch()),
      puntosKzVale: isOn(linking, 'activo-registro-clubkz-puntos') && isOn('activo-checkout-clubkz-puntos'),
    };
  });
  /** Whether each programme is on for this customer too. */
  private readonly rewards = computed(
    () => this.switches().rewards && (this.globalVars.enabledPuntos.rewards || this.earlierSwitch()),
  );
  private readonly puntosKzVale = computed(
    () => this.switches().puntosKzVale && this.globalVars.enabledPuntos.puntosKzVale,
  );
  /** The value of one point in pesos. */
  private readonly worth = computed(() => this.translate.number('equivalencia-puntos-dinero-clubkz-puntos'));
  readonly worthText = computed(() => {
    const worth = this.worth();
    return worth ? `${formatNumber(100, '0')} puntos valen ${formatNumber(100 * worth)}.` : '';
  });

  /** Whether the customer has a card of a programme that is on. */
  readonly member = computed(() => {
    const { person } = this.globalVars;
    return (
      (this.rewards() && isLinked(person?.clubkzBalance)) ||
      (this.puntosKzVale() && isLinked(person?.clubkzPuntosBalance))
    );
  });

  /** The last digits of the rewards card that earns points with each purchase. Null if the customer has none. */
  readonly earning = computed(() => {
    const card = this.globalVars.person?.clubkzBalance;
    return (this.rewards() && isLinked(card) && card?.blueServiceResponse?.CardID?.slice(-4)) || null;
  });

  /** The customer has such a card, but the club hasn't told us yet whether it earns points today. */
  readonly mayEarn = computed(
    () => this.reading() === 'loading' && this.switches().rewards && isLinked(this.globalVars.person?.clubkzBalance),
  );

  /** The card whose points can pay for part of an order, and how many it has. Null if there is none. */
  readonly paying = computed<{ type: '1' | '2'; points: number } | null>(() => {
    const { person } = this.globalVars;
    const type = person?.clubkzBalanceCheckoutCardType;
    if (!type || this.worth() === null || !this.isOn(type)) return null;
    const card = person[CARDS[type]];
    const points = Number(card?.blueServiceResponse?.BalancePoints ?? 0);
    return isLinked(card) && card?.blueServiceResponse && !Number.isNaN(points) ? { type, points } : null;
  });

  private readonly reading = signal<'loading' | 'shown' | 'failed'>('shown');
  /** "loading" or "failed" while the customer may have points that the club hasn't told us about. */
  readonly state = computed(() => {
    const { logged, person } = this.globalVars;
    const isOn = Object.values(this.switches()).includes(true);
    const balances = [person?.clubkzBalance, person?.clubkzPuntosBalance];
    const withoutCards = balances.every((balance) => String(balance?.backendResponse?.escenario) === '0');
    return logged && isOn && !withoutCards && !this.paying() ? this.reading() : 'shown';
  });

  /** What this many points save on the order, or why they can't be used. */
  select(count: number, order: Order, settings: OnlineStoreSettings | null): PointsSelection {
    const card = this.paying();
    if (!card || !(count > 0)) return { count: 0, cents: 0, problem: '' };
    const cents = toCents(count * this.worth()!);
    const least = toCents(settings?.MinPermitAmount_Default) || 0;
    if (count > card.points) {
      return { count, cents: 0, problem: this.translate.instant('no-tienes-suficientes-kz-puntos') };
    }
    if (centsToPay(order, cents) < least) {
      const text = this.translate.instant('el-total-de-puntos-debe-ser-menor-a-la-compra');
      const problem = this.translate.fill(text, { MinPermitAmount: formatNumber(least / 100) });
      return { count, cents: 0, problem };
    }
    return { count, cents, problem: '' };
  }

  /** Like `select`, for as many points as the whole order costs. */
  selectAll(order: Order, settings: OnlineStoreSettings | null): PointsSelection {
    return this.select(centsToPay(order) / 100 / this.worth()!, order, settings);
  }

  /** Tells the customer what the points save. */
  describe({ count, cents }: PointsSelection, order: Order): string {
    return this.translate.fill(this.translate.instant('canjeaste-x-puntos-pagas-x-cantidad'), {
      puntos: formatNumber(count, '0,0.00'),
      grandTotal: formatNumber(centsToPay(order, cents) / 100),
    });
  }

  /** The names of the payment methods that can't be combined with the customer's points. */
  barredMethods(settings: OnlineStoreSettings | null): string[] {
    const card = this.paying();
    if (!card) return [];
    const { setting, methods } = WITHOUT_POINTS[card.type];
    return settings?.[setting] === undefined ? [] : methods;
  }

  /**
   * Asks the club whether the customer still has these points: they may have used them on another device, or unlinked the
   * card there. Fails if the club doesn't say.
   */
  async has({ count }: PointsSelection): Promise<boolean> {
    const { clubkzBalanceCheckoutCardType: type = '1' } = this.globalVars.person ?? {};
    const person = await this.cards.readPerson();
    const card = person[CARDS[type]];
    const isKnown = card && (!isLinked(card) || card.blueServiceResponse?.BalancePoints !== undefined);
    if (!isKnown) throw new Error("The club hasn't sent the card");
    return count <= (this.paying()?.points ?? 0);
  }

  /** Loads which card of a signed-in customer can pay. If that fails, the card that is already known stays. */
  async readCard(): Promise<void> {
    const owner = this.globalVars.person?.userId;
    if (!this.globalVars.logged) return;
    this.reading.set('loading');
    try {
      const { enabled, card } = await firstValueFrom(this.api.clubkzLoyaltyCardforcheckout());
      if (this.globalVars.person?.userId !== owner) return;
      this.globalVars.enabledPuntos.puntosKzVale = enabled?.puntosKzVale ?? false;
      this.globalVars.enabledPuntos.rewards = enabled?.rewards ?? false;

      const type = (['1', '2'] as const).find((each) => each === String(card?.type) && this.isOn(each));
      const name = type && CARDS[type];
      // The customer may have signed in, or linked the card, while the club didn't respond.
      const known = name && this.globalVars.person?.[name]?.blueServiceResponse?.BalancePoints;
      if (name && known === undefined) await this.cards.readPerson();
      const { person } = this.globalVars;
      if (!person || person.userId !== owner) return;
      if (name && !isLinked(person[name])) throw new Error('The club has not sent the card');

      await this.storedPerson.keep({ clubkzBalanceCheckoutCardType: type });
      this.reading.set('shown');
    } catch {
      this.reading.set('failed');
    }
  }

  private isOn(type: '1' | '2'): boolean {
    return type === '1' ? this.rewards() : this.puntosKzVale();
  }
}
