import { inject } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type {
  CatalogEntryView,
  CatalogGroupView,
  FacetView,
  OnlineStock,
  ProductAttribute,
  ProductsAnswer,
} from '@services/api/records/catalogue';
import { salesChannels } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { capitalised } from '@services/foundation/values';

type Trail = NonNullable<ProductsAnswer['breadCrumbTrailEntryView']>;
/** A value of a product's attribute, such as a size, with the SKU that has it. */
export type SkuValue = ProductAttribute['values'][number] & { id?: string; partNumber?: string };

const SIZE = 'Talla';
const BREADCRUMBS = 'breadCrumbByOrderItem';
const MOST_BREADCRUMBS = 300;

const attributeOf = (entry: CatalogEntryView, identifier: string) =>
  entry.attributes?.find((attribute) => attribute.identifier === identifier);

/** The selling price, "-" when there is none. */
export function getPrecioOferta(entry: Pick<CatalogEntryView, 'price'>): string {
  return entry.price?.find((price) => price.usage === 'Offer')?.value ?? '-';
}

/** Which SKUs can be bought online now, by their ids. */
export function idsOnline(answer: OnlineStock | null): string[] {
  const stock = answer?.InventoryAvailability ?? [];
  return stock.filter(({ inventoryStatus }) => inventoryStatus === 'Available').map(({ productId }) => productId);
}

/** The way to a product as one text. */
export function getCategoryNameByBread(trail: Trail): string {
  return trail.map(({ label }) => label).join(' - ');
}

/** What screens read out of the search server's records. */
export function catalogueOperations() {
  const globalVars = inject(GlobalVarsProvider);
  const storage = inject(KeyValueStorage);
  const translate = inject(TranslateProvider);

  /** A category as the menu shows it: from the third level on, "all of it" comes first. */
  function forMenu(category: CatalogGroupView, level: number): CatalogGroupView {
    const children = category.catalogGroupView;
    if (!children?.length) return category;
    const all = { uniqueID: category.uniqueID, name: translate.instant('todos'), catalogGroupView: [] };
    return {
      ...category,
      name: capitalised(category.name),
      catalogGroupView: [...(level >= 2 ? [all] : []), ...children.map((child) => forMenu(child, level + 1))],
    };
  }
  /** The categories that have something below them, each before its own children. */
  function withChildren(categories: CatalogGroupView[]): CatalogGroupView[] {
    return categories.flatMap((category) => {
      const children = category.catalogGroupView ?? [];
      return children.length ? [category, ...withChildren(children)] : [];
    });
  }

  return {
    /** The values of an attribute, such as the sizes, each with the SKU that has it. */
    getEntryAttr(entry: CatalogEntryView, identifier = translate.setting('identifier-attr-talla') ?? SIZE): SkuValue[] {
      return (attributeOf(entry, identifier)?.values ?? []).map((value) => {
        const has = (sku: CatalogEntryView) =>
          attributeOf(sku, identifier)?.values?.some((each) => each.value === value.value);
        const sku = entry.sKUs?.find(has);
        return { ...value, id: sku?.uniqueID, partNumber: sku?.partNumber };
      });
    },

    /** The ids of a category's children, less the excluded ones of a comma list. */
    getIds(category: Pick<CatalogGroupView, 'catalogGroupView'>, excluded = ''): string[] {
      const left = excluded.split(',').map((id) => id.trim());
      return (category.catalogGroupView ?? []).map(({ uniqueID }) => uniqueID).filter((id) => !left.includes(id));
    },

    /** Adds the levels of these categories to the side menu's list. */
    buildCategoriesMenu(categories: CatalogGroupView[], level = 0): void {
      const menu = withChildren(categories.map((category) => forMenu(category, level)));
      globalVars.slidesCategories = [...globalVars.slidesCategories, ...menu];
    },

    /** The facets of the current chain. A facet of one chain only has that chain's mark in its name. */
    filterFacet(facets: FacetView[]): FacetView[] {
      const markOf = (storeId?: string | number) => translate.setting(`prefix-ribbon-${storeId}`);
      const own = markOf(globalVars.storeId);
      const marks = salesChannels.map(markOf).filter((mark) => mark !== null);
      return facets
        .filter(({ name }) => (own && name.includes(own)) || !marks.some((mark) => name.includes(mark)))
        .map((facet) => (own ? { ...facet, name: facet.name.replace(own, '') } : facet));
    },

    /** The ways to products that were remembered, by the products' ids. Of several to one the first counts. */
    async breadCrumbsByProduct(): Promise<Record<string, string>> {
      const known = (await storage.get<Record<string, string>[]>(BREADCRUMBS)) ?? [];
      return Object.assign({}, ...known.reverse());
    },

    /** Remembers the way to a product (see `getCategoryNameByBread`), for its line in the cart and in the order. */
    async setBreadCrumbByOrderItem(trail: string, productId: string): Promise<void> {
      const known = (await storage.get<Record<string, string>[]>(BREADCRUMBS)) ?? [];
      const added = { [productId]: trail };
      if (known.some((each) => JSON.stringify(each) === JSON.stringify(added))) return;
      await storage.set(BREADCRUMBS, [...known, added].slice(-MOST_BREADCRUMBS));
    },
  };
}
