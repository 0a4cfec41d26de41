/*
 * Checks the stock, store and product name operations against fake HTTP answers. Each test builds
 * its own facade, registers the raw answers and passes the returned observable to `outcome`. A
 * failure shows up there as an object with a `failed` field, so successes and failures are
 * compared in the same way.
 */
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

type Facade = ReturnType<typeof facadeWith>['api'];

describe('stock', () => {
  const request = { sku: 'P1', state: '9', city: '3', showBy: '1' } as const;
  const stores = { data: [{ name: 'Centro', quantity: 2, latitud: '19', longitud: '-99' }] };

  // Each row holds the call, the method and path to answer, the raw server answer and the expected
  // outcome.
  it.each([
    {
      name: 'online',
      ask: (api: Facade) => api.getInventoryAvailabilityByProductId(['1', '2']),
      url: 'GET inventoryavailability/1,2',
      answer: { InventoryAvailability: [{ productId: '1', inventoryStatus: 'Available' }] },
      result: { InventoryAvailability: [{ productId: '1', inventoryStatus: 'Available' }] },
    },
    {
      name: 'of a SKU',
      ask: (api: Facade) => api.GetAvailability('P1', '1'),
      url: 'GET inventory/GetAvailability',
      answer: { response: [{ currentlyAvailable: 3 }] },
      result: { response: [{ currentlyAvailable: 3 }], productId: '1' },
    },
    {
      name: 'of a SKU, with an empty response',
      ask: (api: Facade) => api.GetAvailability('P1', '1'),
      url: 'GET inventory/GetAvailability',
      answer: null,
      result: { failed: null },
    },
    {
      name: 'in the stores of a city',
      // The answer is encoded twice: `response` is JSON text inside JSON, and the whole stands in
      // a comment. Both layers must be parsed to get `stores` back.
      ask: (api: Facade) => api.getDisponibilidadTienda(request),
      url: 'POST wcs/shop/inventory/GetInventoryStore',
      answer: `/*${JSON.stringify({ response: JSON.stringify(stores), msg: 'ok' })}*/`,
      result: { response: stores, msg: 'ok' },
    },
    {
      name: 'in the stores of a city that has none',
      // Here `response` is the text "null". It parses to null, which is replaced by an empty
      // object, while `msg` is kept.
      ask: (api: Facade) => api.getDisponibilidadTienda(request),
      url: 'POST wcs/shop/inventory/GetInventoryStore',
      answer: '/*{"response":"null","msg":"Nada"}*/',
      result: { response: {}, msg: 'Nada' },
    },
    {
      name: 'in the stores of a city, with an invalid response',
      // This text isn't JSON, so parsing throws, and the caller gets null instead of the syntax
      // error.
      ask: (api: Facade) => api.getDisponibilidadTienda(request),
      url: 'POST wcs/shop/inventory/GetInventoryStore',
      answer: '<html>',
      result: { failed: null },
    },
  ])('$name', async ({ ask, url, answer, result }) => {
    const { api, http } = facadeWith();
    const [method, path] = url.split(' ');
    http.on(method, path, answer);
    expect(await outcome(ask(api))).toEqual(result);
  });

  it('in other stores lists the nearest store first, with parsed opening hours', async () => {
    const { api, http } = facadeWith();
    // The parser splits at the comma and then at spaces, and expects times at fixed places. The
    // other store's text has "a" where the first opening time belongs, so it must stay as it is.
    const hours = 'Lunes a Sábado 10:00 a 21:00, Domingo 11:00 a 20:30';
    http.on('GET', 'productAvailability/Availability/P1', {
      response: {
        productsNotAvailable: [
          {
            status: 'Con Existencia',
            physicalStores: [
              { distance: '12.5', hours },
              { distance: '9', hours: 'Abierto de 10 a 21, siempre' },
            ],
          },
        ],
      },
    });
    // The distances are strings and must be compared as numbers: as text, "12.5" would come before
    // "9".
    const availability = await outcome(api.findproductAvailabilityByPartNumber('P1', '4', 'a', 'b', 19, -99));
    // Monday to Saturday share the first pair of times, which gives six equal entries; 21:00
    // becomes 09:00 PM.
    const week = Array(6).fill({ day: expect.any(String), openAt: '10:00 AM', closeAt: '09:00 PM' });
    expect(availability).toMatchObject({
      productsNotAvailable: [
        {
          physicalStores: [
            { distance: '9', hours: 'Abierto de 10 a 21, siempre' },
            { distance: '12.5', hours: [...week, { day: 'domingo', openAt: '11:00 AM', closeAt: '08:30 PM' }] },
          ],
        },
      ],
    });
  });
});

// Both forms must lead to the same URL. The plain name ends in a bare "%", on which
// `decodeURIComponent` throws, so it can't simply be decoded first.
it.each(['Playera%20ni%C3%B1o%2050%25', 'Playera niño 50%'])(
  'finds a product by its name, encoded or not: %s',
  async (name) => {
    const { api, http } = facadeWith();
    http.on('GET', '/getPartNumber/Playera%20ni%C3%B1o%2050%25', { response: { PartNumber: ['P1'] } });
    expect(await outcome(api.findProductPartNumberByName(name))).toBe('P1');
  },
);

it('returns a setting of the store, and fails when it is missing', async () => {
  const { api, http } = facadeWith();
  http.on('GET', 'online_store', { resultList: [{ userData: { merchant_bnx: 'M' } }] });
  expect(await outcome(api.onlineStore('merchant_bnx'))).toBe('M');
  expect(await outcome(api.onlineStore())).toEqual({ merchant_bnx: 'M' });
  // A missing setting fails with null, while the server error below keeps its status.
  expect(await outcome(api.onlineStore('mp_public_key'))).toEqual({ failed: null });
  http.on('GET', 'online_store', failure(500));
  expect(await outcome(api.onlineStore('merchant_bnx'))).toMatchObject({ failed: { status: 500 } });
});
