import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { CardStatement } from '@services/api/records/store-credit';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import {
  type Payoff,
  type PayoffOption,
  PayoffOptionsComponent,
} from '@ui-kit/components/payoff-options/payoff-options.component';
import { TarjetaClubkzComponent } from '@ui-kit/components/tarjeta-clubkz/tarjeta-clubkz.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { PersonFormatPipe } from '@ui-kit/pipes/person-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface PagarTarjetaNavParams {
  estadoCuentaRazoz: CardStatement;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    PagarTarjetaV4Page: PagarTarjetaNavParams;
  }
}

/** Asks how much the customer wants to pay to the store card. */
@Component({
  selector: 'page-pagar-tarjeta-v4',
  imports: [
    IonContent,
    CardMaskPipe,
    PageHeaderComponent,
    PayoffOptionsComponent,
    PersonFormatPipe,
    TarjetaClubkzComponent,
    TranslatePipe,
  ],
  template: `<page-header [title]="'pago-a-tarjeta' | translate" />
    <ion-content>
      <tarjeta-clubkz
        [nombre]="globalVars.person | personFormat: 'nombre-completo'"
        [tarjeta]="globalVars.person?.fax2 | cardMask"
      />
      <h2 class="title page-title">{{ 'selecciona-tu-pago' | translate }}</h2>
      <payoff-options [options]="opcionesPago()" [most]="most()" (payoff)="payoff.set($event)" />
      <div class="next-step">
        <button class="btn wide" [disabled]="!payoff()" (click)="selecMetodo()">
          {{ 'seleccionar-metodo-pago' | translate }}
        </button>
      </div>
    </ion-content>`,
})
export class PagarTarjetaV4Page {
  readonly params = input.required<PagarTarjetaNavParams>();

  protected readonly globalVars = inject(GlobalVarsProvider);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  private readonly balance = computed(() => Number(this.params().estadoCuentaRazoz.SaldoActual));
  protected readonly opcionesPago = computed<PayoffOption[]>(() => [
    ...(Number.isNaN(this.balance())
      ? [] // the servers don't know it
      : [{ tipo: 'total' as const, label: 'liquidacion-total', cantidad: this.balance() }]),
    { tipo: 'opcional', label: 'opcional' },
  ]);
  /** The highest amount allowed: the balance of the card, or the limit for one payment if that is lower. */
  protected readonly most = computed(() => {
    const limits = [this.balance(), this.translate.number('cantidad-maxima-abonar') ?? Infinity];
    return Math.min(...limits.filter((limit) => !Number.isNaN(limit)));
  });
  protected readonly payoff = signal<Payoff | null>(null);

  protected selecMetodo(): void {
    void this.stack.push('PagarTarjetaAgregarTarjetaV4Page', {
      ...this.params(),
      abonoPagoClubkz: this.payoff()!,
    });
  }
}
