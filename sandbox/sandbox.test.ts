import assert from 'node:assert/strict';
import { readdirSync, readFileSync } from 'node:fs';
import { test } from 'node:test';
import { chains } from '../src/services/foundation/chains.ts';
import type {
  CatalogEntryView,
  EntitledPrices,
  KeywordSuggestions,
  ProductsAnswer,
} from '../src/services/api/records/catalogue.ts';
import { dayInMexico } from './data/days.ts';
import { dictionary } from './data/dictionary.ts';
import { buildServer } from './server.ts';

const server = await buildServer('dist/app');
const get = async <T = ProductsAnswer>(path: string): Promise<T> => (await server.inject(path)).json();
const search = '/search/resources/store/1/productview';
const one = async (partNumber: string) => (await get(`${search}/${partNumber}`)).catalogEntryView![0]!;
const attribute = (entry: CatalogEntryView, name: string) =>
  entry.attributes!.find(({ identifier }) => identifier === name)?.values!.map(({ value }) => value);

/** The prices that the app shows: the entitled price less the chain's offer. Products that can't be bought have none. */
async function shownPrices(entries: CatalogEntryView[]): Promise<number[]> {
  const ids = entries.map(({ uniqueID }) => `catalogEntryId=${uniqueID}`).join('&');
  const { EntitledPrice } = await get<EntitledPrices>(`/wcs/resources/store/1/price?${ids}`);
  return EntitledPrice!.map(({ productId, UnitPrice }) => {
    const [off = '0%'] =
      attribute(
        entries.find(({ uniqueID }) => uniqueID === productId)!,
        'KZT_Oferta',
      ) ?? [];
    return (Number(UnitPrice[0]!.price.value) * (100 - parseInt(off))) / 100;
  });
}

test('the special products are as the catalogue lists them', async () => {
  assert.deepEqual(attribute(await one('00001-001'), 'Talla'), ['Unitalla']);

  const { sKUs } = await one('00002-001');
  const ids = sKUs!.map(({ uniqueID }) => uniqueID).join(',');
  const { InventoryAvailability: stock } = await get<{ InventoryAvailability: { inventoryStatus: string }[] }>(
    `/wcs/resources/store/1/inventoryavailability/${ids}`,
  );
  assert.ok(stock.length > 5 && stock.every(({ inventoryStatus }) => inventoryStatus === 'Unavailable'));

  assert.equal((await one('00003-001')).price![1]!.value, '');
  assert.deepEqual(attribute(await one('00004-001'), 'KZT_Oferta'), ['20%']);

  const watch = (await one('00005-001')).uniqueID;
  const { departments } = await get<{ departments: Record<string, string> }>(
    `/wcs/resources/store/1/department/findbyIds?catentries=${watch}`,
  );
  assert.equal(departments[watch], 'Electrónica');
  assert.deepEqual((await get(`${search}/99999-999`)).catalogEntryView, []);
});

test('a filter finds as many products as its count says', async () => {
  for (const list of ['bySearchTerm/tenis', 'byCategory/3001']) {
    const { facetView } = await get(`${search}/${list}`);
    const entries = facetView!.flatMap(({ entry }) => entry!);
    assert.ok(entries.some(({ label }) => label === 'Línea Norte'));
    for (const { value, count, label } of entries) {
      assert.equal(`${(await get(`${search}/${list}?facet=${value}`)).recordSetTotal}`, count, label);
    }
  }
});

test('the pages of a sorted list hold every product once, in order', async () => {
  const seen: CatalogEntryView[] = [];
  for (let page = 1; ; page++) {
    const { catalogEntryView } = await get(`${search}/bySearchTerm/*?pageSize=50&pageNumber=${page}&orderBy=3`);
    if (!catalogEntryView!.length) break;
    seen.push(...catalogEntryView!);
  }
  assert.equal(
    new Set(seen.map(({ uniqueID }) => uniqueID)).size,
    (await get(`${search}/bySearchTerm/*`)).recordSetTotal,
  );
  const prices = await shownPrices(seen);
  assert.ok(prices.length > 1000);
  assert.deepEqual(
    prices,
    [...prices].sort((a, b) => a - b),
  );
});

