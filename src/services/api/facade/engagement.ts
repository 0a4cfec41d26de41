/*
 * Builds the facade's calls for interests, geofences, position tracking, the fraud check and
 * favourites on top of the shared frame. Requests pass through the frame, which ends them after
 * their first value. The favourites calls share one helper that first gathers the user id and the
 * stored credential, then builds the address and headers, and finally turns a failure into a
 * value. The other calls let failures reach the subscriber.
 */
import { inject } from '@angular/core';
import { Analytics } from '@platform/analytics';
import { catchError, EMPTY, forkJoin, mergeMap, type Observable, of, tap } from 'rxjs';
import { path } from '../commerce/client';
import { failureAsValue } from '../errors';
import type { Favorito, Geofences, InterestCatalogue, InterestChange, UserInterests } from '../records/content';
import type { Position, StoreId } from '../records/store';
import { FAVORITO_PRODUCTO, TRANSPORT_HTTP, TRANSPORT_MODE, TRANSPORT_MQTT, type TransportMode } from '../topics';
import type { ApiFrame } from './frame';
import { currentUserId } from './user-id';

/**
 * Reads from `coords` if it is there, else from the position itself. A missing coordinate becomes
 * an empty string, but 0 is kept, because `??` replaces only null and undefined.
 */
const coordinates = (position: Position) => ({
  latitude: (position.coords ?? position).latitude ?? '',
  longitude: (position.coords ?? position).longitude ?? '',
});

export function engagementOperations(api: ApiFrame) {
  const { commerce } = api;
  // `inject` throws outside an injection context, so this function must be called within one, such
  // as a field initializer of a service.
  const analytics = inject(Analytics);

  /** Sends a favourites request with the credential stored at sign-in. An error is emitted as a normal value. */
  function favourites(
    kind: number,
    rest: string,
    send: (url: string, headers: Record<string, string>) => Observable<Favorito>,
  ): Observable<Favorito> {
    // Without this `catchError`, a failed read would make `forkJoin` fail and the request would
    // never be sent. With null, it goes out without the `Authorization` header.
    const credential = api.secureStorage.getValue('authorizationBasic').pipe(catchError(() => of(null)));
    return forkJoin([currentUserId(api), credential]).pipe(
      mergeMap(([id, basic]) =>
        api.answer(
          send(
            api._baseUrlWebApp(path`${id}/favoritos/` + (kind === FAVORITO_PRODUCTO ? 'producto' : 'noticia') + rest),
            { 'Content-Type': 'application/json', ...(basic && { Authorization: `Basic ${basic}` }) },
          ),
        ),
      ),
      failureAsValue(),
    );
  }

  return {
    // Over the broker this waits for the next broadcast message, and fails in builds without the
    // broker. Otherwise it sends a GET request.
    getIntereses(mode: TransportMode = TRANSPORT_MODE): Observable<InterestCatalogue> {
      return api.answer(
        mode === TRANSPORT_MQTT
          ? api.broadcast('intereses')
          : commerce._get({ url: api._baseUrlWebApp('intereses'), useBase: false }),
      );
    },
    getInteresByUserId(user: string, mode: TransportMode = TRANSPORT_MODE): Observable<UserInterests> {
      return api.answer(api.topicRequest<UserInterests>('interesByUserId', { user_id: user }, { mode })).pipe(
        tap((answer) => {
          // A response without interests gives an empty list, and the user property then keeps its
          // earlier value.
          const interests = answer?.data?.intereses?.map(({ interes }) => interes) ?? [];
          if (mode === TRANSPORT_HTTP && interests.length) analytics.setUserProperty('interest', interests.join(','));
        }),
      );
    },
    /** Adds an interest when `action` is "agregar", else removes it. */
    editarInteres(change: InterestChange, action = 'agregar', mode?: TransportMode): Observable<unknown> {
      // An undefined `mode` becomes `TRANSPORT_MODE` in `topicRequest`, because a destructuring
      // default also applies to undefined.
      return api.answer(
        api.topicRequest(action === 'agregar' ? 'agregarInteres' : 'eliminarInteres', change, { mode }),
      );
    },

    getGeofences(position: Position): Observable<Geofences> {
      const { latitude, longitude } = coordinates(position);
      return api.checked(() =>
        commerce._get({ url: api._baseUrlWebApp(path`geofence/${latitude}/${longitude}`), useBase: false }),
      );
    },
    /** Sends the user's position to the web services. Does nothing in builds that use the broker. */
    tracking(position: Position, user: string): Observable<unknown> {
      // `EMPTY` completes without a value, so `firstValueFrom` would reject here unless it is
      // given a default.
      if (TRANSPORT_MODE !== TRANSPORT_HTTP) return EMPTY;
      const { latitude, longitude } = coordinates(position);
      return api.answer(api.topicRequest('tracking', { user_id: user, latitud: latitude, longitud: longitude }));
    },
    /** Starts the fraud check of a placed order. */
    consoleAppNotification(orderId: string): Observable<unknown> {
      return api.answer(
        commerce._post(
          { url: path`kzfraude/triggerOrder/${orderId}` },
          { body: { platform: api.device.osName, versionApp: api.globalVars.versionApp } },
        ),
      );
    },

    /** `kind` is `FAVORITO_PRODUCTO` or `FAVORITO_NOTICIA`. */
    getFavoritos(kind: number, suffix = ''): Observable<Favorito> {
      // The suffix is appended unescaped, so the caller must supply any separator and escaping.
      return favourites(kind, suffix, (url, headers) => commerce._get({ url, useBase: false }, { headers }));
    },
    addFavorito(itemId: number | string, kind: number, storeId: StoreId | null = null): Observable<Favorito> {
      // Only a product carries `store_id`, which is null if no store was given. For other kinds
      // `false` is spread, which adds no field.
      const body = { ...(kind === FAVORITO_PRODUCTO && { store_id: storeId }), item_id: itemId };
      return favourites(kind, '', (url, headers) => commerce._post({ url, useBase: false }, { headers, body }));
    },
    removeFavorito(itemId: number | string, kind: number): Observable<Favorito> {
      // `path` escapes the id: "9/1" becomes "/9%2F1".
      return favourites(kind, path`/${itemId}`, (url, headers) =>
        commerce._delete({ url, useBase: false }, { headers }),
      );
    },
  };
}
