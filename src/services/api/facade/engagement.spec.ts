/*
 * Checks the favourites and geofence calls of the facade against a fake HTTP service. One test
 * covers the address, the credential header and how failures arrive. The other covers both shapes
 * of a position and the refusal while offline.
 */
import { firstValueFrom } from 'rxjs';
import { facadeWith } from '../../../testing/facade';
import { FAVORITO_NOTICIA, FAVORITO_PRODUCTO } from '../topics';

it('requests favourites with the credential stored at sign-in, and emits errors as normal values', async () => {
  const { http, api } = facadeWith();
  http.on('GET', '7/favoritos/noticia', { header: 200 });
  api.globalVars.person = { userId: '7' };
  await firstValueFrom(api.secureStorage.setValue('authorizationBasic', 'c2VjcmV0'));

  expect(await firstValueFrom(api.getFavoritos(FAVORITO_NOTICIA))).toEqual({ header: 200 });
  expect(http.requests[0].headers['Authorization']).toBe('Basic c2VjcmV0');
  // No response is registered for products, yet the promise resolves, because the 404 arrives as a
  // value.
  expect(await firstValueFrom(api.getFavoritos(FAVORITO_PRODUCTO))).toMatchObject({ status: 404 });
  expect(await firstValueFrom(api.removeFavorito('9/1', FAVORITO_PRODUCTO))).toMatchObject({ status: 404 });
  // The slash in the id must be escaped, or it would start another path segment.
  expect(http.sent('7/favoritos/producto/9%2F1')).toHaveLength(1);
});

it('accepts a position with or without "coords"', async () => {
  const { http, api } = facadeWith();
  http.on('GET', 'geofence/19.4/-99.1', {});
  const position = { latitude: 19.4, longitude: -99.1 };
  await firstValueFrom(api.getGeofences(position));
  await firstValueFrom(api.getGeofences({ coords: position }));
  expect(http.sent('geofence/19.4/-99.1')).toHaveLength(2);

  api.globalVars.isConnectNetwork = false;
  await expect(firstValueFrom(api.getGeofences(position))).rejects.toBe('Error de conexión a internet');
  // Still two, so the offline call was refused before anything was sent.
  expect(http.requests).toHaveLength(2);
});
