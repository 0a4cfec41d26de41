import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { OrderItem } from '@services/api/records/cart';
import { IonImgLoaderComponent } from '@ui-kit/components/img-loader/img-loader.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { ProductImagePipe } from '@ui-kit/pipes/product-image.pipe';
import { TextCasePipe } from '@ui-kit/pipes/text-case.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface OrderLineNavParams {
  /** The order line, with the picture and the name of its product. */
  producto: OrderItem & { fullImage?: string; name?: string };
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    HistorialProductoPage: OrderLineNavParams;
  }
}

/** Shows a single line of a placed order. */
@Component({
  selector: 'page-historial-producto',
  imports: [
    IonContent,
    DateFormatPipe,
    IonImgLoaderComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    ProductImagePipe,
    TextCasePipe,
    TranslatePipe,
  ],
  template: `@let line = params().producto;
    <page-header [title]="'historial-producto-page' | translate" />
    <ion-content class="white">
      <section class="stage">
        <figure class="shot">
          <img-loader [src]="line.fullImage | productImage" backgroundSize="contain" />
        </figure>
      </section>
      <section class="sheet">
        <p class="sub">{{ 'articulo' | translate }}</p>
        <h2 class="title">{{ line.name }}</h2>
        <hr class="rule" />
        <dl class="columns">
          <div>
            <dt>{{ 'cantidad' | translate }}</dt>
            <dd>{{ line.unitQuantity | moneyFormat: '0' }}</dd>
          </div>
          <div>
            <dt>{{ 'precio' | translate }}</dt>
            <dd>{{ line.unitPrice | moneyFormat }}</dd>
          </div>
          <div>
            <dt>{{ 'sub-total' | translate }}</dt>
            <dd>{{ line.orderItemPrice | moneyFormat }}</dd>
          </div>
        </dl>
        <hr class="rule" />
        <p class="sub">{{ 'pedido-el' | translate | textCase: 'upperFirst' }}</p>
        <p class="label">{{ line.availableDate | dateFormat: 'DD [de] MMMM [del] YYYY' }}</p>
      </section>
    </ion-content>`,
  styles: `
    .columns {
      grid-template-columns: repeat(auto-fit, minmax(4.25rem, 1fr));
      text-align: center;
    }
    .columns > div + div {
      border-left: 1px solid var(--line);
    }
  `,
})
export class HistorialProductoPage {
  readonly params = input.required<OrderLineNavParams>();
}
