/*
 * Checks how a placed order is put together from several responses, and how the order history is
 * paged by default. `placedOrder` registers a working response for the order, its products, its
 * tracking and its return. Each test then changes the order or registers a different response for
 * the one part it examines.
 */
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

/**
 * The fields of `order` are spread last, so they can replace the default line with product 10.
 */
function placedOrder(order: object, texts = {}) {
  const world = facadeWith(texts);
  world.http
    .on('GET', 'order/7', { orderId: '7', orderItem: [{ productId: '10' }], ...order })
    .on('GET', 'productview/byIds', { catalogEntryView: [{ uniqueID: '10', name: 'Tenis' }] })
    .on('POST', 'tracking/order', { response: { shipments: [] } })
    .on('GET', 'devolucion/7', { data: { codeDevolution: 1 } });
  return world;
}

describe('a placed order', () => {
  it('includes its tracking, its return and its products', async () => {
    const { api } = placedOrder({ x_field3: 'guide' });
    // `tracking` and `refund` hold the contents of `response` and `data`, without these wrappers.
    expect(await outcome(api.findByOrderId('7'))).toEqual({
      orderId: '7',
      x_field3: 'guide',
      tracking: { shipments: [] },
      refund: { codeDevolution: 1 },
      orderItem: [{ productId: '10', catalogEntryView: expect.objectContaining({ name: 'Tenis' }) }],
    });
  });

  it('names a product that has left the catalogue as the courier does', async () => {
    const line = { productId: '11', partNumber: 'AB1-001' };
    const { api, http } = placedOrder({ x_field3: 'guide', orderItem: [line, { productId: '10' }] });
    const products = [{ product_code: 'AB1001', description: 'Jersey', size: 'M' }];
    http.on('POST', 'tracking/order', { response: { shipments: [{ products }] } });
    const attributes = [{ identifier: 'Talla', values: [{ value: 'M' }] }];
    expect(await outcome(api.findByOrderId('7'))).toMatchObject({
      orderItem: [{ catalogEntryView: { name: 'Jersey', attributes } }, { catalogEntryView: { name: 'Tenis' } }],
    });
  });

  it('comes also with a courier record that nobody can read', async () => {
    const { api, http } = placedOrder({ x_field3: 'guide' });
    // An object stands where a list of shipments is expected, and the order must still arrive.
    http.on('POST', 'tracking/order', { response: { shipments: {} } });
    expect(await outcome(api.findByOrderId('7'))).toMatchObject({ orderId: '7' });
  });

  it('requests no tracking if it has none, and no return if returns are switched off', async () => {
    const { api, http } = placedOrder({});
    // `true` switches returns off, so `refund` is null although a return is registered. Without
    // `x_field3`, no tracking is requested.
    expect(await outcome(api.findByOrderId('7', true))).toMatchObject({ tracking: null, refund: null });
    expect([...http.sent('tracking'), ...http.sent('devolucion')]).toEqual([]);
  });

  // An order without lines counts as not found, even though its request succeeded. That 404
  // appears under `failed`, whereas the 403 is the result itself.
  it.each([
    { name: 'without lines', url: 'order/7', answer: { orderId: '7' }, result: { failed: { status: 404 } } },
    { name: 'that cannot be loaded', url: 'order/7', answer: failure(403), result: { status: 403 } },
  ])('$name results in $result', async ({ url, answer, result }) => {
    const { api, http } = placedOrder({});
    http.on('GET', url, answer);
    expect(await outcome(api.findByOrderId('7'))).toMatchObject(result);
  });

  it('is listed on a page of three orders by default', async () => {
    const { api, http } = facadeWith();
    http.on('GET', 'order/@history', { Order: [] });
    // The empty filter leaves the paging to the defaults, which are sent as strings.
    await outcome(api.findOrderHistory({}, '715839934'));
    expect(http.requests[0]).toMatchObject({
      url: expect.stringContaining('/715839934/order/@history'),
      parameters: { pageNumber: '1', pageSize: '3' },
    });
  });
});
