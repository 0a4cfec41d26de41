/*
 * Runs the facade's catalogue operations against a fake HTTP layer and checks what they emit and
 * which addresses they ask for. Tests build a facade with `facadeWith`, whose texts serve as its
 * dictionary, register answers by method and part of the address, and then subscribe. Registering
 * another answer for the same address changes what the server says from then on, while the facade
 * keeps its cache.
 */
import { map, type Observable, timer } from 'rxjs';
import type { ProductsAnswer } from '../records/catalogue';
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

describe('electronics', () => {
  const on = { 'activo-productos-electronicos-9': '1', 'nombre-departamento-electronicos': 'Electrónica' };

  // Loads two products at the same price, of which only product 1 is in the electronics
  // department. Without `range` the store settings hold no terms; other fields end up on product 1
  // alone.
  async function reloj(total: string, { range, texts = on, ...fields }: Record<string, unknown> = {}) {
    const { api, http } = facadeWith(texts as Record<string, string>);
    const price = [{ usage: 'Offer', value: total }];
    http
      .on('GET', 'productview/byIds', {
        catalogEntryView: [
          { uniqueID: '1', price, ...fields },
          { uniqueID: '2', price },
        ],
      })
      .on('GET', 'department/findbyIds', { departments: { 1: 'Electrónica', 2: 'Calzado' } })
      .on('GET', '/price?', {
        EntitledPrice: [{ productId: '1', contractId: 'c', UnitPrice: [{ price: { value: 1800, currency: 'MXN' } }] }],
      })
      .on('GET', 'online_store', { resultList: [{ userData: range ? { rango_quincenas_kzvale: range } : {} }] });
    const answer = (await outcome(api.findProductsByIds(['1', '2']))) as ProductsAnswer;
    return answer.catalogEntryView!;
  }

  // The last minimum reached applies. 3000.00 reaches 1000 and 2500, so there are 12 payments of
  // 250.00; 2000.00 reaches only 1000, so 200000 cents / 6 is rounded to 333.33; 999.99 reaches
  // none.
  it.each([
    { total: '3000.00', quincenas: '12', precioQuincenal: '250.00' },
    { total: '2000.00', quincenas: '6', precioQuincenal: '333.33' },
    { total: '999.99', quincenas: undefined, precioQuincenal: undefined },
  ])('for $total are paid in $quincenas fortnightly payments', async ({ total, ...instalments }) => {
    const [watch, shoe] = await reloj(total, { range: '6:1000,12:2500' });
    // The total is the old offer price, kept before 1800 replaces it, and the payments divide this
    // total, not 1800.
    expect(watch).toMatchObject({ productoElectronico: true, precioTotalQuincenas: total });
    expect({ quincenas: watch.quincenas, precioQuincenal: watch.precioQuincenal }).toEqual(instalments);
    expect(shoe).toMatchObject({ productoElectronico: false, price: [{ value: total }] });
  });

  it('have their own price, even when the store offers no fortnightly payments', async () => {
    const prices = async (fields = {}) =>
      (await reloj('3000', fields))[0].price!.map(({ usage, value }) => [usage, value]);
    // The entitled price arrives as the number 1800 and is emitted as text. It fills both rows
    // unless `x_prices.field1` is set, which replaces the Display value only.
    expect(await prices()).toEqual([
      ['Display', '1800'],
      ['Offer', '1800'],
    ]);
    expect(await prices({ 'x_prices.field1': '2100' })).toEqual([
      ['Display', '2100'],
      ['Offer', '1800'],
    ]);
  });

  it('have their own price also when the store settings fail, with the last known fortnightly payments', async () => {
    const { api, http } = facadeWith(on);
    http
      .on('GET', 'productview/', { catalogEntryView: [{ uniqueID: '1', price: [{ usage: 'Offer', value: '3000' }] }] })
      .on('GET', 'department/findbyIds', { departments: { 1: 'Electrónica' } })
      .on('GET', '/price?', { EntitledPrice: [{ productId: '1', UnitPrice: [{ price: { value: 1800 } }] }] });
    const watch = async () => ((await outcome(api.findProductsByIds(['1']))) as ProductsAnswer).catalogEntryView![0];
    // Nothing is registered for the store settings yet, so the terms stay empty, but the special
    // price must survive that.
    expect(await watch()).toMatchObject({ price: [{ value: '1800' }, { value: '1800' }] });
    const slow = { resultList: [{ userData: { rango_quincenas_kzvale: '10:1' } }] };
    // 1500 ms is longer than the 1000 ms allowed for fresh terms. The fallback that may use the
    // cache has no limit of its own, so the terms still arrive.
    http.on('GET', 'online_store', () => new Promise((answer) => setTimeout(() => answer(slow), 1500)));
    expect(await watch()).toMatchObject({ quincenas: '10' });
    http.on('GET', 'online_store', failure(500));
    // With the server failing, the 10 can only come from the terms remembered in the step before,
    // so these steps must share one facade and keep their order.
    expect(await watch()).toMatchObject({ quincenas: '10', price: [{ value: '1800' }, { value: '1800' }] });
  });

  it.each<[string, (api: ReturnType<typeof facadeWith>['api']) => Observable<unknown>]>([
    ['of the other chain', (api) => api.findProductsByIds(['1'], '1')],
    ['in a category', (api) => api.findProductsByCategory('7')],
    ['in a search', (api) => api.findProductsBySearchTerm('reloj')],
    ['on their own page', (api) => api.findProductById('1')],
  ])('%s get price and payments from the chain that sells them, wherever the customer goes', async (_, ask) => {
    const { api, http } = facadeWith(on);
    // The assignment yields the new id, a non-empty string, so `&&` goes on to the answer. The
    // store thus changes while the products are being answered, and later requests must not follow
    // it.
    const goToOtherChain = () => (api.storeId = api.commerce.storeId = '715839934');
    http
      .on('GET', 'productview/', () => goToOtherChain() && { catalogEntryView: [{ uniqueID: '1' }] })
      .on('GET', 'department/findbyIds', { departments: { 1: 'Electrónica' } })
      .on('GET', '/price?', { EntitledPrice: [{ productId: '1' }] });
    await outcome(ask(api));
    const asked = http.requests.map(({ url }) => url.split('/store/')[1].split(/[?/]/).slice(0, 2));
    expect(asked).toEqual(asked.map(([, resource]) => ['1', resource]));
    // An empty list would pass the comparison above. The settings are asked for only once
    // electronics were found, so this shows that the whole path ran.
    expect(asked.map(([, resource]) => resource)).toContain('online_store');
  });

  it('have their own price also when they are asked for before the dictionary has arrived', async () => {
    const texts = {};
    const { api, http } = facadeWith(texts);
    vi.spyOn(api.translate, 'load').mockImplementation(() => timer(20).pipe(map(() => Object.assign(texts, on))));
    http
      .on('GET', 'productview/', { catalogEntryView: [{ uniqueID: '1', price: [{ usage: 'Offer', value: '3000' }] }] })
      .on('GET', 'department/findbyIds', { departments: { 1: 'Electrónica' } })
      .on('GET', '/price?', { EntitledPrice: [{ productId: '1', UnitPrice: [{ price: { value: 1800 } }] }] });
    // Both requests are created while the texts are still empty. Two price rows prove the special
    // price, as the product itself has just one.
    for (const request of [api.findProductsBySearchTerm('reloj'), api.findProductsByIds(['1'])]) {
      expect(await outcome(request)).toMatchObject({ catalogEntryView: [{ price: [{ value: '1800' }, {}] }] });
    }
  });

  it('are treated like other products when the feature is switched off', async () => {
    const [watch] = await reloj('3000', { texts: {} });
    expect(watch).toMatchObject({ productoElectronico: false, price: [{ value: '3000' }] });
  });
});

