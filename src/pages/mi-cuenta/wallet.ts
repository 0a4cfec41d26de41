import { computed, inject, Injectable, signal } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards, isLinked } from '@services/shop/club-cards';
import { tap } from 'rxjs';

export interface HeldCard {
  caption: string;
  /** If there is none, an icon is shown instead. */
  picture?: string | null;
  /** Only the last digits are shown. */
  number?: string;
  /** Shown in full if there is no `number`. */
  text?: string;
  open: () => unknown;
}

/** The cards that the customer has or can link to their account. */
@Injectable()
export class Wallet {
  private readonly api = inject(ApiResourcesProvider);
  private readonly clubCards = inject(ClubCards);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  /** The dictionary's switches that are on, one for each of the club's cards. */
  readonly clubFeatures = computed(() =>
    ['registro-clubkz-card', 'registro-clubkz-card-v2', 'registro-clubkz-puntos'].filter((card) => this.isOn(card)),
  );
  private readonly hasRewards = computed(
    () =>
      this.isOn('registro-clubkz-card') ||
      (this.isOn('registro-clubkz-card-v2') && this.globalVars.enabledPuntos.rewards),
  );
  /** What the club says about the rewards card: 0 if the customer has none, undefined if it hasn't responded. */
  private readonly scenario = computed(() => this.globalVars.person?.clubkzBalance?.backendResponse?.escenario);

  /** Whether the club's programmes are loaded. Another page may have done that. */
  private readonly programmesKnown = signal(this.globalVars.enabledPuntos.rewards);
  private readonly loading = signal(true);
  readonly clubState = computed(() => {
    const known = this.programmesKnown() && (!this.hasRewards() || this.scenario() !== undefined);
    if (known || !this.clubFeatures().length) return 'shown';
    return this.loading() ? 'loading' : 'failed';
  });

  readonly cards = computed<HeldCard[]>(() => {
    const { person, enabledPuntos } = this.globalVars;
    const { clubkzBalance: club, clubkzPuntosBalance: points, fax1, fax2 } = person ?? {};
    const level = (this.scenario() && club?.blueServiceResponse?.Level) || 'FAN';
    const toLink = this.translate.instant('agregar-tarjeta-clubkz');
    const clubCard = {
      caption: 'tarjeta-clubkz-rewards',
      number: club?.blueServiceResponse?.CardID,
      text: isLinked(club) ? '' : toLink,
    };
    const isClubOn = (card: string) => this.clubState() === 'shown' && this.isOn(`registro-clubkz-${card}`);

    const cards: (HeldCard | '' | false | undefined)[] = [
      fax1 &&
        this.isOn('kzvale') && {
          caption: 'socio-kz-vale',
          text: fax1,
          open: () => this.stack.push('KzValeEstadoDeCuentaPage'),
        },
      fax2 &&
        this.isOn('estado-cuenta-razoz') && {
          caption: 'tarjeta-kz-club',
          picture: 'assets/img/clubkz.svg',
          number: fax2,
          open: () => this.stack.push('EstadoCuentaV4Page', { legacy: true }),
        },
      isClubOn('card') && {
        ...clubCard,
        picture: this.translate.setting('imagen-tarjeta-clubkz-puntos'),
        open: () => this.openClub(() => this.stack.push('EstadoCuentaV4Page', { legacy: false })),
      },
      isClubOn('card-v2') &&
        enabledPuntos.rewards && {
          ...clubCard,
          picture: this.translate.setting(`clubkz-rewards-nivel-${level}-tarjeta-frente`),
          open: () => this.openClub(() => this.stack.push('DatosClubkzRewardsPage')),
        },
      isClubOn('puntos') &&
        enabledPuntos.puntosKzVale && {
          caption: 'tarjeta-kz-club-puntos-kzvale',
          picture: this.translate.setting('imagen-tarjeta-clubkz-puntos-kzvale'),
          number: points?.blueServiceResponse?.CardID,
          text: isLinked(points) ? '' : toLink,
          open: () =>
            isLinked(this.globalVars.person?.clubkzPuntosBalance)
              ? this.stack.push('DatosClubkzPuntosPage', { legacy: false })
              : this.offer('registrarmeClubkzpuntos'),
        },
    ];
    return cards.filter((card) => !!card);
  });

  /**
   * Loads the club's programmes and the customer, whose cards may have been linked on another phone. Returns false if
   * that failed.
   */
  async loadClub(): Promise<boolean> {
    this.loading.set(true);
    const flags = this.api.clubkzLoyaltyFlags().pipe(
      tap((answer) => {
        const { puntosKzVale = false, rewards = false } = answer?.enabled ?? {};
        Object.assign(this.globalVars.enabledPuntos, { puntosKzVale, rewards });
        this.programmesKnown.set(true);
      }),
    );
    try {
      await this.clubCards.readPerson(flags);
      return true;
    } catch {
      return false; // `clubState` is then "failed", unless the cards were already loaded.
    } finally {
      this.loading.set(false);
    }
  }

  isWithoutCard(): boolean {
    return String(this.scenario()) === '0';
  }
  private isOn(feature: string): boolean {
    return this.translate.isActive(`activo-${feature}`);
  }

  private async openClub(open: () => unknown): Promise<void> {
    if (isLinked(this.globalVars.person?.clubkzBalance)) await open();
    else await this.offer('registrarme');
  }

  /** Offers to link a card, or to register for a new one. */
  async offer(type: 'registrarme' | 'registrarmeClubkzpuntos'): Promise<void> {
    if ((await this.clubCards.showMessage({ type })) === 'register') await this.stack.push('AgregarTarjetaClubKzPage');
  }
}
