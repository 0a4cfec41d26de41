import { toCents } from '@services/foundation/values';
import { catchError, combineLatest, forkJoin, map, type Observable, of, switchMap, throwError, timeout } from 'rxjs';
import type {
  CatalogEntryView,
  CategoriesAnswer,
  DepartmentsAnswer,
  EntitledPrices,
  OnlineStock,
  ProductListQuery,
  ProductsAnswer,
} from '../records/catalogue';
import type { StoreId } from '../records/store';
import { TRANSPORT_HTTP, TRANSPORT_MODE, type TransportMode } from '../topics';
import type { ApiFrame } from './frame';
import { storesOperations } from './stores';

/** How long, in milliseconds, today's terms of payment may take before the last known ones are shown. */
const LONGEST_WAIT_FOR_TERMS = 1000;

type EntitledPrice = NonNullable<EntitledPrices['EntitledPrice']>[number];

/** Electronics are sold at a special price. The normal price is what they cost in total when paid fortnightly. */
function withElectronicsPrice(entry: CatalogEntryView, entitled?: EntitledPrice): CatalogEntryView {
  const price = entitled?.UnitPrice?.[0]?.price;
  if (!price) return entry;
  const { value, currency } = price;
  const offer = String(value);
  return {
    ...entry,
    precioTotalQuincenas: entry.price?.find(({ usage }) => usage === 'Offer')?.value,
    price: [
      { usage: 'Display', description: 'L', currency, value: entry['x_prices.field1'] || offer },
      { usage: 'Offer', description: 'I', currency, value: offer, contractId: entitled?.contractId },
    ],
  };
}

/**
 * `range` is a list like "6:1000,12:2500": number of payments and minimum price. The last entry whose minimum is
 * reached applies.
 */
function withInstalments(entry: CatalogEntryView, range: string): CatalogEntryView {
  const total = toCents(entry.precioTotalQuincenas);
  const reached = range
    .split(',')
    .map((pair) => pair.split(':'))
    .filter(([payments, minimum]) => Number(payments) > 0 && minimum && total >= toCents(minimum))
    .at(-1);
  if (!total || !reached) return entry;
  const quincenas = reached[0].trim();
  return { ...entry, quincenas, precioQuincenal: (Math.round(total / Number(quincenas)) / 100).toFixed(2) };
}

type Completion = (entry: CatalogEntryView) => CatalogEntryView;

const ids = (entries: CatalogEntryView[]) => entries.map((entry) => entry.uniqueID);

