import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import type { CardPrefixes, CardStatement, PayoffAnswer } from '@services/api/records/store-credit';
import { failIfEmpty, failureAsValue } from '@services/api/errors';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { OrderGate } from '@services/foundation/order-gate';
import { TranslateProvider } from '@services/foundation/translate';
import { ValidationProvider } from '@services/foundation/validation';
import { cardExpiry } from '@services/foundation/values';
import { PendingPayoffs, unconfirmed } from '@services/shop/pending-payoffs';
import { Servers } from '@services/shop/servers';
import { CardFieldsComponent } from '@ui-kit/components/card-fields/card-fields.component';
import { shortCodeCardForm } from '@ui-kit/components/card-fields/card-form';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import type { Payoff } from '@ui-kit/components/payoff-options/payoff-options.component';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import { participatingDebitCard } from './debit-card';
import { payoffCode, type PayoffReply } from './payoff-code';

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
        <card-fields [form]="form" marked />
        <p class="notice"><app-icon name="alert" /> {{ 'la-tarjeta-bancaria-a-ingresar-debera' | translate }}</p>
      </div>
      <div class="next-step">
        <p class="sub">{{ 'campos-oblitarios' | translate }}*</p>
        <button class="btn wide" [disabled]="status() !== 'VALID' || !gate.isOpen" (click)="onClickPagarTarjeta()">
          {{ 'pagar-mi-tarjeta' | translate }}
        </button>
      </div>
    </ion-content>`,
  styles: `
    /* the amount to pay, below the title bar */
    .sum {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 0 var(--s3);
      padding-top: var(--s2);
    }
    .sum b {
      font-size: var(--text-l);
      font-weight: var(--heavy);
      letter-spacing: -0.015em;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class PagarTarjetaAgregarTarjetaV4Page {
  readonly params = input.required<StoreCardPayoffNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  protected readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly payoffs = inject(PendingPayoffs);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  private readonly userId = this.globalVars.person?.userId ?? '';
  private catalogoBines: CardPrefixes['data'];
  protected readonly form = shortCodeCardForm(inject(ValidationProvider));
  protected readonly status = toSignal(this.form.statusChanges, { initialValue: this.form.status });

  constructor() {
    this.form.controls.numeroTarjeta.addValidators(participatingDebitCard(() => this.catalogoBines));
    this.navigation.prepare('PagarTarjetaPagoExitosoV4Page');
    void this.readPrefixes();
  }

  private async readPrefixes(): Promise<void> {
    const answer = await this.servers.ask(() => this.api.getCatalogoBines(this.userId).pipe(failIfEmpty()), {
      explain: async () => {
        await this.say('fallo-de-carga-bines', 'ha-ocurrido-algo-inesperado');
        await this.stack.pop();
      },
    });
    this.catalogoBines = answer?.data;
    this.form.controls.numeroTarjeta.updateValueAndValidity();
  }

  protected async onClickPagarTarjeta(): Promise<void> {
    if (this.form.invalid || !this.gate.isOpen) return;
    // Until the customer has read how the payment ended, no push message may open another page.
    this.gate.close(this);
    try {
      // Load the receipt first: it must not be missing once the money is taken.
      if (!(await this.navigation.resolve('PagarTarjetaPagoExitosoV4Page'))) return;
      const reply = await this.servers.ask(() => this.pay());
      if (reply !== undefined) await this.showResult(reply);
    } finally {
      this.gate.open(this);
    }
  }

  private async pay(): Promise<PayoffReply | string> {
    const { numeroTarjeta, titular, fechaExpiracion, cvv } = this.form.getRawValue();
    const { month, year } = cardExpiry(fechaExpiracion);
    const { abonoPagoClubkz, estadoCuentaRazoz } = this.params();
    const amount = abonoPagoClubkz.cantidad;
    await this.payoffs.begin(this.userId, amount, estadoCuentaRazoz.SaldoActual);
    const payment = {
      cardExpiryMonth: month,
      cardExpiryYear: year,
      cardNumber: numeroTarjeta,
      cardSecurityCode: cvv,
      cardNameHolder: titular,
      amount,
      userId: this.userId,
      tarjetaHabiente: estadoCuentaRazoz.TarjetaHabiente,
    };
    return firstValueFrom(this.api.pagarAbono(payment).pipe(failureAsValue()));
  }

  private async showResult(reply: PayoffReply | string): Promise<void> {
    if (typeof reply === 'string') {
      // The phone is offline, so nothing was sent.
      await this.end(false);
      return this.alerts.accept('', reply);
    }
    const code = payoffCode(reply);
    if (code === 200) return this.showReceipt(reply!);
    if (code >= 400 && code < 500) {
      await this.end(false);
      const question = this.translate.instant('error-banamex-pago-abono');
      if (!(await this.alerts.either(question, 'si-acepto', 'no'))) await this.leave();
      return;
    }
    if (code === 202 || code === 500) {
      await this.say(code === 202 ? 'pending-pago-abono' : 'error-razoz-pago-abono');
      return this.leave();
    }
    await this.alerts.accept('', unconfirmed({ amount: this.params().abonoPagoClubkz.cantidad }));
    this.form.reset();
    // The statement is loaded again, and may show the payment.
    await this.stack.backTo(this.globalVars.viewCtrlEstadoCuentaClubkz);
  }

  private async showReceipt({ data }: PayoffAnswer): Promise<void> {
    this.form.reset();
    const { abonoPagoClubkz, estadoCuentaRazoz } = this.params();
    const fecha = data?.fecha ?? new Date().toISOString();
    const shown = await this.stack.push('PagarTarjetaPagoExitosoV4Page', {
      comprobante: { folio: data?.folio, fecha, cantidad: abonoPagoClubkz.cantidad },
      estadoCuenta: estadoCuentaRazoz,
    });
    // An app in the background may be closed before the customer sees the receipt.
    if (shown && !document.hidden) await this.end(true);
  }

  private end(paid: boolean): Promise<void> {
    return this.payoffs.end(this.userId, this.params().abonoPagoClubkz.cantidad, paid);
  }

  private async leave(): Promise<void> {
    this.form.reset();
    await this.stack.popToRoot();
  }
  private say(text: string, title = ''): Promise<unknown> {
    return this.alerts.accept(title && this.translate.instant(title), this.translate.instant(text));
  }
}
