import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ScannerLight } from '@platform/screen-brightness';
import type { CardStatement } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards } from '@services/shop/club-cards';
import { type PayoffNotes, PendingPayoffs } from '@services/shop/pending-payoffs';
import { Servers } from '@services/shop/servers';
import { ClubLevelsComponent } from '@ui-kit/components/club-levels/club-levels.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TarjetaClubkzComponent } from '@ui-kit/components/tarjeta-clubkz/tarjeta-clubkz.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { PersonFormatPipe } from '@ui-kit/pipes/person-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface StoreCardStatementNavParams {
  /** True for the statement of the store card, false for the points of the club card. */
  legacy?: boolean;
  /** Shows only the statement, with more of its figures and without buttons. */
  readOnly?: boolean;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    EstadoCuentaV4Page: StoreCardStatementNavParams;
  }
}

/**
 * Shows either the statement of the store card, with a button to pay it, or the points and the level of the club card.
 */
@Component({
  selector: 'page-estado-cuenta-v4',
  imports: [
    IonContent,
    CardMaskPipe,
    ClubLevelsComponent,
    DateFormatPipe,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    PersonFormatPipe,
    TarjetaClubkzComponent,
    TranslatePipe,
  ],
  providers: [ScannerLight],
  templateUrl: './estado-cuenta-v4.page.html',
})
export class EstadoCuentaV4Page {
  readonly params = input<StoreCardStatementNavParams>({});

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cards = inject(ClubCards);
  protected readonly globalVars = inject(GlobalVarsProvider);
  private readonly light = inject(ScannerLight);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly page = thisPage();
  private readonly payoffs = inject(PendingPayoffs);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  protected readonly cuenta = signal<CardStatement | null>(null);
  protected readonly failed = signal(false);
  protected readonly payoffNotes = signal<PayoffNotes | null>(null);
  protected readonly clubCard = computed(() => this.globalVars.person?.clubkzBalance?.blueServiceResponse);
  protected readonly tarjeta = computed(() =>
    this.params().legacy ? this.globalVars.person?.fax2 : this.clubCard()?.CardID,
  );
  protected readonly points = computed(() =>
    this.params().legacy ? this.cuenta()?.SaldoPuntos : this.clubCard()?.BalancePoints,
  );
  protected readonly canPay = computed(() => this.translate.isActive('abono-tarjetaclub-activo'));
  /** The sums below the main one, with their dictionary keys. Sums that the statement doesn't have are left out. */
  protected readonly figures = computed(() => {
    const { SaldoActual, PagoMinimo, PagoVencido, SaldoPuntos, SaldoDinero } = this.cuenta() ?? {};
    const { readOnly } = this.params();
    return [
      { label: 'saldo-actual', amount: SaldoActual },
      { label: 'pago-minimo', amount: readOnly ? PagoMinimo : null },
      { label: 'pago-vencido', amount: PagoVencido },
      { label: 'puntos', amount: readOnly ? SaldoPuntos : null },
      { label: 'dinero-en-puntos', amount: SaldoDinero },
    ].filter(({ amount }) => amount !== null && amount !== undefined);
  });

  constructor() {
    this.page.onBack(() => this.stack.backTo(this.globalVars.viewCtrlMiCuenta));
  }

  /** Loads the data every time, because the customer may just have made a payment. */
  ionViewWillEnter(): void {
    void (this.params().legacy ? this.readStatement() : this.readPoints());
  }
  async ionViewDidEnter(): Promise<void> {
    this.globalVars.viewCtrlEstadoCuentaClubkz = await this.page.view();
  }
  ionViewWillLeave(): void {
    this.light.off();
  }

  protected async readStatement(): Promise<void> {
    this.cuenta.set(null);
    this.failed.set(false);
    const statement = await this.servers.ask(() => this.api.estadoDeCuentaRazoz(this.globalVars.person?.fax2 ?? ''), {
      explain: () => {
        const [title, text] = ['ha-ocurrido-algo-inesperado', 'mensaje-error-tarjeta-clubkz'];
        void this.alerts.accept(this.translate.instant(title), this.translate.instant(text));
      },
    });
    this.payoffNotes.set(await this.payoffs.check(statement));
    this.cuenta.set(statement ?? null);
    this.failed.set(!statement);
  }
  private async readPoints(): Promise<void> {
    const read = await this.servers.ask(() => this.cards.readPerson());
    if (read && this.page.isShown()) await this.light.on();
  }

  protected async pagoTarjeta(): Promise<void> {
    const pending = this.payoffNotes()?.pending;
    if (pending) {
      const answer = await this.alerts.cancelOk('¿Quieres pagar otra vez?', pending, 'si-acepto', 'no');
      if (answer !== SIMPLE_ALERT_OK) return;
    }
    await this.stack.push('PagarTarjetaV4Page', { estadoCuentaRazoz: this.cuenta()! });
  }
  protected actualizarDatos(): void {
    this.openLink.toUrl(this.translate.setting('clubkz-mx-actualizar-datos-url'));
  }
  /** Unlinks the club card. The store card can't be unlinked. */
  protected async desvincularTajerta(): Promise<void> {
    if ((await this.cards.showMessage({ type: 'desvincularTarjeta' })) === 'logout') await this.stack.pop();
  }
}
