import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { BuiltImageUrlPipe } from '../../pipes/built-image-url.pipe';
import { ProductImagePipe } from '../../pipes/product-image.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { AttrRibbonComponent } from '../attr-ribbon/attr-ribbon.component';
import { AttrRibbonExtraComponent } from '../attr-ribbon-extra/attr-ribbon-extra.component';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';
import { PriceBlockComponent } from '../price-block/price-block.component';

/** A product in a list. A tap opens it. */
@Component({
  selector: 'product-tile',
  imports: [
    AttrRibbonComponent,
    AttrRibbonExtraComponent,
    BuiltImageUrlPipe,
    IonImgLoaderComponent,
    PriceBlockComponent,
    ProductImagePipe,
    TranslatePipe,
  ],
  template: `<button (click)="opened.emit()">
    <span class="shot">
      <attr-ribbon [producto]="producto()" />
      <img-loader
        [src]="producto() | builtImageUrl: '/default/' | productImage"
        [fallbackUrl]="'falballback-url-productos' | translate"
        [spinner]="false"
      />
    </span>
    <span class="product-name">{{ producto().name }}</span>
    <price-block [producto]="producto()" />
    <attr-ribbon-extra [producto]="producto()" />
  </button>`,
  styleUrl: './product-tile.component.css',
  // A list can have hundreds of tiles, which need no check when something else on the page changes
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductTileComponent {
  readonly producto = input.required<CatalogEntryView>();
  readonly opened = output<void>();
}
