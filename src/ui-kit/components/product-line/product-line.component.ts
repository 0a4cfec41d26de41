import { Component, input } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { BuiltImageUrlPipe } from '../../pipes/built-image-url.pipe';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { ProductImagePipe } from '../../pipes/product-image.pipe';
import { TextCasePipe } from '../../pipes/text-case.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';
import { PriceBlockComponent } from '../price-block/price-block.component';

/**
 * One size of a product: picture, name, price, code and size. The page gives it the class "card" or "small". Content
 * with the attribute `mark` is shown on the picture, and other content, such as buttons, below.
 */
@Component({
  selector: 'product-line',
  imports: [
    BuiltImageUrlPipe,
    CartValuePipe,
    IonImgLoaderComponent,
    PriceBlockComponent,
    ProductImagePipe,
    TextCasePipe,
    TranslatePipe,
  ],
  template: `<figure class="shot">
      <img-loader
        [src]="producto() | builtImageUrl: '/default/' | productImage"
        [fallbackUrl]="'falballback-url-carrito-productos' | translate"
      />
      <ng-content select="[mark]" />
    </figure>
    <div>
      <h2>{{ producto().name }}</h2>
      <price-block [producto]="producto()" [storeId]="storeId()" />
      <dl>
        <div>
          <dt>{{ 'codigo' | translate }}</dt>
          <dd>{{ producto().partNumber }}</dd>
        </div>
        <div>
          <dt class="own-colon">{{ 'talla' | translate }}</dt>
          <dd>{{ producto() | cartValue: 'talla-favoritos' | textCase }}</dd>
        </div>
      </dl>
    </div>
    <footer role="none"><ng-content /></footer>`,
  host: { class: 'line' },
  styles: `
    footer:empty {
      display: none;
    }
  `,
})
export class ProductLineComponent {
  readonly producto = input.required<CatalogEntryView>();
  /** The product's chain; the current one by default. */
  readonly storeId = input<StoreId>();
}
