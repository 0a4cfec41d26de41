import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';

/** The product page shows a product of the current chain: who opens one of the other chain switches the chain first. */
export interface ProductDetailNavParams {
  id?: string | number;
  /** Counts when there is no `id`. */
  partNumber?: string;
  /** What the caller already knows of the product, or of one of its sizes: name, price and picture show at once. */
  known?: CatalogEntryView | null;
  /** The names of the categories that led here, joined by " - ". */
  breadCrumbTrailEntryView?: string;

  /** Opened from a shelf code: the page also shows which sizes the store has. */
  modoTienda?: boolean;
  /** The name that the shelf code held, where it had no part number. */
  productName?: string;

  /** Some callers pass these along; the page doesn't need them. */
  storeId?: StoreId;
  uniqueID?: string;
  noticia?: unknown;
  searchTerm?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DetalleProductoV4Page: ProductDetailNavParams;
  }
}
