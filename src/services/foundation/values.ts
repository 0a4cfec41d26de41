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
