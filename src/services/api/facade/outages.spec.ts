/*
 * Breaks one endpoint at a time and checks what the API facade still returns. Each table row names
 * an address fragment, a request, and the result expected for a failure 500 and for an empty
 * answer. Both runs build a new facade whose fake servers otherwise answer everything. Expected
 * objects list only the part fed by the broken endpoint, since `toMatchObject` ignores further
 * fields.
 */
import type { ApiResourcesProvider } from '@services/api/resources';
import type { Observable } from 'rxjs';
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

/**
 * A function rather than a ready Observable, because the facade it needs is built anew for each
 * run.
 */
type Request = (api: ApiResourcesProvider) => Observable<unknown>;

const placedOrder: Request = (api) => api.findByOrderId('7');
const cart: Request = (api) => api.getCart();
const search: Request = (api) => api.findProductsBySearchTerm('reloj');
const product: Request = (api) => api.findProductById('10');

const watch = { uniqueID: '10', price: [{ usage: 'Offer', value: '3600' }] };
const line = { productId: '10', partNumber: 'P10' };

/** Servers on which everything exists, except that requests whose address contains `url` get this answer. */
function serversWith(url: string, answer: unknown) {
  const { api, http } = facadeWith({
    'activo-productos-electronicos-9': '1',
    'nombre-departamento-electronicos': 'Electrónica',
  });
  http
    .on('GET', 'order/7', { x_field3: 'guide', orderItem: [line] })
    .on('GET', 'cart/@self', { orderItem: [line] })
    .on('POST', 'tracking/order', { response: { shipments: [] } })
    .on('GET', 'devolucion/7', { data: { codeDevolution: 1 } })
    .on('GET', 'productview/', { catalogEntryView: [watch] })
    .on('GET', 'department/findbyIds', { departments: { 10: 'Electrónica' } })
    .on('GET', '/price?', { EntitledPrice: [{ productId: '10', UnitPrice: [{ price: { value: 3240 } }] }] })
    .on('GET', 'online_store', {});
  // This has to come after the answers above, as it replaces one of them. Both methods are
  // registered because tracking is requested with POST and the other parts with GET.
  for (const method of ['GET', 'POST']) http.on(method, url, answer);
  return api;
}

// Customers act on what they read here: "there is none" must only be said when the server has said so.
it.each<[url: string, request: Request, whileDown: object, whenNone: object]>([
  ['tracking/order', placedOrder, { tracking: undefined }, { tracking: null }],
  ['devolucion/7', placedOrder, { refund: undefined }, { refund: null }],
  ['productview/', placedOrder, { orderItem: [line] }, { orderItem: [line] }],
  ['department/', search, { catalogEntryView: [watch] }, { catalogEntryView: [{ productoElectronico: false }] }],
  ['/price?', product, { catalogEntryView: [watch] }, { catalogEntryView: [{ productoElectronico: true }] }],
  // A wrong price would make the sums of the cart wrong.
  [
    '/price?',
    cart,
    { orderItem: [{ ...line, catalogEntryView: undefined }] },
    { orderItem: [{ catalogEntryView: {} }] },
  ],
])('while %s is down, the rest is returned, and not as if there were none', async (url, request, down, none) => {
  expect(await outcome(request(serversWith(url, failure(500))))).toMatchObject(down);
  // An empty object is a successful answer without data. For tracking, `answer?.response` is then
  // undefined and `partOf` turns it into null, while the 500 above ends in its `catchError` and
  // gives undefined.
  expect(await outcome(request(serversWith(url, {})))).toMatchObject(none);
});
