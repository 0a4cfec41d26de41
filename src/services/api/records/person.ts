import type { PersonContact } from './address';
import type { ClubkzBalance, ClubkzPuntosBalance } from './loyalty';

/**
 * The commerce server's response to a login, a registration or a guest login. The app stores all of its fields, because
 * every authenticated commerce request sends them as headers.
 */
export interface UserIdentity {
  userId: string;
  WCToken?: string;
  WCTrustedToken?: string;
  personalizationID?: string;
  /** Only set for a remembered sign-in, where it replaces the two tokens. */
  Authorization?: string;
  /** The replaced tokens, for the web services. Requests to the commerce server send only the fields with a text. */
  tokens?: Pick<UserIdentity, 'WCToken' | 'WCTrustedToken'>;
  [field: string]: unknown;
}

/** What a customer signs in with. */
export interface LogonCredentials {
  /** The e-mail address. */
  logonId: string;
  /** For a social account, the password is derived from the account's id. */
  logonPassword: string;
  facebookId?: string;
  appleId?: string;
  /** Both contain the new password when the old one has expired. */
  logonPasswordNew?: string;
  logonPasswordVerify?: string;
}

/** The user's profile at the social network that they sign in with. */
export interface SocialProfile {
  id: string;
  email?: string;
  first_name?: string;
  middle_name?: string;
  last_name?: string;
}
export type SocialNetwork = 'facebook' | 'appleid';

export interface PersonAttribute {
  /** "addressField1" for the second surname. */
  contactInfoAttrKey?: string;
  contactInfoAttrValue?: string;
  /** Only in the first attribute: the shoe size chosen in the profile. */
  pProfileAttrValue?: string;
}

/** The signed-in customer. For a guest, only `userId` is set. */
export interface Person {
  userId: string;
  /** The sign-in e-mail. */
  logonId?: string;
  firstName?: string;
  lastName?: string;
  attributes?: PersonAttribute[];
  email1?: string;
  phone1?: string;
  dateOfBirth?: string;
  /** "Unspecified" when unknown. */
  gender?: string;
  /** The voucher customer number of the store credit. */
  fax1?: string;
  /** The number of the store card. */
  fax2?: string;

  /** The customer's own address, which is the first entry of the address book. */
  addressLine?: string[];
  zipCode?: string;
  city?: string;
  state?: string;
  country?: string;
  nickName?: string;
  addressType?: string;
  addressId?: string;
  primary?: string;

  /** The address list, as last loaded by the shipping step. The payment looks up the payer's address in it. */
  contact?: PersonContact[];
  /** What the customer has typed for a new address, here or as a guest, until they save one. */
  typedAddress?: PersonContact;

  clubkzBalance?: ClubkzBalance | null;
  clubkzPuntosBalance?: ClubkzPuntosBalance;
  /** Both are set by the cart and the checkout. */
  clubkzBalanceCheckoutCardType?: '1' | '2';
}

/** Registers the current user, guest or customer, with the web services. */
export interface WebAppUserRegistration {
  user_id: string;
  aplicacion: 'kz';
  /** The push service's id of this device. */
  player_id?: string;
  id_tipouser?: number;
  login_historico?: string;
  ciudad?: string;
  estado?: string;
  authorization_basic?: string;
  foto_perfil?: string;
  appleid_user?: string;
  appleid_email?: string;
  topic_id?: string;
  [field: string]: unknown;
}

/** The web services' response to `WebAppUserRegistration`. */
export interface PersonWebApp {
  imagenes?: { foto?: { perfil?: { base64: string }[] } };
  [field: string]: unknown;
}
