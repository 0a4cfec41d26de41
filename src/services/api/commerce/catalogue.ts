/*
 * Builds the requests for products, categories, departments, prices and online stock. Product and
 * category lookups go to the search server, the others to the commerce server. The two helpers at
 * the top write lists of ids into the URL already encoded, so their results go into plain template
 * strings and not into the `path` tag, which would encode them again. With `useCache`, a stream
 * can emit twice: the cached answer, then the fresh one.
 */
import { type Observable, catchError, map, of, take } from 'rxjs';
import type {
  CategoriesAnswer,
  DepartmentsAnswer,
  EntitledPrices,
  OnlineStock,
  ProductListQuery,
  ProductsAnswer,
} from '../records/catalogue';
import type { StoreId } from '../records/store';
import { type CommerceClient, path } from './client';
import { listQuery } from './search';

/**
 * Gives one parameter per id: `['1', 'a&b']` becomes `id=1&id=a%26b`. An empty list gives an empty
 * string.
 */
const idQuery = (ids: string[], name = 'id') => ids.map((id) => `${name}=${encodeURIComponent(id)}`).join('&');
/**
 * Encodes each id but leaves the commas between them as separators: `['1', 'a,b']` becomes
 * `1,a%2Cb`.
 */
const idList = (ids: string[]) => ids.map(encodeURIComponent).join(',');

export function catalogueResources(client: CommerceClient) {
  return {
    findProductsByCategory(categoryId: string, query: ProductListQuery = {}): Observable<ProductsAnswer> {
      const { suffix, parameters } = listQuery(query);
      // The suffix is appended after the tag has run, so `path` doesn't encode it.
      return client._get({ url: path`productview/byCategory/${categoryId}` + suffix, search: true }, { parameters });
    },
    findProductsByIds(ids: string[] = [], storeId?: StoreId | null): Observable<ProductsAnswer> {
      return client._get({ url: `productview/byIds?${idQuery(ids)}`, search: true, storeId });
    },
    findProductByPartNumber(
      partNumber: string,
      useCache = false,
      storeId?: StoreId | null,
    ): Observable<ProductsAnswer | null> {
      return client._get({ url: path`productview/${partNumber}`, search: true, useCache, storeId });
    },
    findProductById(id: string, useCache = false, storeId?: StoreId | null): Observable<ProductsAnswer | null> {
      return client._get({ url: path`productview/byId/${id}`, search: true, useCache, storeId });
    },

    /** Emits the cached categories first, then the fresh ones if they differ. Don't wait for completion. */
    findCategoryByUniqueIds(ids: string[], storeId?: StoreId | null): Observable<CategoriesAnswer> {
      return client._get({ url: `categoryview/byIds?${idQuery(ids)}`, search: true, storeId, useCache: true });
    },
    /** Like `findCategoryByUniqueIds`, for all top categories and their subcategories. */
    findTopCategories(storeId?: StoreId | null): Observable<CategoriesAnswer> {
      return client._get({
        url: path`categoryview/@top?depthAndLimit=${'-1,-1,-1,-1'}`,
        search: true,
        storeId,
        useCache: true,
      });
    },

    /** Returns the product code, which is stored in an extra field of the entry, or "-" when it can't be read. */
    GetCatentryField4(catentryId: string, useCache = false, storeId?: StoreId | null): Observable<{ field4: string }> {
      // The body has no `payload` field, so the client forms the cache key from the whole body,
      // which keeps the entries apart. `take(1)` ends the stream after a cached answer, but the
      // request still goes on and refreshes the cache for the next call. A missing `response` is
      // parsed as `null` and ends in the same "-" as a failure.
      const url = 'GetCatentryField4';
      return client
        ._post<{ response?: string }>({ url, useCache, cacheKey: url, reads: true, storeId }, { body: { catentryId } })
        .pipe(
          take(1),
          map((answer) => JSON.parse(answer.response ?? 'null') ?? { field4: '-' }),
          catchError(() => of({ field4: '-' })),
        );
    },
    findProductsDepartmentsByIds(
      ids: string[],
      useCache = false,
      storeId?: StoreId | null,
    ): Observable<DepartmentsAnswer | null> {
      return client._get({ url: `department/findbyIds?catentries=${idList(ids)}`, useCache, storeId });
    },
    findPriceByCatalogEntryId(
      ids: string[],
      useCache = false,
      storeId?: StoreId | null,
    ): Observable<EntitledPrices | null> {
      // A GET is cached under its URL, so writing the language into it gives each language its own
      // entry.
      return client._get({
        url: `price?langId=${client.langId}&q=byCatalogEntryIds&${idQuery(ids, 'catalogEntryId')}`,
        useCache,
        storeId,
      });
    },
    getInventoryAvailabilityByProductId(ids: string[], storeId?: StoreId | null): Observable<OnlineStock> {
      return client._get({ url: `inventoryavailability/${idList(ids)}`, storeId });
    },
  };
}
