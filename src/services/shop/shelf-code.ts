import { decoded, isValidHttpUrl } from '@services/foundation/values';

/** What a shelf label's code names: one size or colour by its part number, or a product by its name in the web store. */
export interface ScannedProductRef {
  partNumber?: string;
  productName?: string;
}

/** Reads a product's address in the web store, or "store,part number". Null when the code names no product. */
export function readShelfCode(text: string): ScannedProductRef | null {
  if (!isValidHttpUrl(text)) return refTo({ partNumber: text.split(',')[1] });
  const { pathname, searchParams } = new URL(text);
  const [, partNumber] = [...searchParams].findLast(([name]) => /^(sku|partnumber)$/i.test(name)) ?? [];
  return refTo({ partNumber, productName: decoded(pathname.split('/').at(-1)!) });
}

/** Both go into the paths of requests, where dots alone would lead elsewhere. */
function refTo({ partNumber = '', productName = '' }: ScannedProductRef): ScannedProductRef | null {
  const [code, name] = [partNumber, productName].map((part) => (/^\.*$/.test(part.trim()) ? undefined : part.trim()));
  return code || name ? { partNumber: code, productName: name } : null;
}
