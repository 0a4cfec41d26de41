import { Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView, Price } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { offerOperations } from '@services/shop/helper/offers';

type Product = Pick<CatalogEntryView, 'attributes'> | null | undefined;

/** A product's price list, its selling price less what the offer of its chain, else of the current one, takes off. */
@Pipe({ name: 'ribbonPrices' })
export class RibbonPricesPipe implements PipeTransform {
  private readonly offers = offerOperations();

  transform(prices: readonly Price[] | null | undefined, product: Product, storeId?: StoreId): Price[] {
    return this.offers.ribbonPrices(prices ?? [], product, storeId);
  }
}