test('the long lists have 45 and 1,000 products; a product code and every suggested search find some', async () => {
  const total = async (term: string) =>
    (await get(`${search}/bySearchTerm/${encodeURIComponent(term)}`)).recordSetTotal;
  assert.deepEqual([await total('gorra liga'), await total('playera liga'), await total('QF100006')], [45, 1000, 1]);
  for (const typed of ['mochila r', 'gorra n', 'tenis b']) {
    const { suggestionView } = await get<KeywordSuggestions>(
      `/search/resources/store/1/sitecontent/keywordSuggestionsByTerm/${encodeURIComponent(typed)}`,
    );
    for (const { term } of suggestionView![0]!.entry!) assert.ok(await total(term), term);
  }
});

test('every product picture exists', async () => {
  const { catalogEntryView } = await get(`${search}/bySearchTerm/*?pageSize=500`);
  const { catalogEntryView: street } = await get(
    '/search/resources/store/715839934/productview/bySearchTerm/*?pageSize=500',
  );
  const pictures = new Set([...catalogEntryView!, ...street!].map(({ thumbnail }) => thumbnail).filter(Boolean));
  assert.ok(pictures.size > 80);
  for (const picture of pictures) {
    for (const file of [1, 2, 3].map((view) => picture!.replace('-1.webp', `-${view}.webp`))) {
      assert.equal((await server.inject({ method: 'HEAD', url: `/img${file}` })).statusCode, 200, file);
    }
  }
});

test('every file that the dictionary names exists', async () => {
  const files = Object.values(dictionary).flatMap((text) => /^\{origin\}(\/img\/[^{]+\.\w+)$/.exec(text)?.[1] ?? []);
  assert.ok(files.length > 20);
  for (const url of files) assert.equal((await server.inject({ method: 'HEAD', url })).statusCode, 200, url);
});

test('a SKU names its product, whose sizes are in order', async () => {
  const { sKUs, uniqueID } = await one('00006-001');
  const ids = [sKUs![3]!.uniqueID, uniqueID].map((id) => `id=${id}`).join('&');
  const [sku, product] = (await get(`${search}/byIds?${ids}`)).catalogEntryView!;
  assert.equal(sku!.parentCatalogEntryID, product!.uniqueID);
  const places = product!.sKUs!.map(({ attributes }) => Number(attributes![0]!.values![0]!.sequence));
  assert.deepEqual(
    places,
    [...places.keys()].map((index) => index + 1),
  );
});

test('the map has tiles and finds cities', async () => {
  const { predictions } = await get<{ predictions: { place_id: string; description: string }[] }>(
    '/map/places?text=merida',
  );
  assert.equal(predictions[0]!.description, 'Mérida, Yucatán, México');
  const { results } = await get<{ results: { location: { lat: number } }[] }>(
    `/map/place?id=${predictions[0]!.place_id}`,
  );
  assert.equal(Math.round(results[0]!.location.lat), 21);
  assert.deepEqual(await get('/map/places?text=xyz'), { status: 'ZERO_RESULTS', predictions: [] });
  assert.match((await server.inject('/map/tiles/14/3679/7290')).body, /^<svg.*<path/);
});

test('an evening in Mexico is dated that day, not the next one as in UTC', () => {
  const evening = new Date('2026-12-24T01:43:00Z');
  assert.deepEqual([dayInMexico(0, evening), dayInMexico(9, evening)], ['2026-12-23', '2027-01-01']);
});

test('every chain has its own entries in the dictionary', () => {
  const entriesOf = (storeId: string) =>
    Object.keys(dictionary).flatMap((key) => (key.endsWith(`-${storeId}`) ? key.slice(0, -storeId.length) : []));
  for (const { storeId } of chains) assert.deepEqual(entriesOf(storeId), entriesOf(chains[0]!.storeId));
});

test('the dictionary has the address of every picture that the code names', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /\.(html|ts)$/.test(file));
  const keys = files.flatMap(
    (file) => readFileSync(`src/${file}`, 'utf8').match(/(?<=')(url|logo)-[\w-]+\w(?=')/g) ?? [],
  );
  assert.ok(keys.length > 20);
  assert.deepEqual(
    keys.filter((key) => !(key in dictionary)),
    [],
  );
});
