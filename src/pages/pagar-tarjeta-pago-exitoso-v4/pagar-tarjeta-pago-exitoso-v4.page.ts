import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { CardStatement } from '@services/api/records/store-credit';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { AmountInWordsPipe } from '@ui-kit/pipes/amount-in-words.pipe';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface StoreCardReceiptNavParams {
  comprobante: { folio?: number | string; fecha?: string; cantidad: number };
  estadoCuenta: Pick<CardStatement, 'TarjetaHabiente'>;
  /** The number of the card on a sample receipt. On a real one, it is that of the customer's store card. */
  tarjeta?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    PagarTarjetaPagoExitosoV4Page: StoreCardReceiptNavParams;
  }
}

/** The receipt of a payment to the store card. Back leads to the statement, and not to the form with the bank card. */
@Component({
  selector: 'page-pagar-tarjeta-pago-exitoso-v4',
  imports: [
    IonContent,
    AmountInWordsPipe,
    CardMaskPipe,
    DateFormatPipe,
    IconComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  template: `@let receipt = params().comprobante;
    <page-header [title]="'pago-a-tarjeta' | translate" />
    <ion-content>
      <div class="under-bar thanks">
        <span class="seal"><app-icon name="check" /></span>
        <h2 class="title">{{ 'operacion-exitosa' | translate }}</h2>
        <p class="sub caps">{{ 'nombre-de-la-cuenta-value' | translate }}</p>
        <p class="label">{{ 'abono-club-kz' | translate }}</p>
      </div>
      <div class="page">
        <section class="card rows fine receipt">
          <div>
            <span>{{ 'fecha' | translate }}</span><span>{{
              receipt.fecha | dateFormat: 'DD [de] MMMM [del] YYYY'
            }}</span>
          </div>
          <div>
            <span>{{ 'hora' | translate }}</span><span>{{ receipt.fecha | dateFormat: 'h:mm a' }}</span>
          </div>
          <div>
            <span>{{ 'folio' | translate }}</span><span>{{ receipt.folio }}</span>
          </div>
          <div>
            <span>{{ 'tarjeta-club-kz' | translate }}</span>
            <span>
              {{ params().estadoCuenta.TarjetaHabiente }}<br />{{
                params().tarjeta ?? globalVars.person?.fax2 | cardMask
              }}
            </span>
          </div>
          <div class="total notched">
            <span>{{ 'importe-pagado' | translate }}:</span><b>{{ receipt.cantidad | moneyFormat }}</b>
          </div>
          <p class="caps words">{{ receipt.cantidad | amountInWords }}</p>
        </section>
        <p class="sub intro" [innerHTML]="'la-operacion-se-hace-por-cuenta' | translate | safeHtml"></p>
      </div>
    </ion-content>`,
  styleUrl: './pagar-tarjeta-pago-exitoso-v4.page.css',
})
export class PagarTarjetaPagoExitosoV4Page {
  readonly params = input.required<StoreCardReceiptNavParams>();

  protected readonly globalVars = inject(GlobalVarsProvider);
  private readonly stack = inject(PageStack);

  constructor() {
    thisPage().onBack(() => this.stack.backTo(this.globalVars.viewCtrlEstadoCuentaClubkz));
  }
}
