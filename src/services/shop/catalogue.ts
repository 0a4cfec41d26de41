import { inject } from '@angular/core';
import type { AttributeValue, CatalogEntryView, FacetView, OnlineStock } from '@services/api/records/catalogue';
import { salesChannels } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';

/** A value of a product's attribute, such as a size, and the SKU that has it. */
export type SkuValue = AttributeValue & { id?: string; partNumber?: string };

/** Only facets with a name can be shown. */
export type NamedFacet = FacetView & { name: string; value: string };

const SIZE = 'Talla';

const attributeOf = (entry: CatalogEntryView, identifier: string) =>
  entry.attributes?.find((attribute) => attribute.identifier === identifier);

/** Where something stands in a list that is sorted by `sequence`. What has none comes last. */
export function rankOf(sequence: string | number | undefined): number {
  const rank = Number.parseFloat(`${sequence}`);
  return Number.isNaN(rank) ? Number.MAX_VALUE : rank;
}

/** Returns the selling price, or "-" if there is none. */
export function getPrecioOferta(entry: Pick<CatalogEntryView, 'price'>): string {
  return entry.price?.find((price) => price.usage === 'Offer')?.value ?? '-';
}

/** Returns the ids of the SKUs that can be bought online now. */
export function idsOnline(answer: OnlineStock | null): string[] {
  const stock = answer?.InventoryAvailability ?? [];
  return stock.flatMap(({ inventoryStatus, productId }) => (inventoryStatus === 'Available' ? productId : []));
}

/** Functions that read values from the search server's records. */
export function catalogueReader() {
  const globalVars = inject(GlobalVarsProvider);
  const translate = inject(TranslateProvider);

  /** Returns the values of an attribute, such as the sizes, each with the SKU that has it. */
  function getEntryAttr(
    entry: CatalogEntryView,
    identifier = translate.setting('identifier-attr-talla') ?? SIZE,
  ): SkuValue[] {
    return (attributeOf(entry, identifier)?.values ?? []).map((value) => {
      const has = (sku: CatalogEntryView) =>
        attributeOf(sku, identifier)?.values?.some((each) => each.value === value.value);
      const sku = entry.sKUs?.find(has);
      return { ...value, id: sku?.uniqueID, partNumber: sku?.partNumber };
    });
  }

  return {
    getEntryAttr,

    /** Names a product so that its sizes can be told apart where nobody sees them, such as in a message. */
    nameWithSize(entry: CatalogEntryView): string | undefined {
      const size = getEntryAttr(entry)[0]?.value;
      return size && entry.name ? `${entry.name} (talla ${size})` : entry.name;
    },

    /**
     * Returns the facets of the current chain. If a facet belongs to only one chain, its name contains the chain's
     * prefix.
     */
    filterFacet(facets: FacetView[]): NamedFacet[] {
      const markOf = (storeId?: string | number) => translate.setting(`prefix-ribbon-${storeId}`);
      const own = markOf(globalVars.storeId);
      const marks = salesChannels.map(markOf).filter((mark) => mark !== null);
      return facets
        .flatMap((facet) => (facet.name ? { ...facet, name: facet.name, value: facet.value ?? facet.name } : []))
        .filter(({ name }) => (own && name.includes(own)) || !marks.some((mark) => name.includes(mark)))
        .map((facet) => (own ? { ...facet, name: facet.name.replace(own, '') } : facet));
    },
  };
}
