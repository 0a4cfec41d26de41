import { computed, inject, Injectable, signal } from '@angular/core';
import type { ScenarioAnswer } from '@services/api/records/loyalty';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards } from '@services/shop/club-cards';
import { isLinked } from '@services/shop/points-programmes';
import { firstValueFrom } from 'rxjs';

export interface HeldCard {
  caption: string;
  /** If there is none, an icon is shown instead. */
  picture?: string | null;
  /** Only the last digits are shown. */
  number?: string;
  /** Shown in full if there is no `number`. */
  text?: string;
  disabled?: boolean;
  open: () => unknown;
}

const scenarioOf = (balance?: ScenarioAnswer | null) => balance?.backendResponse?.escenario;

/** The cards that the customer has or can link to their account. */
@Injectable()
export class Wallet {
  private readonly api = inject(ApiResourcesProvider);
  private readonly club = inject(ClubCards);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  /**
   * True while the customer's data is being loaded again, and if that fails. It is then unknown whether they have a
   * club card.
   */
  private readonly clubUnknown = signal(false);

  readonly cards = computed<HeldCard[]>(() => {
    const { person, enabledPuntos } = this.globalVars;
    const isOn = (feature: string) => this.translate.isActive(`activo-${feature}`);
    const { clubkzBalance: club, clubkzPuntosBalance: points, fax1, fax2 } = person ?? {};
    const level = (scenarioOf(club) && club?.blueServiceResponse?.Level) || 'FAN';
    const toLink = this.translate.instant('agregar-tarjeta-clubkz');
    const clubCard = {
      caption: 'tarjeta-kz-club',
      number: club?.blueServiceResponse?.CardID,
      text: toLink,
      disabled: this.clubUnknown(),
    };

    const cards: (HeldCard | '' | false | undefined)[] = [
      fax1 &&
        isOn('kzvale') && {
          caption: 'socio-kz-vale',
          text: fax1,
          open: () => this.stack.push('KzValeEstadoDeCuentaPage'),
        },
      fax2 &&
        isOn('estado-cuenta-razoz') && {
          caption: 'tarjeta-kz-club',
          picture: 'assets/img/clubkz.svg',
          number: fax2,
          open: () => this.stack.push('EstadoCuentaV4Page', { legacy: true }),
        },
      isOn('registro-clubkz-card') && {
        ...clubCard,
        picture: this.translate.setting('imagen-tarjeta-clubkz-puntos'),
        open: () => this.openClub(() => this.stack.push('EstadoCuentaV4Page', { legacy: false })),
      },
      isOn('registro-clubkz-card-v2') &&
        enabledPuntos.rewards && {
          ...clubCard,
          picture: this.translate.setting(`clubkz-rewards-nivel-${level}-tarjeta-frente`),
          open: () => this.openClub(() => this.stack.push('DatosClubkzRewardsPage')),
        },
      isOn('registro-clubkz-puntos') &&
        enabledPuntos.puntosKzVale && {
          caption: 'tarjeta-kz-club-puntos-kzvale',
          picture: this.translate.setting('imagen-tarjeta-clubkz-puntos-kzvale'),
          number: points?.blueServiceResponse?.CardID,
          text: toLink,
          open: () =>
            isLinked(this.globalVars.person?.clubkzPuntosBalance)
              ? this.stack.push('DatosClubkzPuntosPage', { legacy: false })
              : this.offer('registrarmeClubkzpuntos'),
        },
    ];
    return cards.filter((card) => !!card);
  });

  /** Loads which points programmes are on for this customer. If that fails, nothing changes. */
  async readProgrammes(): Promise<void> {
    const flags = await firstValueFrom(this.api.clubkzLoyaltyFlags()).catch(() => undefined);
    if (flags === undefined) return;
    this.globalVars.enabledPuntos.puntosKzVale = flags?.enabled?.puntosKzVale ?? false;
    this.globalVars.enabledPuntos.rewards = flags?.enabled?.rewards ?? false;
  }

  /**
   * Offers a club card to a customer without one. If the club hasn't responded yet, loads the customer's data again.
   */
  async checkClub({ justSignedIn }: { justSignedIn: boolean }): Promise<void> {
    const hasClub = ['card', 'card-v2'].some((card) => this.translate.isActive(`activo-registro-clubkz-${card}`));
    if (!hasClub) return;
    const scenario = scenarioOf(this.globalVars.person?.clubkzBalance);
    if (scenario === undefined) return justSignedIn ? undefined : this.readPerson();
    if (String(scenario) === '0') await this.offer('registrarme');
  }

  private async openClub(open: () => unknown): Promise<void> {
    if (isLinked(this.globalVars.person?.clubkzBalance)) await open();
    else await this.offer('registrarme');
  }

  private async offer(type: 'registrarme' | 'registrarmeClubkzpuntos'): Promise<void> {
    if ((await this.club.talk({ type })) === 'register') await this.stack.push('AgregarTarjetaClubKzPage');
  }

  private async readPerson(): Promise<void> {
    this.clubUnknown.set(true);
    if (await this.club.readPerson().catch(() => null)) this.clubUnknown.set(false);
  }
}
