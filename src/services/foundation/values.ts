import type { Coordinates } from '@platform/location';
import { settings } from '../../settings';
import type { PersonContact } from '../api/records/address';
import type { Order } from '../api/records/cart';
import type { Person } from '../api/records/person';
import { AppConstants } from './constants';
import { bytes, hex } from './digest';

// Tests and copies

/** Whether there is something: any number, true, and every text, list or record that isn't empty. */
export function isValid(value: unknown): boolean {
  if (typeof value === 'boolean') return value;
  if (typeof value === 'number') return true;
  return value !== null && value !== undefined && Object.keys(value).length > 0;
}

/** A deep copy of what JSON can hold. */
export function cloneJson<T>(value: T): T {
  return value === undefined ? value : JSON.parse(JSON.stringify(value));
}

/** A copy without the entries of these names, at any depth. */
export function omitDeep<T>(value: T, keys: readonly string[]): T {
  if (Array.isArray(value)) return value.map((each) => omitDeep(each, keys)) as T;
  if (!value || Object.prototype.toString.call(value) !== '[object Object]') return value;
  const kept = Object.entries(value).filter(([key]) => !keys.includes(key));
  return Object.fromEntries(kept.map(([key, each]) => [key, omitDeep(each, keys)])) as T;
}

// Addresses and queries

/** A record without nesting: the keys of inner records follow the outer key and a dot. */
export function flattenObj(record: object): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(record).flatMap(([key, value]) => {
      if (value === null) return [];
      if (typeof value !== 'object' || Array.isArray(value)) return [[key, value]];
      return Object.entries(flattenObj(value)).map(([inner, each]) => [`${key}.${inner}`, each]);
    }),
  );
}

/** The record as a form-encoded query text. */
export function objToQuery(record?: object | null): string {
  const values = Object.entries(flattenObj(record ?? {})).filter(([, value]) => value !== undefined);
  return new URLSearchParams(values.map(([key, value]) => [key, String(value)])).toString();
}

/** The text that a part of an address stands for; one that isn't encoded stays as it is. */
export function decoded(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return part;
  }
}

/** Whether the text is a full address that a browser may open. */
export function isValidHttpUrl(text: string): boolean {
  try {
    return ['http:', 'https:'].includes(new URL(text).protocol);
  } catch {
    return false;
  }
}

// Money and numbers

/** An amount in whole cents, in which money is compared and summed. Not a number when the text is none. */
export function toCents(amount: string | number | null | undefined): number {
  const value = Number(typeof amount === 'string' ? amount.replace(/[$,\s]/g, '') || NaN : (amount ?? NaN));
  // 15 digits cut off what binary fractions add: 1.005 * 100 is 100.49999999999999
  const cents = Math.round(Number((Math.abs(value) * 100).toPrecision(15)));
  return value < 0 && cents ? -cents : cents;
}

/**
 * An amount as "$1,234.50"; the pattern may leave out "$", "," and the decimals, and "0%" writes a share of one.
 * What isn't an amount reads "-".
 */
export function formatNumber(amount: string | number | null | undefined, pattern = '$0,0.00'): string {
  const cents = toCents(amount);
  if (!Number.isFinite(cents)) return '-';
  if (pattern === '0%') return `${cents}%`;
  const digits = (Math.abs(cents) / 100).toFixed(pattern.includes('.') ? 2 : 0);
  const grouped = pattern.includes(',') ? digits.replace(/\B(?=(\d{3})+(\.|$))/g, ',') : digits;
  return (cents < 0 ? '-' : '') + (pattern.startsWith('$') ? '$' : '') + grouped;
}

/** How many pieces an order holds. */
export function getCountItems(order?: Pick<Order, 'orderItem'> | null): number {
  return (order?.orderItem ?? []).reduce((count, { quantity }) => count + Number(quantity), 0);
}

