/** Parses a response. Returns null for an empty one. */
export function parse<T>(text: string): T | null {
  return text ? ((tidy(JSON.parse(text)) ?? null) as T | null) : null;
}

/** The names of the shop's ids, such as `productId` and `uniqueID`. Those of the web services are written `item_id`. */
const ID = /([a-z]Id|ID|^partNumber)$/;

/**
 * The servers send null for what they don't know. The app treats such a field like one that is missing. An id can arrive
 * as a number. In the app it's always a text, so that ids can be compared.
 */
function tidy(value: unknown, name = ''): unknown {
  if (Array.isArray(value)) {
    const items = value.map((item) => tidy(item, name));
    // In a list of texts, such as the lines of an address, each has its place.
    const isText = items.some((item) => typeof item === 'string');
    return isText ? items.map((item) => item ?? '') : items.filter((item) => item !== undefined);
  }
  if (typeof value === 'number' && ID.test(name)) return String(value);
  if (value === null || typeof value !== 'object') return value ?? undefined;
  const fields = Object.entries(value).map(([name, field]) => [name, tidy(field, name)] as const);
  return Object.fromEntries(fields.filter(([, field]) => field !== undefined));
}
