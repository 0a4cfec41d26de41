import { Component, inject, input } from '@angular/core';
import type { Price, ProductAttribute } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { CheckTypePriceDirective } from '../../directives/check-type-price.directive';
import { PriceUsagePipe } from '../../pipes/price-usage.pipe';
import { RibbonPricesPipe } from '../../pipes/ribbon-prices.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { MoneyComponent } from '../money/money.component';

/** A product's price, with the chain's offer taken off. The product page gives it the class "big". */
@Component({
  selector: 'price-block',
  imports: [CheckTypePriceDirective, MoneyComponent, PriceUsagePipe, RibbonPricesPipe, TranslatePipe],
  template: `@let prices = producto().price | ribbonPrices: producto() : storeId() ?? globalVars.storeId;
    <p class="price container-precios" check-type-price [price]="prices">
      <app-money class="offer" [amount]="prices | priceUsage: 'Offer'" />
      <span class="antes spoken no-display">antes</span>
      <app-money class="display" [amount]="prices | priceUsage: 'Display'" />
      <span class="precio-no-disponible no-display">{{ 'precio-no-disponible' | translate }}</span>
    </p>`,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class PriceBlockComponent {
  /** The product's chain; the current one by default. */
  readonly storeId = input<StoreId>();
  readonly producto = input.required<{ price?: Price[]; attributes?: ProductAttribute[] }>();

  protected readonly globalVars = inject(GlobalVarsProvider);
}
