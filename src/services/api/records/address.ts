/** An address in the customer's address book. */
export interface PersonContact {
  /** The name that identifies the address on the commerce server. */
  nickName: string;
  firstName?: string;
  lastName?: string;
  /** The entry with the key "addressField1" contains the second surname. */
  attributes?: { key: string; value: string }[];
  /** "Shipping", "Billing" or "ShippingAndBilling". */
  addressType?: string;
  /** Three lines: street, outside number and inside number joined by "|"; neighbourhood; tax id. */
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
  /** The first entry contains the name to display. */
  Description?: { shortDescription: string }[];
}

export interface GeoNodes {
  GeoNode: GeoNode[];
}
