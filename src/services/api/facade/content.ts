import { isValidHttpUrl } from '@services/foundation/values';
import { catchError, distinctUntilChanged, map, mergeMap, type Observable, throwError } from 'rxjs';
import { path } from '../commerce/client';
import { failureAsValue } from '../errors';
import type {
  AcceptedVersions,
  Banners,
  ChainConfiguration,
  ContentLocation,
  DictionaryAnswer,
  Menus,
  NewsItem,
  NewsList,
  NewsQuery,
  QrAnswer,
} from '../records/content';
import type { StoreId } from '../records/store';
import { sameAnswer } from '../response-cache';
import { TRANSPORT_HTTP, TRANSPORT_MODE, TRANSPORT_MQTT, type TransportMode } from '../topics';
import type { ApiFrame } from './frame';
import { currentUserId } from './user-id';

export function contentOperations(api: ApiFrame) {
  const { commerce } = api;

  const webServices = <T>(url: string, parameters?: Record<string, string>, useCache = false): Observable<T> =>
    commerce._get({ url: api._baseUrlWebApp(url), useBase: false, useCache }, { parameters });

  return {
    /** Returns a page of news. Over HTTP from the cache if possible, which is then updated in the background. */
    getNoticias(query: NewsQuery = {}, cache = false, mode: TransportMode = TRANSPORT_MODE): Observable<NewsList> {
      return api.answer(api.topicRequest('noticias', query, { mode, cache: cache || mode === TRANSPORT_HTTP }));
    },
    /** Emits the cached page of news first, then the fresh one if it differs. */
    getNoticiasData(query: NewsQuery = {}): Observable<NewsList> {
      return api
        .topicRequest<NewsList>('noticias', query, { mode: TRANSPORT_HTTP, cache: true })
        .pipe(distinctUntilChanged<NewsList>(sameAnswer));
    },
    getNoticiaById(id: number | string, mode?: TransportMode): Observable<NewsItem> {
      return api.answer(api.topicRequest('noticiaById', { noticia_id: id }, { mode }));
    },
    /** Returns banners. With `cache` they come from the cache if possible, which is then updated in the background. */
    getBanner(ubicacion: ContentLocation, cache = false): Observable<Banners> {
      return api.answer(api.topicRequest('banners', { ubicacion }, { mode: TRANSPORT_HTTP, cache }));
    },
    /** Emits the cached banners first, then the fresh ones if they differ. */
    getBannerData(ubicacion: ContentLocation): Observable<Banners> {
      return api
        .topicRequest<Banners>('banners', { ubicacion }, { mode: TRANSPORT_HTTP, cache: true })
        .pipe(distinctUntilChanged<Banners>(sameAnswer));
    },

    getDiccionario(_lang = 'es', mode: TransportMode = TRANSPORT_MODE): Observable<DictionaryAnswer> {
      return api.answer(
        mode === TRANSPORT_MQTT ? api.broadcast('diccionario') : webServices('diccionario', { app: 'kz' }),
      );
    },
    getMenu(): Observable<Menus> {
      return api.answer(webServices('menus', { version: api.env.versiones.menu }));
    },
    /** Returns the app versions that the web services still accept. */
    getVersionesApp(app: string): Observable<AcceptedVersions> {
      return api.checked(() => webServices(path`versiones/${app}`));
    },
    /** Returns the chains' logos, from the cache if possible, which is then updated in the background. */
    getConfig(): Observable<ChainConfiguration> {
      return api.checked(() => webServices('configuraciones', undefined, true));
    },

    /** Returns the HTML of a content slot, or null when it is empty. Any error is replaced by null. */
    findByNameSpot(name: string, storeId?: StoreId | null): Observable<string | null> {
      return api.answer(commerce.findByNameSpot(name, storeId)).pipe(
        map(
          (answer) =>
            answer?.MarketingSpotData?.[0]?.baseMarketingSpotActivityData?.[0]?.marketingContentDescription?.[0]
              ?.marketingText || null,
        ),
        catchError(() => throwError(() => null)),
      );
    },

    /** Returns the web address that a scanned code leads to. An error is emitted as a normal value. */
    getQR(token: string): Observable<QrAnswer> {
      return api
        .checked(() =>
          currentUserId(api).pipe(
            mergeMap((id) =>
              commerce._get<QrAnswer>(
                { url: api._baseUrlkzQR(path`token_landing/${id}/`), useBase: false },
                { parameters: { token } },
              ),
            ),
            failureAsValue(),
          ),
        )
        .pipe(map((landing) => (isValidHttpUrl(landing?.url ?? '') ? landing : { ...landing, url: undefined })));
    },
  };
}
