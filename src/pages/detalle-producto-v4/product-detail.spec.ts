import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppConfigProvider } from '@services/foundation/config';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import type { ProductDetailNavParams } from './params';
import { ProductDetail } from './product-detail';
import { StoreSizes } from './store-sizes';

const size = (value: string, sequence?: string) => ({ identifier: 'Talla', values: [{ value, sequence }] });
const sku = (value: string) => ({ uniqueID: `S${value}`, partNumber: `P-${value}`, attributes: [size(value)] });
const shoe = (...sizes: string[]) => ({
  uniqueID: '5',
  partNumber: '00P',
  catalogEntryTypeCode: 'ProductBean',
  // A lower sequence comes first, so the largest size does.
  attributes: [
    { identifier: 'Talla', values: sizes.map((value) => ({ value, sequence: String(90 - Number(value)) })) },
  ],
  sKUs: sizes.map(sku),
});

interface World {
  sizes?: string[];
  /** The sizes that are sold online. By default, all of them. */
  online?: string[];
  /** The size in the user's profile. */
  own?: string;
  /** The sizes that are favourites. */
  liked?: string[];
  texts?: Record<string, string>;
  heads?: Record<string, unknown>;
}

async function pageOf(params: ProductDetailNavParams = { id: '5' }, world: World = {}) {
  const { sizes = ['26', '27', '28'], online = sizes, own = '', liked = [], texts = {}, heads = {} } = world;
  const { http, globalVars } = facadeWith({
    'nombre-talla-unica': 'Única',
    'identifier-attr-talla': 'Talla',
    ...texts,
  });
  const stock = online.map((value) => ({ productId: `S${value}`, inventoryStatus: 'Available' }));
  http
    .on('GET', 'productview/', { catalogEntryView: [] })
    .on('GET', 'productview/byId/5', { catalogEntryView: [shoe(...sizes)] })
    .on('GET', 'productview/P-27', { catalogEntryView: [{ ...sku('27'), parentCatalogEntryID: '5' }] })
    .on('GET', 'inventoryavailability/', { InventoryAvailability: stock });
  for (const [address, answer] of Object.entries(heads)) http.on('HEAD', address, answer);
  globalVars.person = { userId: '1', attributes: [{ pProfileAttrValue: own }] };
  const page = createEnvironmentInjector([ProductDetail, StoreSizes], TestBed.inject(EnvironmentInjector));
  const detail = page.get(ProductDetail);
  await detail.open(params);
  const named = (value: string) => detail.sizes().find((each) => each.value === value)!;
  detail.suggest(liked.map(named));
  return { http, detail, store: page.get(StoreSizes), named, marked: () => detail.marked()?.value };
}

it('marks the size that the user taps, and never replaces it with a suggestion', async () => {
  const { detail, named, marked } = await pageOf({ id: '5' }, { own: '27', online: ['26', '27'] });
  expect(marked()).toBe('27');
  detail.suggest([named('28')]);
  expect(marked()).toBe('27');
  detail.choose(named('28')); // not sold online, and no other size may be ordered instead
  detail.suggest([named('27')]);
  expect([marked(), detail.chosen()?.value]).toEqual([undefined, '28']);
  await detail.load();
  expect(marked()).toBeUndefined();
  detail.choose(named('26'));
  await detail.load();
  expect(marked()).toBe('26');
});

const opened = (value: string) => ({ id: '5', known: sku(value) as never });

