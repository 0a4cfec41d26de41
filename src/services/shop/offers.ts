import { inject } from '@angular/core';
import type { CatalogEntryView, Price } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { salesChannels } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';

type Amount = string | number | null | undefined;
type WithAttributes = Pick<CatalogEntryView, 'attributes'> | null | undefined;

/**
 * Which prices of a list a screen shows: the list price alone, the selling price with the list price struck through
 * beside it or, when there is nothing that it sells for, none.
 */
export function shownPrices(prices?: readonly Price[] | null): { display: boolean; offer: boolean } {
  const cents = (usage: Price['usage']) => toCents(prices?.find((price) => price.usage === usage)?.value);
  const [list, selling] = [cents('Display'), cents('Offer')];
  const sells = Number.isFinite(selling);
  return { display: sells && Number.isFinite(list), offer: sells && list !== selling };
}

/** The chains' own offers. One takes its percentage off a product's selling price, in its own chain only. */
export function offerOperations() {
  const globalVars = inject(GlobalVarsProvider);
  const dictionary = inject(TranslateProvider);

  const offerOf = (storeId?: StoreId) => `${dictionary.instant(`prefix-ribbon-${storeId}`)}Oferta`;

  /** What the product's chain takes off, in percent. */
  function reduction(product: WithAttributes, storeId = globalVars.storeId): number | null {
    const identifier = offerOf(storeId);
    const offer = product?.attributes?.find((attribute) => attribute.identifier === identifier);
    return offer ? Number((offer.values?.[0]?.value ?? '0').replace('+', '').replace('%', '')) : null;
  }
  /** Nothing when either is no number: a price that can't be known isn't shown. */
  function reduced(price: Amount, percentage: number): string {
    const result = ((100 - percentage) / 100) * Number(price);
    return Number.isFinite(toCents(price)) && Number.isFinite(result) ? String(result) : '';
  }

  return {
    /** The names under which a product carries the offers of the chains that aren't in use. */
    offersOfOtherChains(): string[] {
      return salesChannels.filter((storeId) => storeId !== String(globalVars.storeId)).map(offerOf);
    },
    /** The price list, its selling price less the chain's offer. A product of the other chain needs its store id. */
    ribbonPrices(prices: readonly Price[], product: WithAttributes, storeId?: StoreId): Price[] {
      const percentage = reduction(product, storeId);
      return prices.map((price) =>
        percentage === null || price.usage !== 'Offer' ? price : { ...price, value: reduced(price.value, percentage) },
      );
    },
  };
}
