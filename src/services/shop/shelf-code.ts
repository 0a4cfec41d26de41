import { decoded, isValidHttpUrl } from '@services/foundation/values';

/**
 * The product that the code on a shelf label refers to: either one size or colour by its part number, or a product by
 * its name in the web store.
 */
export interface ScannedProductRef {
  partNumber?: string;
  productName?: string;
}

/**
 * Reads a code with a product's URL in the web store, or with "store,part number". Returns null if it contains no
 * product.
 */
export function readShelfCode(text: string): ScannedProductRef | null {
  if (!isValidHttpUrl(text)) return refTo({ partNumber: text.split(',')[1] });
  const { pathname, searchParams } = new URL(text);
  const [, partNumber] = [...searchParams].findLast(([name]) => /^(sku|partnumber)$/i.test(name)) ?? [];
  return refTo({ partNumber, productName: decoded(pathname.split('/').at(-1)!) });
}

/** Both values become part of request URLs, where "." or ".." would lead to another path. */
function refTo({ partNumber = '', productName = '' }: ScannedProductRef): ScannedProductRef | null {
  const [code, name] = [partNumber, productName].map((part) => (/^\.*$/.test(part.trim()) ? undefined : part.trim()));
  return code || name ? { partNumber: code, productName: name } : null;
}
