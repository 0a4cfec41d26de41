const CLEARED = 'image-cache-cleared';

/**
 * Pictures live in the browser's own cache, which also limits its size and age.
 * After a clearing their addresses carry its number, so that they are fetched anew.
 */
export function clearImageCache(): void {
  // The first one comes with the first dictionary, when there is nothing to clear yet
  localStorage.setItem(CLEARED, String(Number(localStorage.getItem(CLEARED) ?? -1) + 1));
}

export function cachedAddress(address: string): string {
  const cleared = Number(localStorage.getItem(CLEARED) ?? 0);
  // A query may be signed, and holds its own version then
  return cleared && /^(https?:|\/)/.test(address) && !address.includes('?') ? `${address}?v=${cleared}` : address;
}
