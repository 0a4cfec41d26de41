import { catchError, forkJoin, map, type Observable, of, switchMap } from 'rxjs';
import { askAgain } from '../errors';
import type { Order } from '../records/cart';
import type { CatalogEntryView } from '../records/catalogue';
import type { StoreId } from '../records/store';
import { catalogueOperations } from './catalogue';
import type { ApiFrame } from './frame';

/**
 * Adds the product data to each line of the order that `request` returns. A line stays without it if its product is no
 * longer in the catalogue, or if the product or its price can't be loaded now. The products that are probably in the
 * order, `expected`, are asked for together with it.
 */
export function withProducts<T extends Order | null>(
  api: ApiFrame,
  request: Observable<T>,
  storeId?: StoreId | null,
  expected: string[] = [],
): Observable<T> {
  const load = (ids: string[]): Observable<CatalogEntryView[]> =>
    ids.length
      ? catalogueOperations(api)
          .findProductsByIds(ids, storeId)
          .pipe(
            askAgain(),
            map(({ catalogEntryView = [] }) => catalogEntryView),
            catchError(() => of([])),
          )
      : of([]);
  return forkJoin([request, load(expected)]).pipe(
    switchMap(([order, early]) => {
      const ids = productIdsOf(order).filter((id) => !expected.includes(id));
      return load(ids).pipe(map((late) => order && withEntries(order, [...early, ...late])));
    }),
  );
}

export const productIdsOf = (order: Pick<Order, 'orderItem'> | null) =>
  order?.orderItem?.map(({ productId }) => productId) ?? [];

function withEntries<T extends Order>(order: T, entries: CatalogEntryView[]): T {
  // Without `productoElectronico`, a product may have the wrong price, and the sums of the order would be wrong.
  const products = entries.filter((entry) => entry.productoElectronico !== undefined);
  const entryOf = (id: string) => products.find(({ uniqueID }) => uniqueID === id);
  return {
    ...order,
    orderItem: order.orderItem?.map((line) => ({ ...line, catalogEntryView: entryOf(line.productId) })),
  };
}
