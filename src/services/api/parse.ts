/** Parses a response. Returns null for an empty one. */
export function parse<T>(text: string): T | null {
  return text ? ((withoutNulls(JSON.parse(text)) ?? null) as T | null) : null;
}

/** The servers send null for what they don't know. The app treats such a field like one that is missing. */
function withoutNulls(value: unknown): unknown {
  if (Array.isArray(value)) {
    const items = value.map(withoutNulls);
    // In a list of texts, such as the lines of an address, each has its place.
    const isText = items.some((item) => typeof item === 'string');
    return isText ? items.map((item) => item ?? '') : items.filter((item) => item !== undefined);
  }
  if (value === null || typeof value !== 'object') return value ?? undefined;
  const fields = Object.entries(value).map(([name, field]) => [name, withoutNulls(field)] as const);
  return Object.fromEntries(fields.filter(([, field]) => field !== undefined));
}
