import type { CatalogEntryView } from '@services/api/records/catalogue';

/**
 * The product page shows a product of the current chain. To open a product of the other chain, switch the chain first.
 */
export interface ProductDetailNavParams {
  id?: string | number;
  /** Only used when there is no `id`. */
  partNumber?: string;
  /**
   * What the caller already knows about the product, or about one of its sizes. Name, price and picture then show at
   * once.
   */
  known?: CatalogEntryView | null;
  /** The search term, and each filter's values, by which the user has found the product. The only size in one is marked. */
  asked?: string[][];
  /** The names of the categories that led to the product, joined by " - ". */
  breadCrumbTrailEntryView?: string;

  /** True when the user has scanned a shelf label in a store. The page then also shows which sizes the store has. */
  modoTienda?: boolean;
  /** The name on the shelf label, if the label has no part number. */
  productName?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DetalleProductoV4Page: ProductDetailNavParams;
  }
}