describe('a single product', () => {
  // The code comes as JSON text inside `response`. When that text is `null`, the product gets a
  // dash instead of lacking the field.
  it.each([
    ['{"field4":"X-1"}', 'X-1'],
    ['null', '-'],
  ])('includes the product code of %s', async (response, productEntryField) => {
    const { api, http } = facadeWith();
    http.on('GET', 'productview/byId/5', { catalogEntryView: [{ uniqueID: '5' }] });
    http.on('POST', 'GetCatentryField4', { response });
    expect(await outcome(api.findProductById('5'))).toMatchObject({ catalogEntryView: [{ productEntryField }] });
  });

  it('is emitted from the cache first, then as the server returns it', async () => {
    const { api, http } = facadeWith();
    const prices: unknown[] = [];
    // The first round finds no cached product and emits 999 once; the second emits the cached 999,
    // then the fresh 1099. Waiting for each value keeps the next answer from being registered too
    // early.
    for (const value of ['999', '1099']) {
      http.on('GET', 'productview/byId/5', { catalogEntryView: [{ uniqueID: '5', price: [{ value }] }] });
      api
        .findProductById('5', true)
        .subscribe(({ catalogEntryView }) => prices.push(catalogEntryView![0].price![0].value));
      await vi.waitFor(() => expect(prices).toContain(value));
    }
    expect(prices).toEqual(['999', '999', '1099']);
  });

  it('fails with 404 when the search server returns no product', async () => {
    const { api, http } = facadeWith();
    http.on('GET', 'productview/A%2FB%2010', { catalogEntryView: [] });
    expect(await outcome(api.findProductByPartNumber('A/B 10'))).toEqual({ failed: { status: 404 } });
  });
});

