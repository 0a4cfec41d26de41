import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationProvider } from '@services/foundation/navigation';
import { Servers } from '@services/shop/servers';
import { facadeWith } from '../../testing/facade';
import { Heart } from './heart';
import { ProductDetail } from './product-detail';

const size = { identifier: 'Talla', values: [{ value: '27' }] };
const sku = { uniqueID: 'S27', partNumber: 'P-27', attributes: [size] };
const shoe = { uniqueID: '5', partNumber: 'P', catalogEntryTypeCode: 'ProductBean', attributes: [size], sKUs: [sku] };

it('keeps the result of a tap when an older list of favourites arrives after it', async () => {
  const { http, globalVars } = facadeWith({ 'wishlist-app': 'app', 'identifier-attr-talla': 'Talla' });
  globalVars.logged = true;
  const list = (...item: object[]) => ({ GiftList: [{ descriptionName: 'app', externalIdentifier: '7', item }] });
  const favourite = list({ productId: 'S27', giftListItemID: '70' });
  let answer: unknown = favourite;
  http
    .on('GET', 'productview/byId/5', { catalogEntryView: [shoe] })
    .on('GET', 'wishlist/@self', () => answer)
    .on('DELETE', 'wishlist/7', () => ((answer = list()), {}));
  const providers = [
    ProductDetail,
    Heart,
    { provide: NavigationProvider, useValue: {} },
    { provide: Servers, useValue: { ask: (request: () => unknown) => request() } },
  ];
  const page = createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
  const heart = page.get(Heart);
  await page.get(ProductDetail).open({ id: '5' });
  await heart.check();
  expect(heart.on()).toBe(true);

  let respond!: (late: object) => void;
  answer = new Promise((resolve) => (respond = resolve));
  const late = heart.check();
  await vi.waitFor(() => expect(http.sent('wishlist/@self')).toHaveLength(2));
  answer = favourite;
  await heart.toggle();
  expect(heart.on()).toBe(false);
  respond(favourite);
  await late;
  expect(heart.on()).toBe(false);
});
