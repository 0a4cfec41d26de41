import dayjs from 'dayjs';
import { defer, map, type Observable, switchMap } from 'rxjs';
import type { NotifyMeForm } from '../records/catalogue';
import type {
  DayHours,
  InventoryStore,
  OnlineStoreSettings,
  Position,
  ProductAvailability,
  StoreId,
  StoreLocatorAnswer,
  StoreStockRequest,
} from '../records/store';
import type { ApiFrame } from './frame';

const WEEKDAYS = ['lunes', 'martes', 'miércoles', 'jueves', 'viernes', 'sábado'];

/** Parses "Lunes a Sábado 10:00 a 21:00, Domingo 11:00 a 20:00". Returns any other text unchanged. */
function readHours(text: string): DayHours[] | string {
  const [week = '', sunday = ''] = text.split(',').map((part) => part.split(' '));
  const times = [week[3], week[5], sunday[2], sunday[4]];
  if (!times.every((time) => /^\d{1,2}:\d{2}$/.test(time ?? ''))) return text;
  const [openAt, closeAt, sundayOpenAt, sundayCloseAt] = times.map((time) =>
    dayjs(`2000-01-01 ${time}`).format('hh:mm A'),
  );
  return [
    ...WEEKDAYS.map((day) => ({ day, openAt, closeAt })),
    { day: 'domingo', openAt: sundayOpenAt, closeAt: sundayCloseAt },
  ];
}

/** The storefront returns JSON inside a comment, and its field `response` is a string that contains JSON again. */
function unwrapStock(text: string): InventoryStore {
  try {
    const answer = JSON.parse(text.replace('/*', '').replace('*/', ''));
    return { ...answer, response: JSON.parse(answer.response) ?? {} };
  } catch {
    throw null;
  }
}

export function storesOperations(api: ApiFrame) {
  const { commerce } = api;

  /** Returns the store's configuration or, with `key`, one setting. Fails with null when that setting is missing. */
  function onlineStore(
    key?: null,
    useCache?: boolean,
    storeId?: StoreId | null,
  ): Observable<OnlineStoreSettings | null>;
  function onlineStore(key: string, useCache?: boolean): Observable<string>;
  function onlineStore(
    key?: string | null,
    useCache = false,
    storeId?: StoreId | null,
  ): Observable<OnlineStoreSettings | string | null> {
    return api
      .answer(
        commerce._get<{ resultList?: { userData?: OnlineStoreSettings }[] } | null>({
          url: 'online_store',
          storeId: storeId ?? api.storeId,
          useCache,
        }),
      )
      .pipe(
        map((answer) => {
          const settings = answer?.resultList?.[0]?.userData ?? null;
          if (!key) return settings;
          const value = settings?.[key];
          if (value !== undefined) return value;
          api.log.fatal(
            `wcs/resources/store/${api.globalVars.storeId}/online_store`,
            'key',
            `resultList[0].userData.${key}`,
          );
          throw null;
        }),
      );
  }

  /** Returns the stores around a position, nearest first. */
  function findStores(position: Position, storeId: StoreId = api.storeId): Observable<StoreLocatorAnswer> {
    return api
      .answer(commerce.findStores(position, storeId))
      .pipe(map((answer) => ({ ...answer, storeId, currentCoords: position })));
  }

  return {
    onlineStore,
    findStores,
    /** Returns the stores around the phone, and keeps the phone's position in `GlobalVarsProvider.currentCoords`. */
    findNearestStore(): Observable<StoreLocatorAnswer> {
      return defer(() => api.geolocation.currentPosition()).pipe(
        switchMap(({ lat, lng }) => {
          const position = { coords: { latitude: lat, longitude: lng } };
          api.globalVars.currentCoords = position;
          return findStores(position);
        }),
      );
    },

    /** Returns the stores of a city that have a SKU in stock. */
    getDisponibilidadTienda(request: StoreStockRequest): Observable<InventoryStore> {
      return api
        .checked(() =>
          commerce._post<string>(
            { url: commerce._baseUrlEcommerce('wcs/shop/inventory/GetInventoryStore'), useBase: false, reads: true },
            {
              headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
              body: { ...request, storeId: api.globalVars.storeId },
            },
          ),
        )
        .pipe(map(unwrapStock));
    },
    /** Returns a store's stock of a product (type "SKU": of one size), and other stores that have it, nearest first. */
    findproductAvailabilityByPartNumber(
      partNumber: string,
      physicalStore: string,
      municipality: string,
      state: string,
      latitude: string | number,
      longitude: string | number,
      type = 'SKU',
      storeId: StoreId = api.storeId,
    ): Observable<ProductAvailability> {
      return api
        .answer(
          commerce.findproductAvailabilityByPartNumber(
            partNumber,
            physicalStore,
            municipality,
            state,
            String(latitude),
            String(longitude),
            type,
            storeId,
          ),
        )
        .pipe(
          map(({ response = {} }) => ({
            ...response,
            productsNotAvailable: response.productsNotAvailable?.map((product) => {
              const stores = (product.physicalStores ?? []).map((store) => ({
                ...store,
                hours: typeof store.hours === 'string' ? readHours(store.hours) : store.hours,
              }));
              if (product.status === 'Con Existencia') stores.sort((a, b) => Number(a.distance) - Number(b.distance));
              return { ...product, physicalStores: stores };
            }),
          })),
        );
    },
    /** Returns the part number of the product with that name, or an empty string when there is none. */
    findProductPartNumberByName(name: string): Observable<string> {
      return api
        .answer(commerce.findProductPartNumberByName(name))
        .pipe(map((answer) => answer?.response?.PartNumber?.[0] ?? ''));
    },
    /** Asks for a notification when a size is back in stock. */
    notificarDisponibilidad<T>(form: NotifyMeForm): Observable<T> {
      const { talla, partNumber, publico, tipo, correo, suscripcion } = form;
      return api.answer(
        commerce._post<T>(
          { url: api._baseUrlWebApp('notificaciones/disponibilidad'), useBase: false },
          { body: { talla, partNumber, tienda: api.storeId, publico, tipo, origen: 'App', correo, suscripcion } },
        ),
      );
    },
  };
}
