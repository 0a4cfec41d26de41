import type { Coordinates } from '@platform/location';
import { settings } from '../../settings';
import type { PersonContact } from '../api/records/address';
import type { Order } from '../api/records/cart';
import type { Person, PersonAttribute } from '../api/records/person';
import { AppConstants } from './constants';
import { bytes, hex } from './digest';

// Checks

/** True for any number, for `true`, and for every text, list or record that isn't empty. */
export function isValid(value: unknown): boolean {
  if (typeof value === 'boolean') return value;
  if (typeof value === 'number') return true;
  return value !== null && value !== undefined && Object.keys(value).length > 0;
}

// Addresses and queries

/** Returns the record without nesting: `{ a: { b: 1 } }` becomes `{ 'a.b': 1 }`. */
export function flattenObj(record: object): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(record).flatMap(([key, value]) => {
      if (value === null) return [];
      if (typeof value !== 'object' || Array.isArray(value)) return [[key, value]];
      return Object.entries(flattenObj(value)).map(([inner, each]) => [`${key}.${inner}`, each]);
    }),
  );
}

/** Returns the record as a query string. */
export function objToQuery(record?: object | null): string {
  const values = Object.entries(flattenObj(record ?? {})).filter(([, value]) => value !== undefined);
  return new URLSearchParams(values.map(([key, value]) => [key, String(value)])).toString();
}

/** Decodes a part of a URL. Returns it unchanged if it isn't encoded correctly. */
export function decoded(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return part;
  }
}

/** Whether the text is a complete http or https address. */
export function isValidHttpUrl(text: string): boolean {
  try {
    return ['http:', 'https:'].includes(new URL(text).protocol);
  } catch {
    return false;
  }
}

// Money and numbers

/**
 * Converts an amount to whole cents, so that money can be compared and added exactly. Returns NaN if it isn't an
 * amount.
 */
export function toCents(amount: string | number | null | undefined): number {
  const value = Number(typeof amount === 'string' ? amount.replace(/[$,\s]/g, '') || NaN : (amount ?? NaN));
  // Rounding to 15 digits removes the error of binary fractions: 1.005 * 100 is 100.49999999999999
  const cents = Math.round(Number((Math.abs(value) * 100).toPrecision(15)));
  return value < 0 && cents ? -cents : cents;
}

/**
 * Formats an amount like "$1,234.50". The pattern can leave out "$", "," and the decimals. With the pattern "0%", 0.25
 * becomes "25%". Returns "-" if it isn't an amount.
 */
export function formatNumber(amount: string | number | null | undefined, pattern = '$0,0.00'): string {
  const cents = toCents(amount);
  if (!Number.isFinite(cents)) return '-';
  if (pattern === '0%') return `${cents}%`;
  const digits = (Math.abs(cents) / 100).toFixed(pattern.includes('.') ? 2 : 0);
  const grouped = pattern.includes(',') ? digits.replace(/\B(?=(\d{3})+(\.|$))/g, ',') : digits;
  return (cents < 0 ? '-' : '') + (pattern.startsWith('$') ? '$' : '') + grouped;
}

/** Returns the number of pieces in an order. */
export function getCountItems(order?: Pick<Order, 'orderItem'> | null): number {
  return (order?.orderItem ?? []).reduce((count, { quantity }) => count + (Number(quantity) || 0), 0);
}

/** Returns the distance between two points in a straight line. */
export function getDistanceBetweenPoints(from: Coordinates, to: Coordinates, unit = 'miles'): number {
  const radius = { miles: 3958.8, km: 6371 }[unit] ?? NaN;
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const square =
    Math.sin(radians(to.lat - from.lat) / 2) ** 2 +
    Math.cos(radians(from.lat)) * Math.cos(radians(to.lat)) * Math.sin(radians(to.lng - from.lng) / 2) ** 2;
  return 2 * radius * Math.asin(Math.sqrt(square));
}

// Cards

/** Returns the prefix and the card's last four digits or, with "unmask", the whole number in groups of four. */
export function hideCard(number: string, mode: string | null = null, prefix: string | null = null): string {
  if (mode === 'unmask') return (number.match(/.{1,4}/g) ?? []).join(' - ');
  return (prefix ?? '') + number.slice(12, 16);
}

/**
 * Converts a picked expiry date such as "2027-05" to the month "5" and the year "27", which payment gateways need, and
 * to the text "05 / 27", as it is written on a card.
 */
export function cardExpiry(picked: string): { month: string; year: string; text: string } {
  const [year = '', month = ''] = picked.split('-');
  return { month: String(Number(month)), year: year.slice(-2), text: `${month} / ${year.slice(-2)}` };
}

