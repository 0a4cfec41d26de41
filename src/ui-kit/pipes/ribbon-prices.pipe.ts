import { Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView, Price } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { offerOperations } from '@services/shop/offers';

type Product = Pick<CatalogEntryView, 'attributes'> | null | undefined;

/**
 * Returns a product's prices, with the chain's offer taken off the selling price. The chain is a parameter, so that the
 * prices change with it.
 */
@Pipe({ name: 'ribbonPrices' })
export class RibbonPricesPipe implements PipeTransform {
  private readonly offers = offerOperations();

  transform(prices: readonly Price[] | null | undefined, product: Product, storeId: StoreId | undefined): Price[] {
    return this.offers.ribbonPrices(prices ?? [], product, storeId);
  }
}
