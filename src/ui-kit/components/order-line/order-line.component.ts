import { Component, computed, input } from '@angular/core';
import type { OrderItem } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { toCents } from '@services/foundation/values';
import { getPrecioOferta } from '@services/shop/catalogue';
import { AttrRibbonExtraComponent } from '../attr-ribbon-extra/attr-ribbon-extra.component';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';
import { PriceBlockComponent } from '../price-block/price-block.component';
import { BuiltImageUrlPipe } from '../../pipes/built-image-url.pipe';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { ProductImagePipe } from '../../pipes/product-image.pipe';
import { TextCasePipe } from '../../pipes/text-case.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/**
 * A line of a cart or an order. The page adds the buttons, such as "Eliminar". If it adds a `<dl>`, that replaces the
 * usual details.
 */
@Component({
  selector: 'order-line',
  imports: [
    AttrRibbonExtraComponent,
    BuiltImageUrlPipe,
    CartValuePipe,
    IonImgLoaderComponent,
    MoneyFormatPipe,
    PriceBlockComponent,
    ProductImagePipe,
    TextCasePipe,
    TranslatePipe,
  ],
  template: `@let entry = line().catalogEntryView;
    <figure class="shot">
      <ion-img-loader
        [src]="picture() | builtImageUrl: '/default/' | productImage"
        [fallbackUrl]="'falballback-url-carrito-productos' | translate"
      />
    </figure>
    <div>
      <h2>{{ entry?.name ?? line().partNumber }}</h2>
      <price-block [producto]="priced()" />
      @if (hasCataloguePrice()) {
        <attr-ribbon-extra [producto]="entry" />
      }
      <ng-content select="dl">
        <dl>
          <div>
            <dt>{{ 'codigo' | translate }}</dt>
            <dd>{{ entry?.partNumber ?? line().partNumber }}</dd>
          </div>
          @if (entry && !entry.productoElectronico) {
            <div>
              <dt class="own-colon">{{ 'talla' | translate }}</dt>
              <dd>{{ line() | cartValue: 'talla' | textCase }}</dd>
            </div>
          }
          <div>
            <dt>{{ 'cantidad' | translate }}</dt>
            <dd>{{ line().quantity | moneyFormat: '0' }}</dd>
          </div>
        </dl>
      </ng-content>
    </div>
    <footer role="none"><ng-content /></footer>`,
  host: { class: 'card line' },
  styles: `
    footer:empty {
      display: none;
    }
  `,
})
export class OrderLineComponent {
  readonly line = input.required<OrderItem>();

  /** The order's price. The catalogue's may be older or newer, and that of electronics depends on the payment method. */
  protected readonly priced = computed((): Pick<CatalogEntryView, 'price' | 'attributes'> => {
    const { catalogEntryView: entry, orderItemPrice, quantity } = this.line();
    const cents = toCents(orderItemPrice);
    if (entry && !cents) return entry;
    const list = (entry?.price ?? []).filter(({ usage }) => usage !== 'Offer');
    const value = String(cents / Number(quantity) / 100);
    return { ...entry, price: [...list, { usage: 'Offer', value }] };
  });
  /** The discounts that the catalogue names fit only its own price. */
  protected readonly hasCataloguePrice = computed(() => {
    const [shown, usual] = [this.priced(), this.line().catalogEntryView ?? {}].map(getPrecioOferta);
    return toCents(shown) === toCents(usual);
  });

  /** The cart page adds the parent product. Without it, the picture of the size itself is shown. */
  protected readonly picture = computed(() => this.line().catalogEntryViewProductBean ?? this.line().catalogEntryView);
}
