import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { CardStatement } from '@services/api/records/store-credit';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import {
  type Payoff,
  type PayoffOption,
  PayoffOptionsComponent,
} from '@ui-kit/components/payoff-options/payoff-options.component';
import { TarjetaClubkzComponent } from '@ui-kit/components/tarjeta-clubkz/tarjeta-clubkz.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** An older page to pay off the store card. It only asks for the amount; its button leads nowhere. */
@Component({
  selector: 'page-cliente-club-kz-2',
  imports: [
    IonContent,
    CardMaskPipe,
    PageHeaderComponent,
    PayoffOptionsComponent,
    TarjetaClubkzComponent,
    TranslatePipe,
  ],
  template: `<page-header [title]="'cliente-club-kz-title' | translate" withMenu />
    <ion-content>
      <tarjeta-clubkz [nombre]="statement().TarjetaHabiente ?? ''" [tarjeta]="globalVars.person?.fax2 | cardMask" />
      <h2 class="title page-title">{{ 'selecciona-tu-pago' | translate }}</h2>
      <payoff-options [options]="opcionesPago()" [most]="most()" (payoff)="payoff.set($event)" />
      <div class="next-step">
        <button class="btn wide" [disabled]="!payoff()">{{ 'seleccionar-metodo-pago' | translate }}</button>
      </div>
    </ion-content>`,
})
export class ClienteClubKz_2Page {
  readonly params = input<{ estadoCuentaRazoz?: CardStatement }>({});

  protected readonly globalVars = inject(GlobalVarsProvider);
  protected readonly statement = computed<Partial<CardStatement>>(() => this.params().estadoCuentaRazoz ?? {});
  protected readonly most = computed(() => {
    const { SaldoActual } = this.statement();
    return SaldoActual === undefined ? null : Number(SaldoActual);
  });
  protected readonly opcionesPago = computed<PayoffOption[]>(() => [
    { tipo: 'minimo', label: 'pago-minimo', cantidad: Number(this.statement().PagoMinimo ?? 0) },
    { tipo: 'total', label: 'liquidacion-total', cantidad: this.most() ?? 0 },
    { tipo: 'opcional', label: 'opcional' },
  ]);
  protected readonly payoff = signal<Payoff | null>(null);
}