it.each<[string, ProductDetailNavParams, World, [string, string?]]>([
  ['the only size there is', { id: '5' }, { sizes: ['UNICA'] }, ['shown', 'UNICA']],
  [
    'the size that was filtered',
    { id: '5', asked: [['tenis'], ['26']] },
    { own: '27', liked: ['28'] },
    ['shown', '26'],
  ],
  ['the size that was searched', { id: '5', asked: [['P-28']] }, { own: '27' }, ['shown', '28']],
  [
    "the profile's size if it is one of those filtered",
    { id: '5', asked: [['26', '27']] },
    { own: '27' },
    ['shown', '27'],
  ],
  ['nothing when several other sizes are filtered', { id: '5', asked: [['26', '28']] }, { own: '27' }, ['shown']],
  ['… of which it has only one', { id: '5', asked: [['26', '19']] }, { own: '27' }, ['shown']],
  [
    'nothing when the filtered size is sold out',
    { id: '5', asked: [['26']] },
    { own: '27', online: ['27'] },
    ['shown'],
  ],
  ['the size that was opened', opened('28'), { own: '27', liked: ['27', '28'] }, ['shown', '28']],
  ['a favourite', { id: '5' }, { own: '27', liked: ['28'] }, ['shown', '28']],
  // The heart saves the first size when none is marked.
  [
    "the profile's size when the favourite may be nobody's choice",
    { id: '5' },
    { own: '27', liked: ['26'] },
    ['shown', '27'],
  ],
  ["nothing when the favourite may be nobody's choice", { id: '5' }, { liked: ['26'] }, ['shown']],
  ["nothing when the opened favourite may be nobody's choice", opened('26'), { own: '27' }, ['shown']],
  ['nothing when the part number is that of a size', { partNumber: 'P-27' }, {}, ['shown']],
  ['nothing for an unknown product', { partNumber: 'X' }, {}, ['missing']],
  ['nothing for a product without sizes', { id: '5' }, { sizes: [] }, ['missing']],
  ['nothing without an id or a part number', {}, {}, ['missing']],
])('marks %s', async (_, params, world, [state, size]) => {
  const { detail, marked } = await pageOf(params, world);
  expect([detail.state(), marked()]).toEqual([state, size]);
});

it('shows the sizes of a cached product when the request for a newer copy fails', async () => {
  const { http } = await pageOf();
  const after = (ms: number, answer: unknown) => () => new Promise((done) => setTimeout(done, ms, answer));
  http.on('GET', 'productview/byId/5', after(50, failure(500)));
  http.on('GET', 'inventoryavailability/', after(100, { InventoryAvailability: [] }));
  const detail = createEnvironmentInjector([ProductDetail], TestBed.inject(EnvironmentInjector)).get(ProductDetail);
  await detail.open({ id: '5' });
  expect([detail.state(), detail.stock()]).toEqual(['shown', 'shown']);
});

it('keeps the sizes that are sold online when an earlier request for them fails late', async () => {
  const { http, detail, marked } = await pageOf({ id: '5' }, { own: '27' });
  const answers = [
    new Promise((done) => setTimeout(done, 50, failure(500))),
    { InventoryAvailability: [{ productId: 'S27', inventoryStatus: 'Available' }] },
  ];
  http.on('GET', 'inventoryavailability/', () => answers.shift());
  detail.retryStock();
  detail.retryStock();
  await new Promise((done) => setTimeout(done, 100));
  expect([detail.stock(), marked()]).toEqual(['shown', '27']);
});

it.each([
  [{ '/P-2.jpg': failure(404) }, ['/wcsstore/P-1.jpg', '/wcsstore/P-3.jpg']],
  [{ '/P-': failure(404) }, ['']],
])('shows only pictures that exist: %j', async (missing, expected) => {
  const name = 'carga-de-imagenes-de-url-construida';
  const texts = {
    [`${name}-9`]: '1',
    [`prefix-${name}`]: '',
    [`sufix-${name}`]: '-{index}.jpg',
    [`cantidad-${name}`]: '3',
  };
  const { detail } = await pageOf({ id: '5' }, { texts, heads: { '/P-': '', ...missing } });
  await vi.waitFor(() => {
    const pictures = detail.pictures().map(({ img }) => img.replace(/^.*(?=\/wcsstore)/, ''));
    expect(pictures).toEqual(expected);
  });
});

describe('in a store', () => {
  const KEY = 'findproductAvailabilityByPartNumber-5';

  it('marks the sizes that the store has, in the order of their sequence', async () => {
    const { store } = await pageOf();
    localStorage.setItem(KEY, JSON.stringify({ partNumbers: ['P-27'] }));
    store.watch('5');
    await vi.waitFor(() => expect(store.availability()).toBeTruthy());
    expect(store.sizes().map(({ value, here }) => value + (here ? ' here' : ''))).toEqual(['28', '27 here', '26']);
    expect(localStorage.getItem(KEY)).toBeNull();
  });

  it('stops waiting when no response arrives', async () => {
    const { store } = await pageOf();
    vi.useFakeTimers();
    store.watch('5');
    await vi.advanceTimersByTimeAsync(TestBed.inject(AppConfigProvider).env.time.outRequest - 1);
    expect(store.availability()).toBeUndefined();
    await vi.advanceTimersByTimeAsync(1);
    expect(store.availability()).toBeNull();
  });
});
