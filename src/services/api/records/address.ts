/** An address of the customer's address book. */
export interface PersonContact {
  /** The address's key on the commerce server. */
  nickName: string;
  firstName?: string;
  lastName?: string;
  /** The entry keyed "addressField1" holds the second surname. */
  attributes?: { key: string; value: string }[];
  /** "Shipping", "Billing" or "ShippingAndBilling". */
  addressType?: string;
  /** Street, outside number and inside number joined by "|"; the neighbourhood; the tax id. */
  addressLine?: string[];
  zipCode?: string;
  city?: string;
  state?: string;
  country?: string;
  phone1?: string;
  email1?: string;
  addressId?: string;
  /** "true" for the customer's main address, else "false". */
  primary?: string;
}

export interface PersonContacts {
  contact?: PersonContact[];
}

/** One neighbourhood of a postal code. */
export interface Neighbourhood {
  Asentamiento: string;
  Estado: string;
  /** May be empty. */
  Ciudad: string;
  Municipio: string;
}

/** A country, a state or a city. */
export interface GeoNode {
  uniqueID: string;
  name: string;
  /** The first entry holds the name to show. */
  Description?: { shortDescription: string }[];
}

export interface GeoNodes {
  GeoNode: GeoNode[];
}