/** The way between two points as the crow flies. */
export function getDistanceBetweenPoints(from: Coordinates, to: Coordinates, unit = 'miles'): number {
  const radius = { miles: 3958.8, km: 6371 }[unit] ?? NaN;
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const square =
    Math.sin(radians(to.lat - from.lat) / 2) ** 2 +
    Math.cos(radians(from.lat)) * Math.cos(radians(to.lat)) * Math.sin(radians(to.lng - from.lng) / 2) ** 2;
  return 2 * radius * Math.asin(Math.sqrt(square));
}

// Cards

/** The card's last four digits behind the prefix or, with "unmask", the whole number in groups of four. */
export function hideCard(number: string, mode: string | null = null, prefix: string | null = null): string {
  if (mode === 'unmask') return (number.match(/.{1,4}/g) ?? []).join(' - ');
  return (prefix ?? '') + number.slice(12, 16);
}

/** A picked expiry, "2027-05", as gateways take it, month "5" and year "27", and as a card shows it, "05 / 27". */
export function cardExpiry(picked: string): { month: string; year: string; text: string } {
  const [year = '', month = ''] = picked.split('-');
  return { month: String(Number(month)), year: year.slice(-2), text: `${month} / ${year.slice(-2)}` };
}

/** Whether the check digit of a card number is right. */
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

const joined = (...words: (string | undefined)[]) => words.filter(Boolean).join(' ');

/** First name and both surnames; "Invitado" for a guest. */
export function getNombreCompleto(person?: Named | null): string {
  const firstName = person?.firstName?.trim();
  const lastName = person?.lastName?.trim();
  return person && firstName && lastName ? joined(firstName, lastName, secondLastName(person)) : 'Invitado';
}

/** "YYYY-MM-DD" as the server wrote it, in whatever time zone the phone is; empty when it isn't known. */
export function dayOfBirth({ dateOfBirth }: Pick<Person, 'dateOfBirth'>): string {
  return /^\d{4}-\d\d-\d\d/.exec(dateOfBirth ?? '')?.[0] ?? '';
}

/** Both surnames. */
export function getFullLastName(person: Named): string {
  return joined(person.lastName?.trim(), secondLastName(person));
}

/** How the web services class a user: by the customer numbers that he has. */
export function getTipoIdUser(person?: Pick<Person, 'fax1' | 'fax2'> | null): number {
  const { TIPO_USER_BOTH, TIPO_USER_KZVALE, TIPO_USER_CLUB_CARD, TIPO_USER_NONE } = AppConstants;
  if (isValid(person?.fax1)) return isValid(person?.fax2) ? TIPO_USER_BOTH : TIPO_USER_KZVALE;
  return isValid(person?.fax2) ? TIPO_USER_CLUB_CARD : TIPO_USER_NONE;
}

/** The commerce password of a Facebook account. Only who holds the key can tell it from the account's id. */
export async function generateLogonPasswordByFacebookId(id: string): Promise<string> {
  const algorithm = { name: 'HMAC', hash: 'SHA-256' };
  const key = await crypto.subtle.importKey('raw', bytes(settings.socialPasswordKey), algorithm, false, ['sign']);
  const digest = await crypto.subtle.sign('HMAC', key, bytes(id));
  // The start makes sure of the letter and the digit that a password needs
  return 'Kz1' + hex(digest.slice(0, 14));
}

// Looks

/** First letter large, the rest small. */
export function capitalised(text = ''): string {
  return text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
}

/** The text without its accents, as addresses and comparisons need it. */
export function withoutAccents(text = ''): string {
  return text.normalize('NFD').replace(/\p{M}/gu, '');
}

/** The text as markup shows it, whatever it holds. */
export function escaped(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}

/** The device's name of a notification's icon. */
export function getDefaultLargeIcon(icon?: string | null): string {
  return !icon || icon === 'icon_default' ? 'res://icon_default' : icon;
}

/** Whether a picture is there to be seen. */
export function imgLoaded(image: HTMLImageElement): boolean {
  return image.complete && image.naturalHeight !== 0;
}

export const wait = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));
