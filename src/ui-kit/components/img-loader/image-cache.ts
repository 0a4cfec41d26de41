const CLEARED = 'image-cache-cleared';

/**
 * Pictures are in the browser's own cache, which the app can't clear. Instead, each call adds a new number to their
 * addresses, so that the browser loads them again.
 */
export function clearImageCache(): void {
  // The first call comes with the first dictionary. Nothing needs clearing then, so the number starts at 0
  localStorage.setItem(CLEARED, String(Number(localStorage.getItem(CLEARED) ?? -1) + 1));
}

export function cachedAddress(address: string): string {
  const cleared = Number(localStorage.getItem(CLEARED) ?? 0);
  // An address with a query stays as it is, because the query may be signed
  return cleared && /^(https?:|\/)/.test(address) && !address.includes('?') ? `${address}?v=${cleared}` : address;
}
