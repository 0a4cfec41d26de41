/** The id of a chain's store on the commerce server. It can be a string or a number, so compare it as a string. */
export type StoreId = string | number;

/** The store's configuration, by name of the setting. */
export interface OnlineStoreSettings {
  /** Fortnightly payments, as "payments:minimum price" pairs joined by commas. */
  rango_quincenas_kzvale?: string;
  not_allowed_for_redeem_card1?: string;
  not_allowed_for_redeem_card2?: string;
  noPermitidosAcumulacionCKZP?: string;
  noPermitidosCanjeCKZP?: string;
  MinPermitAmount_Default?: string;
  mercadopagomsi?: string;
  mp_public_key?: string;
  merchant_bnx?: string;
  'wc.url.banamex.evo'?: string;
  numeroDePlazosAplazo?: string;
  kzcard_msi_schedule?: string;
  kzcard_msi_option_by_code?: string;
  wc_return_reason_product?: string;
  wc_preferencia_devolucion?: string;
  'com.encuesta.tallas.url'?: string;
  [setting: string]: string | undefined;
}

/** A position as the device returns it (`coords`), or only latitude and longitude. */
export interface Position {
  coords?: { latitude?: number | string; longitude?: number | string };
  latitude?: number | string;
  longitude?: number | string;
}

/** A store of the store locator. */
export interface PhysicalStore {
  /** The store's identifier. */
  storeName: string;
  /** The first entry contains the name to display. */
  Description?: { displayStoreName: string }[];
  /** The first entry contains the opening hours as HTML. */
  Attribute?: { value: string }[];
  telephone1?: string;
  addressLine?: string[];
  postalCode?: string;
  city?: string;
  stateOrProvinceName?: string;
  country?: string;
  latitude: string;
  longitude: string;
  /** Kilometres from the requested position. */
  distance?: string;
}

export interface StoreLocatorAnswer {
  /** "0" when there are none. */
  recordSetCount: number | string;
  PhysicalStore?: PhysicalStore[];
  /** The requested store and position, added by the facade. */
  storeId?: StoreId;
  currentCoords?: Position;
}

/** Opening hours of one day, "lunes" to "domingo", as "hh:mm AM". */
export interface DayHours {
  day: string;
  openAt: string;
  closeAt: string;
}

/** A store that has a SKU in stock. */
export interface StoreWithStock {
  id: string;
  name: string;
  /** Kilometres. */
  distance: number | string;
  /** Units. */
  stock?: number | string;
  lat: number | string;
  lon: number | string;
  /** The server's text if the facade couldn't parse it. */
  hours?: DayHours[] | string;
  [field: string]: unknown;
}

/** The stock of a product in one store and in the stores around it. */
export interface ProductAvailability {
  /** The SKUs that the store has in stock. */
  partNumbers?: string[];
  productsNotAvailable?: {
    partNumber: string;
    /** "Con Existencia": other stores have it in stock. */
    status: string;
    physicalStores?: StoreWithStock[];
  }[];
}

/** Asks which stores of a city have a SKU in stock. */
export interface StoreStockRequest {
  sku: string;
  state: string;
  city: string;
  showBy: '0' | '1';
}

export interface InventoryStore {
  response: { data?: { name: string; quantity: number | string; latitud: string; longitud: string }[] };
  msg?: string;
}
