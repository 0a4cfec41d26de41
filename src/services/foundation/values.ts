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
