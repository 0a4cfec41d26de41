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
  QrLanding,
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
    /** A page of news: over HTTP the stored copy when there is one, which is then renewed. */
    getNoticias(query: NewsQuery = {}, cache = false, mode: TransportMode = TRANSPORT_MODE): Observable<NewsList> {
      return api.answer(api.topicRequest('noticias', query, { mode, cache: cache || mode === TRANSPORT_HTTP }));
    },
    /** The stored page of news, then the fresh one when it differs. */
    getNoticiasData(query: NewsQuery = {}): Observable<NewsList> {
      return api
        .topicRequest<NewsList>('noticias', query, { mode: TRANSPORT_HTTP, cache: true })
        .pipe(distinctUntilChanged<NewsList>(sameAnswer));
    },
    getNoticiaById(id: number | string, mode?: TransportMode): Observable<NewsItem> {
      return api.answer(api.topicRequest('noticiaById', { noticia_id: id }, { mode }));
    },
    /** The banners of a place; with `cache` the stored copy when there is one, which is then renewed. */
    getBanner(ubicacion: ContentLocation, cache = false): Observable<Banners> {
      return api.answer(api.topicRequest('banners', { ubicacion }, { mode: TRANSPORT_HTTP, cache }));
    },
    /** The stored banners, then the fresh ones when they differ. */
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
    /** The app versions that the web services still accept. */
    getVersionesApp(app: string): Observable<AcceptedVersions> {
      return api.checked(() => webServices(path`versiones/${app}`));
    },
    /** The chains' logos: the stored copy when there is one, which is then renewed. */
    getConfig(): Observable<ChainConfiguration> {
      return api.checked(() => webServices('configuraciones', undefined, true));
    },

    /** The text (HTML) of a content slot, null when it is empty. Every failure is null. */
    findByNameSpot(name: string, storeId?: StoreId | null): Observable<string | null> {
      return api.answer(commerce.findByNameSpot(name, storeId)).pipe(
        map(
          (answer) =>
            answer?.MarketingSpotData?.[0]?.baseMarketingSpotActivityData?.[0]?.marketingContentDescription?.[0]
              ?.marketingText ?? null,
        ),
        catchError(() => throwError(() => null)),
      );
    },

    /** Where a scanned code leads. A failure is answered as a value. */
    getQR(token: string): Observable<QrLanding> {
      return api
        .checked(() =>
          currentUserId(api).pipe(
            mergeMap((id) =>
              commerce._get<QrLanding>(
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