export function catalogueOperations(api: ApiFrame) {
  const { commerce } = api;
  const { onlineStore } = storesOperations(api);

  const findProductsDepartmentsByIds = (
    entryIds: string[],
    useCache = false,
    storeId?: StoreId | null,
  ): Observable<DepartmentsAnswer | null> =>
    api.answer(commerce.findProductsDepartmentsByIds(entryIds, useCache, storeId));
  const findPriceByCatalogEntryId = (
    entryIds: string[],
    useCache = false,
    storeId?: StoreId | null,
  ): Observable<EntitledPrices | null> => api.answer(commerce.findPriceByCatalogEntryId(entryIds, useCache, storeId));

  /**
   * Returns a function that completes products: it adds the department and, to electronics, the special price and the
   * fortnightly payments. If these can't be loaded, products stay as they are, without `productoElectronico`. This needs
   * only the ids, so it can be asked for together with the products.
   */
  const completion = (entryIds: string[], storeId?: StoreId | null): Observable<Completion> =>
    api.translate.ready.pipe(switchMap(() => departmentsAndPrices(entryIds, storeId)));

  function departmentsAndPrices(entryIds: string[], storeId?: StoreId | null): Observable<Completion> {
    if (!api.translate.isActive('activo-productos-electronicos')) {
      return of((entry) => ({ ...entry, productoElectronico: false }));
    }
    if (!entryIds.length) return of((entry) => entry);
    const electronics = api.translate.setting('nombre-departamento-electronicos') ?? '';
    return findProductsDepartmentsByIds(entryIds, true, storeId).pipe(
      switchMap((found) => {
        const departmentOf = (id: string) => found?.departments?.[id] ?? null;
        const special = entryIds.filter((id) => departmentOf(id) === electronics);
        return offers(special, storeId).pipe(
          map((offerOf): Completion => (entry) => {
            const department = departmentOf(entry.uniqueID);
            return offerOf({ ...entry, department, productoElectronico: department === electronics });
          }),
        );
      }),
      catchError(() => of<Completion>((entry) => entry)),
    );
  }

  /** Returns a function that gives electronics their special price and the fortnightly payments. */
  function offers(electronics: string[], storeId?: StoreId | null): Observable<Completion> {
    if (!electronics.length) return of((entry) => entry);
    // Old terms are better than none, and a price without terms is better than a wrong one.
    const settings = onlineStore(null, false, storeId).pipe(
      timeout(LONGEST_WAIT_FOR_TERMS),
      catchError(() => onlineStore(null, true, storeId)),
      catchError(() => of(null)),
    );
    // The prices are not from the cache, which may contain old ones.
    return forkJoin([findPriceByCatalogEntryId(electronics, false, storeId), settings]).pipe(
      map(([found, today]) => {
        const prices = new Map(found?.EntitledPrice?.map((price) => [price.productId, price]));
        const terms = today?.rango_quincenas_kzvale ?? '';
        return (entry) =>
          prices.size ? withInstalments(withElectronicsPrice(entry, prices.get(entry.uniqueID)), terms) : entry;
      }),
    );
  }

  /** Completes products whose ids weren't known before. */
  function findElectronicoPrice(answer: ProductsAnswer, storeId?: StoreId | null): Observable<ProductsAnswer> {
    const entries = answer?.catalogEntryView ?? [];
    if (!entries.length) return of(answer);
    return completion(ids(entries), storeId).pipe(
      map((complete) => ({ ...answer, catalogEntryView: entries.map(complete) })),
    );
  }

  /**
   * Returns a single product with its prices and product code. Fails with status 404 when the search server doesn't
   * know it. With the cache, the cached product is emitted first, then the fresh one if it differs: don't wait for
   * completion.
   */
  function singleProduct(
    request: Observable<ProductsAnswer | null>,
    storeId: StoreId,
    id?: string,
  ): Observable<ProductsAnswer> {
    const extrasOf = (key: string) =>
      forkJoin([completion([key], storeId), api.answer(commerce.GetCatentryField4(key, true, storeId))]);
    return combineLatest([request, id ? extrasOf(id) : of(null)]).pipe(
      switchMap(([answer, early]) => {
        const [entry] = answer?.catalogEntryView ?? [];
        if (!answer || !entry) return throwError(() => ({ status: 404 }));
        const extras = early && entry.uniqueID === id ? of(early) : extrasOf(entry.uniqueID);
        return extras.pipe(
          map(([complete, { field4 }]) => ({
            ...answer,
            catalogEntryView: answer.catalogEntryView!.map((each) => ({
              ...complete(each),
              ...(field4 && { productEntryField: field4 }),
            })),
          })),
        );
      }),
    );
  }

  return {
    findElectronicoPrice,
    findProductsDepartmentsByIds,
    findPriceByCatalogEntryId,

    findProductsByCategory(categoryId: string, query: ProductListQuery = {}): Observable<ProductsAnswer> {
      const { storeId } = api; // The customer may go to the other chain before the answer arrives.
      return api
        .answer(commerce.findProductsByCategory(categoryId, query))
        .pipe(switchMap((answer) => findElectronicoPrice(answer, storeId)));
    },
    findProductsByIds(productIds: string[], storeId?: StoreId | null): Observable<ProductsAnswer> {
      return forkJoin([
        api.answer(commerce.findProductsByIds(productIds, storeId)),
        completion(productIds, storeId),
      ]).pipe(map(([answer, complete]) => ({ ...answer, catalogEntryView: answer?.catalogEntryView?.map(complete) })));
    },
    findProductByPartNumber(partNumber: string, useCache = false, storeId = api.storeId): Observable<ProductsAnswer> {
      return singleProduct(commerce.findProductByPartNumber(partNumber, useCache, storeId), storeId);
    },
    findProductById(id: string, useCache = false, storeId = api.storeId): Observable<ProductsAnswer> {
      return singleProduct(commerce.findProductById(id, useCache, storeId), storeId, id);
    },
    /** Whether SKUs can be bought online. */
    getInventoryAvailabilityByProductId(productIds: string[], storeId?: StoreId): Observable<OnlineStock> {
      return api.checked(() => commerce.getInventoryAvailabilityByProductId(productIds, storeId));
    },

    /** Emits the whole cached category tree first, then the fresh one if it differs. Don't wait for completion. */
    findTopCategories(storeId?: StoreId | null, mode: TransportMode = TRANSPORT_MODE): Observable<CategoriesAnswer> {
      if (mode === TRANSPORT_HTTP) return commerce.findTopCategories(storeId);
      return api.topicRequest(
        'topCategories',
        { depthAndLimit: '-1,-1,-1,-1', storeId: String(storeId ?? api.storeId) },
        { mode, cache: true },
      );
    },
    /** Like `findTopCategories`, for the given categories only. */
    findCategoryByUniqueIds(
      id: string[],
      storeId?: StoreId | null,
      mode: TransportMode = TRANSPORT_MODE,
    ): Observable<CategoriesAnswer> {
      if (mode === TRANSPORT_HTTP) return commerce.findCategoryByUniqueIds(id, storeId);
      return api.topicRequest(
        'categoryByUniqueIds',
        { id, storeId: String(storeId ?? api.storeId) },
        { mode, cache: true },
      );
    },
  };
}
