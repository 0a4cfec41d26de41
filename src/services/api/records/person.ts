import type { PersonContact } from './address';
import type { ClubkzBalance, ClubkzPuntosBalance } from './loyalty';

/**
 * The commerce server's answer to a log-in, a sign-up or a guest log-in, kept
 * whole: its fields are the headers of every authenticated commerce call.
 */
export interface UserIdentity {
  userId: string;
  WCToken?: string;
  WCTrustedToken?: string;
  personalizationID?: string;
  /** Only of a remembered sign-in, where it takes the place of the two tokens. */
  Authorization?: string;
  [field: string]: string | undefined;
}

/** What a customer signs in with. */
export interface LogonCredentials {
  /** The e-mail. */
  logonId: string;
  /** That of a social account is made from the account's id. */
  logonPassword: string;
  facebookId?: string;
  appleId?: string;
  /** Both take the place of a password that has expired. */
  logonPasswordNew?: string;
  logonPasswordVerify?: string;
}

/** What a social network tells of who signs in with it. */
export interface SocialProfile {
  id: string;
  email?: string;
  first_name?: string;
  middle_name?: string;
  last_name?: string;
}
export type SocialNetwork = 'facebook' | 'appleid';

export interface PersonAttribute {
  /** "addressField1" marks the second surname. */
  contactInfoAttrKey?: string;
  contactInfoAttrValue?: string;
  /** Of the first attribute: the shoe size chosen in the profile. */
  pProfileAttrValue?: string;
}

/** The signed-in customer. A guest's record holds only `userId`. */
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
  /** "Unspecified" stands for none. */
  gender?: string;
  /** The voucher customer number of the store credit. */
  fax1?: string;
  /** The number of the store card. */
  fax2?: string;

  /** The person's own address, the first entry of the address book. */
  addressLine?: string[];
  zipCode?: string;
  city?: string;
  state?: string;
  country?: string;
  nickName?: string;
  addressType?: string;
  addressId?: string;
  primary?: string;

  /** The address list as the shipping step last read it; the payment looks the payer's address up in it. */
  contact?: PersonContact[];

  clubkzBalance?: ClubkzBalance | null;
  clubkzPuntosBalance?: ClubkzPuntosBalance;
  /** Both are added by the cart and the checkout. */
  clubkzBalanceCheckout?: ClubkzBalance | ClubkzPuntosBalance | null;
  clubkzBalanceCheckoutCardType?: string;
}

/** How the web services know the current user, guest or member. */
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

/** The web services' answer to a registration. */
export interface PersonWebApp {
  imagenes?: { foto?: { perfil?: { base64: string }[] } };
  [field: string]: unknown;
}
