import { Component, computed, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ClubkzBalance } from '@services/api/records/loyalty';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards } from '@services/shop/club-cards';
import { SessionEnd } from '@services/shop/session-end';
import { ClubLevelsComponent } from '@ui-kit/components/club-levels/club-levels.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { MovimientosClubkzRewardsComponent } from '@ui-kit/components/movimientos-clubkz-rewards/movimientos-clubkz-rewards.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TarjetaClubkzRewardsComponent } from '@ui-kit/components/tarjeta-clubkz-rewards/tarjeta-clubkz-rewards.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { PlaceholderPipe } from '@ui-kit/pipes/placeholder.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TextCasePipe } from '@ui-kit/pipes/text-case.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';

type Card = NonNullable<ClubkzBalance['blueServiceResponse']>;

/** A member's club card: points, level, what the level offers, and the latest movements. */
@Component({
  selector: 'page-datos-clubkz-rewards',
  imports: [
    IonContent,
    ClubLevelsComponent,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    MovimientosClubkzRewardsComponent,
    PageHeaderComponent,
    PlaceholderPipe,
    SafeHtmlPipe,
    TarjetaClubkzRewardsComponent,
    TextCasePipe,
    TranslatePipe,
  ],
  templateUrl: './datos-clubkz-rewards.page.html',
  styleUrl: './datos-clubkz-rewards.page.css',
})
export class DatosClubkzRewardsPage {
  private readonly api = inject(ApiResourcesProvider);
  private readonly cards = inject(ClubCards);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly benefits = viewChild<ElementRef<HTMLElement>>('benefits');

  protected readonly state = signal<'loading' | 'shown' | 'empty' | 'failed'>('loading');
  protected readonly clubkzBalance = signal<Card | null>(null);
  protected readonly nextLevel = computed(() =>
    this.translate.instant(`clubkz-rewards-siguiente-nivel-${this.clubkzBalance()?.Level}`),
  );
  /** Texts of the shop, as markup: about the member's level, about its coupons, and about the next level. */
  protected readonly spotBeneficios = signal<string | null>(null);
  protected readonly spotsBeneficios = signal<string | null>(null);
  protected readonly spotsBeneficiosSiguienteNivel = signal<string | null>(null);
  protected readonly open = signal(false);

  constructor() {
    thisPage().onBack(() => this.returnToMiCuenta());
    void this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    try {
      const { clubkzBalance: balance } = await this.cards.readPerson();
      const card = balance?.blueServiceResponse;
      this.clubkzBalance.set(card ?? null);
      // Without a balance, the club hasn't answered.
      this.state.set(card ? 'shown' : balance ? 'empty' : 'failed');
      if (card) this.readSpots();
    } catch (failure) {
      this.state.set('failed');
      await this.sessionEnd.handle(failure);
    }
  }

  private readSpots(): void {
    const level = this.clubkzBalance()?.Level;
    for (const [spot, key] of [
      [this.spotBeneficios, `level-${level}`],
      [this.spotsBeneficios, `cupones-level-${level}`],
      [this.spotsBeneficiosSiguienteNivel, `al-subir-level-${this.nextLevel()}`],
    ] as const) {
      const name = this.translate.setting(`nombre-espot-beneficios-${key}`);
      if (name)
        void firstValueFrom(this.api.findByNameSpot(name)).then(
          (markup) => spot.set(markup),
          () => undefined,
        );
    }
  }

  protected showBenefits(): void {
    this.open.set(true);
    this.benefits()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'center' });
  }
  protected actualizarDatos(): void {
    this.openLink.toUrl(this.translate.setting('clubkz-mx-actualizar-datos-url'));
  }
  protected onVerEstadoDeCuenta(): void {
    void this.stack.push('EstadoCuentaClubkzRewardsPage');
  }
  protected async desvincularTajerta(): Promise<void> {
    if ((await this.cards.showMessage({ type: 'desvincularTarjeta' })) === 'logout') await this.stack.pop();
  }
  private returnToMiCuenta(): Promise<void> {
    return this.stack.backTo(this.globalVars.viewCtrlMiCuenta);
  }
}
