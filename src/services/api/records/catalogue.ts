/** "Display" is the list price, "Offer" the selling price. */
export interface Price {
  usage: 'Display' | 'Offer';
  /** Decimal string; empty when there is no price. */
  value: string;
  currency?: string;
  description?: string;
  contractId?: string;
}

export interface ProductAttribute {
  /** "Talla", "Genero", "Familia", "Oferta", … */
  identifier: string;
  name?: string;
  /** "true" when the attribute is shown to customers, for example as a ribbon. */
  storeDisplay?: string;
  values?: AttributeValue[] | null;
}

export interface AttributeValue {
  value: string;
  identifier?: string;
  uniqueID?: string;
  sequence?: string;
}

/** A product ("ProductBean") or one of its SKUs ("ItemBean"). */
export interface CatalogEntryView {
  uniqueID: string;
  partNumber: string;
  name: string;
  catalogEntryTypeCode: 'ProductBean' | 'ItemBean';
  shortDescription?: string;
  /** HTML */
  longDescription?: string;
  thumbnail?: string;
  fullImage?: string;
  parentCatalogEntryID?: string;
  parentCatalogGroupID?: string | string[];
  storeID?: string;
  price?: Price[];
  attributes?: ProductAttribute[];
  sKUs?: CatalogEntryView[];
  attachments?: { usage?: string; identifier?: string; [field: string]: unknown }[];
  /** The list price of an electronics product. */
  'x_prices.field1'?: string;

  /** The product code. The facade adds this field and all fields below. */
  productEntryField?: string;
  department?: string | null;
  productoElectronico?: boolean;
  /** The selling price before the electronics prices replaced it: the total of the fortnightly payments. */
  precioTotalQuincenas?: string;
  /** The number of fortnightly payments. */
  quincenas?: string;
  /** The amount of each fortnightly payment, with two decimals. */
  precioQuincenal?: string;
}

export interface FacetView {
  name?: string;
  value?: string;
  extendedData?: { displayable?: string; [field: string]: string | undefined };
  entry?: {
    label?: string;
    value: string;
    count: string;
    extendedData?: { sequence?: string; [field: string]: string | undefined };
  }[];
}

export interface ProductsAnswer {
  catalogEntryView?: CatalogEntryView[];
  facetView?: FacetView[];
  breadCrumbTrailEntryView?: { label: string; value?: string }[];
  recordSetTotal?: number | string;
}

/** How a product list is paged, sorted and filtered. */
export interface ProductListQuery {
  pageSize?: number;
  /** Starts at 1. */
  pageNumber?: number;
  /** Empty: by relevance. */
  orderBy?: string;
  storeId?: string | number;
  langId?: string | number;
  /** The values of the chosen filters. */
  facets?: string[];
  minPrice?: string | number;
  maxPrice?: string | number;
}

export interface CatalogGroupView {
  uniqueID: string;
  name: string;
  sequence?: string;
  parentCatalogGroupID?: string | string[];
  thumbnail?: string;
  /** The subcategories. */
  catalogGroupView?: CatalogGroupView[];
}

export interface CategoriesAnswer {
  catalogGroupView?: CatalogGroupView[];
}

/** Categories and brands that match the typed text. */
export interface Suggestions {
  suggestionView?: {
    identifier: 'Category' | 'Brand';
    entry: { name: string; fullPath?: string; value?: string }[];
  }[];
}

export interface KeywordSuggestions {
  suggestionView?: { entry?: { term: string }[] }[];
}

/** Department names by catalogue id. */
export interface DepartmentsAnswer {
  departments?: Record<string, string>;
}

export interface EntitledPrices {
  EntitledPrice?: {
    productId: string;
    contractId?: string;
    UnitPrice: { price: { value: string | number; currency?: string } }[];
  }[];
}

/** Whether SKUs can be bought online. */
export interface OnlineStock {
  InventoryAvailability?: { productId: string; inventoryStatus: string }[];
}

/** Asks for a notification when a size is back in stock. */
export interface NotifyMeForm {
  talla: string;
  partNumber: string;
  publico: string;
  tipo: string;
  correo: string;
  suscripcion: boolean | string | number;
}
