import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationProvider } from '@services/foundation/navigation';
import { Servers } from '@services/shop/servers';
import { facadeWith } from '../../testing/facade';
import { Heart } from './heart';
import { ProductDetail } from './product-detail';

const sizes = (...values: string[]) => [{ identifier: 'Talla', values: values.map((value) => ({ value })) }];
const sku = (value: string) => ({ uniqueID: `S${value}`, partNumber: `P-${value}`, attributes: sizes(value) });
const shoe = { uniqueID: '5', partNumber: 'P', attributes: sizes('26', '27', '28'), sKUs: ['26', '27', '28'].map(sku) };

/** The list of favourites with these sizes. */
const list = (...values: string[]) => {
  const item = values.map((value) => ({ productId: `S${value}`, giftListItemID: value }));
  return { GiftList: [{ descriptionName: 'app', externalIdentifier: '7', item }] };
};
const favourite = list('27');

/** The product page's heart, with a network. `signIn` is the modal to sign in. */
async function openPage(signIn?: () => void) {
  const { http, globalVars } = facadeWith({ 'wishlist-app': 'app', 'identifier-attr-talla': 'Talla' });
  http.on('GET', 'productview/byId/5', { catalogEntryView: [shoe] }).on('GET', 'wishlist/@self', favourite);
  const providers = [
    ProductDetail,
    Heart,
    { provide: NavigationProvider, useValue: { openModal: async () => signIn?.() } },
    { provide: Servers, useValue: { ask: (request: () => unknown) => request() } },
  ];
  const page = createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
  await page.get(ProductDetail).open({ id: '5' });
  return { http, globalVars, heart: page.get(Heart), detail: page.get(ProductDetail) };
}

it('keeps the result of a tap when an older list of favourites arrives after it', async () => {
  const { http, globalVars, heart, detail } = await openPage();
  globalVars.logged = true;
  detail.choose(detail.sizes()[1]);
  let answer: unknown = favourite;
  http.on('GET', 'wishlist/@self', () => answer).on('DELETE', 'wishlist/7', () => ((answer = list()), {}));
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

it('marks the size that already is a favourite after a guest has signed in', async () => {
  const { http, globalVars, heart, detail } = await openPage(() => (globalVars.logged = true));
  expect(detail.chosen()).toBeNull();
  await heart.toggle();
  expect([heart.on(), detail.chosen()?.value]).toEqual([true, '27']);
  expect(http.sent('wishlist').map(({ method }) => method)).toEqual(['GET']);
});

it('shows and changes the marked size only', async () => {
  const { http, globalVars, heart, detail } = await openPage();
  globalVars.logged = true;
  let answer = list('27', '28');
  http.on('GET', 'wishlist/@self', () => answer);
  http.on('DELETE', 'wishlist/7', () => ((answer = list('28')), {}));
  http.on('PUT', 'wishlist/7', () => ((answer = list('28', '27')), {}));
  await heart.check();
  detail.choose(detail.sizes()[1]);
  for (const on of [false, true]) {
    await heart.toggle();
    expect(heart.on()).toBe(on);
  }
  const [removed, added] = http.sent('wishlist/7');
  expect(removed.parameters).toMatchObject({ itemId: '27' });
  expect(added.body).toMatchObject({ item: [{ partNumber: 'P-27' }] });
});
