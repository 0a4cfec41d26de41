import { inject } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { TranslateProvider } from '@services/foundation/translate';
import { imageOperations } from '@services/shop/images';
import { concatMap, from, map, type Observable, of, scan, startWith } from 'rxjs';

interface Pictures {
  pictures: string[];
  /** True when no more pictures will follow. */
  complete: boolean;
}

/**
 * Returns a function that finds a product's pictures. They are listed in the product's data, or their addresses are
 * built from its part number. In the second case, only addresses that exist are used.
 */
export function productPictures() {
  const api = inject(ApiResourcesProvider);
  const images = imageOperations();
  const translate = inject(TranslateProvider);

  return (product: CatalogEntryView): Observable<Pictures> => {
    if (!images.buildsAddresses()) return of({ pictures: named(product), complete: true });
    const count = Math.max(1, translate.number('cantidad-carga-de-imagenes-de-url-construida') ?? 1);
    const addresses = Array.from({ length: count }, (_, index) => images.builtImgProducto(product, index + 1));
    return from(addresses).pipe(
      concatMap((address) => api.head(address)),
      scan((found, address) => [...found, address], [] as (string | null)[]),
      map((answers) => ({ pictures: answers.flatMap((each) => each ?? []), complete: answers.length === count })),
      // Show the first picture without waiting for the check. The page handles a missing picture itself.
      startWith({ pictures: addresses.slice(0, 1), complete: false }),
    );
  };
}

function named({ attachments, thumbnail }: CatalogEntryView): string[] {
  if (!attachments) return thumbnail ? [thumbnail] : [];
  return attachments.flatMap(({ usage, identifier }) => (usage === 'ANGLEIMAGES_FULLIMAGE' && identifier) || []);
}
