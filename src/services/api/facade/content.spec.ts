/*
 * Checks how the facade's content operations treat cached, empty and failing answers for news,
 * banners, content slots and scanned codes. Answers come from a fake HTTP layer and can be
 * replaced midway, while the facade keeps its cache.
 */
import { firstValueFrom, lastValueFrom, toArray } from 'rxjs';
import { failure } from '../../../testing/fake-http';
import { facadeWith } from '../../../testing/facade';

const page = (titulo: string) => ({ data: { noticias: [{ titulo }] } });

it('emits the cached news first, then the fresh ones if they differ', async () => {
  const { http, api } = facadeWith();
  http.on('POST', 'peticiones/webapp', page('uno'));
  // Collects every emission up to completion, so a fresh page equal to the cached one shows up as
  // a single item.
  const read = () => lastValueFrom(api.getNoticiasData({ limit: 3, ubicacion: 'Home' }).pipe(toArray()));

  expect(await read()).toEqual([page('uno')]);
  expect(await read()).toEqual([page('uno')]);
  http.on('POST', 'peticiones/webapp', page('dos'));
  expect(await read()).toEqual([page('uno'), page('dos')]);
  expect(await read()).toEqual([page('dos')]);

  // `getNoticias` emits only once: the cached news, if there are any.
  http.on('POST', 'peticiones/webapp', failure(500));
  // The server now fails, so this page can only come from the cache. Banners use the same address
  // but were never loaded, so their error gets through.
  expect(await firstValueFrom(api.getNoticias({ limit: 3, ubicacion: 'Home' }))).toEqual(page('dos'));
  await expect(lastValueFrom(api.getBannerData('Home'))).rejects.toMatchObject({ status: 500 });
});

it('returns the text of a content slot', async () => {
  const slot = (...baseMarketingSpotActivityData: object[]) => ({
    MarketingSpotData: [{ baseMarketingSpotActivityData }],
  });
  const { http, api } = facadeWith();
  http
    .on('GET', 'espot/aviso%2Fkz', slot({ marketingContentDescription: [{ marketingText: '<p>Aviso</p>' }] }))
    .on('GET', 'espot/vacio', slot())
    .on('GET', 'espot/sin-texto', slot({ marketingContentDescription: [{ marketingText: '' }] }));
  expect(await firstValueFrom(api.findByNameSpot('aviso/kz'))).toBe('<p>Aviso</p>');
  for (const empty of ['vacio', 'sin-texto']) expect(await firstValueFrom(api.findByNameSpot(empty))).toBeNull();
  // No answer is registered for this slot. The failure reaches the caller as null, not as the HTTP
  // error.
  await expect(firstValueFrom(api.findByNameSpot('otro'))).rejects.toBeNull();
});

it('removes the address of a scanned code if it is not a web address', async () => {
  const { http, api } = facadeWith();
  http.on('GET', 'token_landing/7/', { error: 0, url: 'javascript:alert(1)' });
  // The user id becomes part of the requested address, so it has to be set before `getQR` is
  // called.
  api.globalVars.person = { userId: '7' };
  expect((await firstValueFrom(api.getQR('abc'))).url).toBeUndefined();
  http.on('GET', 'token_landing/7/', { error: 0, url: 'https://kz.example/promo' });
  expect((await firstValueFrom(api.getQR('abc'))).url).toBe('https://kz.example/promo');
});
