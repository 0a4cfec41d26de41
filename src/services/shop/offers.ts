import { inject } from '@angular/core';
import type { CatalogEntryView, Price } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { salesChannels } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';

type Amount = string | number | null | undefined;
type WithAttributes = Pick<CatalogEntryView, 'attributes'> | null | undefined;

/** Returns the list price and the selling price in cents. Each is NaN if there is none. */
const bothPrices = (prices?: readonly Price[] | null) =>
  (['Display', 'Offer'] as const).map((usage) => toCents(prices?.find((price) => price.usage === usage)?.value));

/**
 * Returns which prices to show: one if both are the same, otherwise the selling price, next to the crossed-out list price
 * if that is higher. A product without a selling price shows none.
 */
export function shownPrices(prices?: readonly Price[] | null): { display: boolean; offer: boolean } {
  const [list, selling] = bothPrices(prices);
  return { display: list >= selling, offer: Number.isFinite(selling) && list !== selling };
}

/** Whether a product can be bought. It must have both prices. */
export const isPriced = (prices?: readonly Price[] | null): boolean => bothPrices(prices).every(Number.isFinite);

/** The chains' own offers. Each reduces a product's selling price by a percentage, but only in its own chain. */
export function offerOperations() {
  const globalVars = inject(GlobalVarsProvider);
  const dictionary = inject(TranslateProvider);

  const offerOf = (storeId?: StoreId) => `${dictionary.instant(`prefix-ribbon-${storeId}`)}Oferta`;

  /** Returns the reduction in percent, or null if the product has no offer. */
  function reduction(product: WithAttributes, storeId = globalVars.storeId): number | null {
    const identifier = offerOf(storeId);
    const offer = product?.attributes?.find((attribute) => attribute.identifier === identifier);
    return offer ? Number((offer.values?.[0]?.value ?? '0').replace('+', '').replace('%', '')) : null;
  }
  /** Returns an empty text if one of the values isn't a number. Such a price isn't shown. */
  function reduced(price: Amount, percentage: number): string {
    const result = ((100 - percentage) / 100) * Number(price);
    return Number.isFinite(toCents(price)) && Number.isFinite(result) ? String(result) : '';
  }

  return {
    /** Returns the names of the product attributes for offers of the other chains. */
    offersOfOtherChains(): string[] {
      return salesChannels.filter((storeId) => storeId !== String(globalVars.storeId)).map(offerOf);
    },
    /**
     * Returns the prices, with the selling price reduced by the chain's offer. Pass `storeId` for a product of the
     * other chain.
     */
    ribbonPrices(prices: readonly Price[], product: WithAttributes, storeId?: StoreId): Price[] {
      const percentage = reduction(product, storeId);
      return prices.map((price) =>
        percentage === null || price.usage !== 'Offer' ? price : { ...price, value: reduced(price.value, percentage) },
      );
    },
  };
}
