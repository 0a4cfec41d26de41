import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { CardPrefixes, CardStatement, PayoffAnswer } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { cardExpiry } from '@services/foundation/values';
import { Servers } from '@services/shop/servers';
import { CardFieldsComponent } from '@ui-kit/components/card-fields/card-fields.component';
import { cardForm } from '@ui-kit/components/card-fields/card-form';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import type { Payoff } from '@ui-kit/components/payoff-options/payoff-options.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { participatingDebitCard } from './debit-card';

export interface StoreCardPayoffNavParams {
  estadoCuentaRazoz: CardStatement;
  abonoPagoClubkz: Payoff;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    PagarTarjetaAgregarTarjetaV4Page: StoreCardPayoffNavParams;
  }
}

/** Pays off the store card with a debit card. The data of the debit card is only kept while this page is open. */
@Component({
  selector: 'page-pagar-tarjeta-agregar-tarjeta-v4',
  imports: [IonContent, CardFieldsComponent, IconComponent, MoneyFormatPipe, PageHeaderComponent, TranslatePipe],
  template: `<page-header [title]="'metodo-de-pago' | translate" />
    <div class="under-bar sum">
      <span>{{ 'importe-a-pagar' | translate }}</span><b>{{ params().abonoPagoClubkz.cantidad | moneyFormat }}</b>
    </div>
    <ion-content>
      <h2 class="title page-title">{{ 'nueva-tarjeta-bancaria' | translate }}</h2>
      <div class="form">
        <card-fields [form]="form" />
        <p class="notice"><app-icon name="alert" /> {{ 'la-tarjeta-bancaria-a-ingresar-debera' | translate }}</p>
      </div>
      <div class="next-step">
        <button class="btn wide" [disabled]="form.invalid" (click)="onClickPagarTarjeta()">
          {{ 'pagar-mi-tarjeta' | translate }}
        </button>
      </div>
    </ion-content>`,
})
export class PagarTarjetaAgregarTarjetaV4Page {
  readonly params = input.required<StoreCardPayoffNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  private catalogoBines: CardPrefixes['data'];
  protected readonly form = cardForm(inject(ValidationProvider));

  constructor() {
    this.form.controls.numeroTarjeta.addValidators(participatingDebitCard(() => this.catalogoBines));
    // Load the page with the receipt now. If that failed after the payment, the customer might think that they have to
    // pay again.
    inject(NavigationProvider).prepare('PagarTarjetaPagoExitosoV4Page');
    void this.readPrefixes();
  }

  private get userId(): string {
    return this.globalVars.person?.userId ?? '';
  }

  private async readPrefixes(): Promise<void> {
    const answer = await this.servers.ask(
      () => this.api.getCatalogoBines(this.userId),
      undefined,
      async () => {
        await this.say('fallo-de-carga-bines', 'ha-ocurrido-algo-inesperado');
        await this.stack.pop();
      },
    );
    this.catalogoBines = answer?.data;
    this.form.controls.numeroTarjeta.updateValueAndValidity();
  }

  protected async onClickPagarTarjeta(): Promise<void> {
    if (this.form.invalid) return;
    const { numeroTarjeta, titular, fechaExpiracion, cvv } = this.form.getRawValue();
    const { month, year } = cardExpiry(fechaExpiracion);
    const { abonoPagoClubkz, estadoCuentaRazoz } = this.params();
    const answer = await this.servers.ask(
      () =>
        this.api.pagarAbono({
          cardExpiryMonth: month,
          cardExpiryYear: year,
          cardNumber: numeroTarjeta,
          cardSecurityCode: cvv,
          cardNameHolder: titular,
          amount: abonoPagoClubkz.cantidad,
          userId: this.userId,
          tarjetaHabiente: estadoCuentaRazoz.TarjetaHabiente,
        }),
      undefined,
      (failure) => void this.explain(failure),
    );
    if (answer === undefined) return;
    if (Number(answer?.header) === 200) return this.showReceipt(answer!);
    return this.explain({ status: Number(answer?.header) || 0 });
  }

  private async showReceipt({ data }: PayoffAnswer): Promise<void> {
    this.form.reset();
    const { abonoPagoClubkz, estadoCuentaRazoz } = this.params();
    await this.stack.push('PagarTarjetaPagoExitosoV4Page', {
      comprobante: { folio: data?.folio, fecha: data?.fecha, cantidad: abonoPagoClubkz.cantidad },
      estadoCuenta: estadoCuentaRazoz,
    });
  }

  /** Only asks the customer to try again if the payment has certainly failed. */
  private async explain(failure: unknown): Promise<void> {
    if (typeof failure === 'string') return void this.alerts.accept('', failure); // offline: nothing was sent
    const status = Number((failure as { status?: number } | null)?.status) || 0;
    if (status >= 400 && status < 500) {
      const question = this.translate.instant('error-banamex-pago-abono');
      if (!(await this.alerts.either(question, 'si-acepto', 'no'))) await this.leave();
      return;
    }
    await this.say(status === 500 ? 'error-razoz-pago-abono' : 'pending-pago-abono');
    await this.leave();
  }

  private async leave(): Promise<void> {
    this.form.reset();
    await this.stack.popToRoot();
  }
  private say(text: string, title = ''): Promise<unknown> {
    return this.alerts.accept(title && this.translate.instant(title), this.translate.instant(text));
  }
}
