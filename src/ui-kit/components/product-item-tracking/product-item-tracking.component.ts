import { Component, computed, input } from '@angular/core';
import type { OrderItem, ShipmentProduct } from '@services/api/records/cart';
import { toCents } from '@services/foundation/values';
import { imageOperations } from '@services/shop/images';
import { BuiltImageUrlPipe } from '../../pipes/built-image-url.pipe';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { ProductImagePipe } from '../../pipes/product-image.pipe';
import { TextCasePipe } from '../../pipes/text-case.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';

/** A line of a placed order with its sums, or one piece of it that is in a parcel. */
@Component({
  selector: 'product-item-tracking',
  imports: [
    BuiltImageUrlPipe,
    CartValuePipe,
    IonImgLoaderComponent,
    MoneyFormatPipe,
    ProductImagePipe,
    TextCasePipe,
    TranslatePipe,
  ],
  template: `@let entry = line()?.catalogEntryView;
    @let piece = product();
    <div class="line">
      <figure class="shot">
        <img-loader
          [src]="piece ? images.getImgPaquete(piece) : (entry | builtImageUrl: '/default/' | productImage)"
          [fallbackUrl]="'falballback-url-carrito-productos' | translate"
        />
      </figure>
      <div>
        <h3>{{ piece?.description ?? entry?.name ?? line()?.partNumber }}</h3>
        <dl>
          <div>
            <dt class="own-colon">{{ 'talla' | translate }}</dt>
            <dd>{{ piece?.size ?? (line() | cartValue: 'talla') | textCase }}</dd>
          </div>
          <div>
            <dt>{{ 'cantidad' | translate }}</dt>
            <dd>{{ piece ? 1 : (line()?.quantity | moneyFormat: '0') }}</dd>
          </div>
          <div>
            <dt>{{ 'codigo' | translate }}</dt>
            <dd>{{ entry?.partNumber ?? line()?.partNumber }}</dd>
          </div>
        </dl>
      </div>
    </div>
    @if (line(); as line) {
      <dl class="columns">
        @if (showUnitPrice()) {
          <div>
            <dt>{{ 'precio-u' | translate }}</dt>
            <dd>{{ line.unitPrice | moneyFormat }}</dd>
          </div>
        }
        <div>
          <dt>{{ 'subtotal' | translate }}</dt>
          <dd>{{ line.orderItemPrice | moneyFormat }}</dd>
        </div>
        <div>
          <dt>{{ 'descuento' | translate }}</dt>
          <dd class="descuento">{{ line.totalAdjustment?.value ?? 0 | moneyFormat }}</dd>
        </div>
        <div>
          <dt>{{ 'total' | translate }}</dt>
          <dd>{{ total() | moneyFormat }}</dd>
        </div>
      </dl>
    }`,
  styleUrl: './product-item-tracking.component.css',
})
export class ProductItemTrackingComponent {
  /** With a single piece, the sums are its share of the line. */
  readonly line = input<OrderItem>();
  readonly product = input<ShipmentProduct>();
  readonly showUnitPrice = input(true);

  protected readonly images = imageOperations();
  protected readonly total = computed(() => {
    const { orderItemPrice, totalAdjustment } = this.line()!;
    return (toCents(orderItemPrice) + (toCents(totalAdjustment?.value) || 0)) / 100;
  });
}
