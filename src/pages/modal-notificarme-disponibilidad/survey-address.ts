import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { withoutAccents } from '@services/foundation/values';

/**
 * Returns the address of the form for a product. Returns null when the setting contains an address that isn't safe to
 * show in the app.
 */
export function surveyAddress(setting: string, product: CatalogEntryView, storeId: StoreId): string | null {
  const first = (name: string) => {
    const attribute = product.attributes?.find(({ identifier }) => identifier === name);
    return withoutAccents(attribute?.values?.[0]?.identifier);
  };
  const about = [product.partNumber, storeId, `${first('Genero')}-${first('Familia')}`].map(encodeURIComponent);
  const address = [setting.replace(/\/+$/, ''), ...about, 'origen:app'].join('/');
  const { protocol, origin, href } = new URL(address, document.baseURI);
  return protocol === 'https:' || origin === location.origin ? href : null;
}