/** Telephone numbers and postal codes may have been written in several ways, such as "C.P. 06700". */
export const digitsOf = (text: string | number | null | undefined): string => String(text ?? '').replace(/\D/g, '');

/** Whether the check digit of a card number is correct. */
export function luhnCheckCreditCard(digits: string): boolean {
  if (!/^\d+$/.test(digits)) return false;
  const doubled = [0, 2, 4, 6, 8, 1, 3, 5, 7, 9];
  const sum = [...digits].reverse().reduce((total, digit, at) => total + (at % 2 ? doubled[+digit] : +digit), 0);
  return sum > 0 && sum % 10 === 0;
}

// Persons

type Named = Partial<Pick<Person, 'firstName' | 'lastName'>> & {
  attributes?: Person['attributes'] | PersonContact['attributes'];
};

export function secondLastName(person: Named): string | undefined {
  const attributes = (person.attributes ?? []) as {
    contactInfoAttrKey?: string;
    contactInfoAttrValue?: string;
    key?: string;
    value?: string;
  }[];
  const found = attributes.find(({ contactInfoAttrKey, key }) =>
    [contactInfoAttrKey, key].includes(AppConstants.ATTR_SECOND_LAST_NAME),
  );
  return found?.contactInfoAttrValue || found?.value;
}

/** Returns a person's attributes with a new second surname. An address stores the surname in a different format. */
export function withSurname(attributes: PersonAttribute[] = [], surname = ''): PersonAttribute[] {
  const key = AppConstants.ATTR_SECOND_LAST_NAME;
  const own = attributes.find(({ contactInfoAttrKey }) => contactInfoAttrKey === key);
  const changed = { ...own, contactInfoAttrKey: key, contactInfoAttrValue: surname };
  return own ? attributes.map((each) => (each === own ? changed : each)) : [...attributes, changed];
}

/** Whether an address has no name. The servers then use a number. */
export const isUnnamed = (nickName = ''): boolean => Number.isInteger(Number(nickName));

const joined = (...words: (string | undefined)[]) => words.filter(Boolean).join(' ');

/** Returns the first name and both surnames, as far as they are known, or "Invitado" for a guest. */
export function getNombreCompleto(person?: Named | null): string {
  const name = person && joined(person.firstName?.trim(), person.lastName?.trim(), secondLastName(person));
  return name || 'Invitado';
}

/**
 * Returns the date of birth as "YYYY-MM-DD", or an empty text if it isn't known. It is cut from the server's text,
 * because a conversion could move it to another day in the phone's time zone.
 */
export function dayOfBirth({ dateOfBirth }: Pick<Person, 'dateOfBirth'>): string {
  return /^\d{4}-\d\d-\d\d/.exec(dateOfBirth ?? '')?.[0] ?? '';
}

export function getFullLastName(person: Named): string {
  return joined(person.lastName?.trim(), secondLastName(person));
}

/** Returns the user type for the web services. It depends on the customer numbers that the user has. */
export function getTipoIdUser(person?: Pick<Person, 'fax1' | 'fax2'> | null): number {
  const { TIPO_USER_BOTH, TIPO_USER_KZVALE, TIPO_USER_CLUB_CARD, TIPO_USER_NONE } = AppConstants;
  if (isValid(person?.fax1)) return isValid(person?.fax2) ? TIPO_USER_BOTH : TIPO_USER_KZVALE;
  return isValid(person?.fax2) ? TIPO_USER_CLUB_CARD : TIPO_USER_NONE;
}

/**
 * Returns the shop password of a Facebook account. It is calculated from the account's id and a secret key, so the id
 * alone isn't enough to find it out.
 */
export async function generateLogonPasswordByFacebookId(id: string): Promise<string> {
  const algorithm = { name: 'HMAC', hash: 'SHA-256' };
  const key = await crypto.subtle.importKey('raw', bytes(settings.socialPasswordKey), algorithm, false, ['sign']);
  const digest = await crypto.subtle.sign('HMAC', key, bytes(id));
  // Passwords need a letter and a digit. "Kz1" makes sure of both.
  return 'Kz1' + hex(digest.slice(0, 14));
}

// Texts and pictures

/** Returns the text with its first letter in upper case and the rest in lower case. */
export function capitalised(text?: string | null): string {
  return text ? text[0].toUpperCase() + text.slice(1).toLowerCase() : '';
}

/** Removes accents, for URLs and comparisons. */
export function withoutAccents(text?: string | null): string {
  return (text ?? '').normalize('NFD').replace(/\p{M}/gu, '');
}

/** Escapes a text for use in HTML. */
export function escaped(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}

/** Returns the name under which the phone finds the icon of a notification. */
export function getDefaultLargeIcon(icon?: string | null): string {
  return !icon || icon === 'icon_default' ? 'res://icon_default' : icon;
}

export const wait = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));
