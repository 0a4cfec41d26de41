import { AppConstants } from './constants';
import { environment } from './config';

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
  const texts = Object.entries(flattenObj(record ?? {})).map(([key, value]) => [key, String(value)]);
  return new URLSearchParams(texts).toString();
}

/** Whether the text is a full address that a browser may open. */
export function isValidHttpUrl(text: string): boolean {
  try {
    return ['http:', 'https:'].includes(new URL(text).protocol);
  } catch {
    return false;
  }
}

/** The device's name of a notification's icon. */
export function getDefaultLargeIcon(icon?: string | null): string {
  return !icon || icon === 'icon_default' ? 'res://icon_default' : icon;
}

/** How a chain looks, and where its news and banners are found. */
export interface CustomUI {
  logo: string;
  bar_color: string;
  ubicacion: 'Home' | 'ZuveDederu';
}

/** The look of the chain with this store id; nothing for any other id. */
export function getCustomUI(storeId: string | number | null = null): CustomUI | undefined {
  switch (String(storeId)) {
    case environment.ecommerce.storeIdQuenforta:
      return { logo: AppConstants.LOGO_QUENFORTA, bar_color: '#00109d', ubicacion: AppConstants.UBICACION_HOME };
    case environment.ecommerce.storeIdKzstreet:
      return { logo: AppConstants.LOGO_KZSTREET, bar_color: '#fdd303', ubicacion: AppConstants.UBICACION_HOME_STREET };
    default:
      return undefined;
  }
}