describe('product lists', () => {
  // The key is encoded as one path segment, and an empty `orderBy` is left out. A facet that is
  // already encoded goes out unchanged; a raw one is encoded, its percent sign becoming `%25`.
  it.each([
    ['playera 50%/niño', {}, 'playera%2050%25%2Fni%C3%B1o'],
    ['dos palabras', { facets: ['a', 'b'], orderBy: '' }, 'dos%20palabras?facet=a&facet=b'],
    ['*', { facets: ['marca%3A%22Ni%C3%B1o+1%22'] }, '*?facet=marca%3A%22Ni%C3%B1o+1%22'],
    ['*', { facets: ['marca:"Niño 50%"'] }, '*?facet=marca%3A%22Ni%C3%B1o%2050%25%22'],
  ])('for %j with %j request %s', async (key, query, address) => {
    const { api, http } = facadeWith();
    http.on('GET', 'productview', { catalogEntryView: [] });
    await outcome(api.findProductsBySearchTerm(key, { ...query, pageSize: 20 }));
    await outcome(api.findProductsByCategory(key, { ...query, pageSize: 20 }));
    expect(http.requests.map(({ url }) => url.split('productview/')[1])).toEqual([
      `bySearchTerm/${address}`,
      `byCategory/${address}`,
    ]);
    expect(http.requests[0].parameters).toEqual({ pageSize: '20', langId: '-5' });
  });
});

it('loads the categories of the given store, the cached ones first', async () => {
  const { api, http } = facadeWith();
  const seen: unknown[] = [];
  for (const name of ['Damas', 'Niños']) {
    http.on('GET', '/715839934/categoryview/@top', { catalogGroupView: [{ name }] });
    api.findTopCategories('715839934').subscribe((answer) => seen.push(answer.catalogGroupView![0].name));
    await vi.waitFor(() => expect(seen).toContain(name));
  }
  expect(seen).toEqual(['Damas', 'Damas', 'Niños']);
});

it('emits the error of a failed suggestion request as a normal value', async () => {
  const { api, http } = facadeWith();
  http.on('GET', 'sitecontent/suggestions', failure(500));
  // An error would come back wrapped in `failed`, as in the 404 test above.
  expect(await outcome(api.findSuggestions('te'))).toMatchObject({ status: 500 });
});
