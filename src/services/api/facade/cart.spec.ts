import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

const products = { catalogEntryView: ['10', '11', '12'].map((uniqueID) => ({ uniqueID, partNumber: `P${uniqueID}` })) };
const line = (productId: string, quantity: string) => ({ orderItemId: `line-${productId}`, productId, quantity });
const stockCheckOn = {
  'activo-validar-inventario-car-agregar-carrito-9': '1',
  API_BAD_INV_2: 'Hay {currentlyAvailable}, pides {quantity} de {partNumber}',
};

/** A server with these lines in the cart, and three pieces of each SKU in stock. */
function shop(texts: Record<string, string>, ...lines: ReturnType<typeof line>[]) {
  const world = facadeWith(texts);
  world.http
    .on('GET', 'cart/@self', lines.length ? { orderId: '7', orderItem: lines } : failure(404))
    .on('GET', 'productview/byIds', products)
    .on('GET', 'inventory/GetAvailability', { response: [{ currentlyAvailable: 3 }] })
    .on('POST', '/cart', { orderItem: [{ orderItemId: 'new' }] })
    .on('POST', 'cart/calculate', {})
    .on('PUT', 'cart/@self', {});
  const steps = () => world.http.requests.map(({ method, url }) => `${method} ${url.split(/store\/\d+\//)[1]}`);
  return { ...world, steps };
}

describe('the cart', () => {
  it('adds the product data to each line', async () => {
    const { api } = shop({}, line('11', '1'), line('99', '1'));
    expect(await outcome(api.getCart())).toMatchObject({
      orderItem: [{ productId: '11', catalogEntryView: { partNumber: 'P11' } }, { catalogEntryView: undefined }],
    });
  });

  it('fails when it is empty, unless failWhenEmpty is false', async () => {
    const { api, http } = shop({});
    expect(await outcome(api.getCart())).toMatchObject({ failed: { status: 404 } });
    expect(await outcome(api.getCart(false))).toEqual({ status: 204 });
    http.on('GET', 'cart/@self', { orderId: '7' });
    expect(await outcome(api.getCart())).toEqual({ failed: { status: 404 } });
    expect(await outcome(api.getCart(false))).toEqual({ status: 204 });
  });

  it('sends nothing while offline', async () => {
    const { api, http, globalVars } = shop({});
    globalVars.isConnectNetwork = false;
    const add = api.addOrderItem([{ productId: '10', quantity: 1 }]);
    expect(await outcome(add)).toEqual({ failed: 'Error de conexión a internet' });
    expect(http.requests).toEqual([]);
  });

  it.each([
    { inCart: [], added: 3, answer: { responseAddCart: { orderItem: [{ orderItemId: 'new' }] } } },
    { inCart: [line('10', '2')], added: 1, answer: { orderId: '7' } },
    { inCart: [line('10', '3')], added: 1, answer: { failed: 'Hay 3, pides 4 de P10' } },
    { inCart: [line('11', '3')], added: 4, answer: { failed: 'Hay 3, pides 4 de P10' } },
  ])('with $inCart.length lines adds $added pieces only if in stock', async ({ inCart, added, answer }) => {
    const { api, http } = shop(stockCheckOn, ...inCart);
    // The server creates the cart when the first line is added.
    http.on('POST', '/cart', () => {
      http.on('GET', 'cart/@self', { orderId: '7', orderItem: [line('10', '1')] });
      return { orderItem: [{ orderItemId: 'new' }] };
    });
    const lines = [{ productId: '10', partNumber: 'P10', quantity: added }];
    expect(await outcome(api.addOrderItem(lines))).toMatchObject(answer);
    expect(http.sent('/cart').some(({ method, url }) => method === 'POST' && url.endsWith('/cart'))).toBe(
      !('failed' in answer),
    );
  });

  it('does not request the stock when the check is switched off', async () => {
    const { api, steps } = shop({}, line('10', '9'));
    await outcome(api.addOrderItem([{ productId: '10', quantity: 1 }]));
    expect(steps()).toEqual(['POST cart', 'POST cart/calculate', 'GET cart/@self', expect.stringContaining('byIds')]);
    await outcome(api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]));
    expect(steps()).not.toContain('GET inventory/GetAvailability');
    expect(steps()).toContain('PUT cart/@self/delete_order_item');
  });

  it('changes quantities line by line', async () => {
    const { api, http } = shop({}, line('10', '1'), line('11', '1'));
    const seen: unknown[] = [];
    await new Promise<void>((complete) =>
      api
        .updateOrderItem([{ orderItemId: 'line-10', quantity: 2 }, { orderItemId: 'line-11' }], '7')
        .subscribe({ next: (cart) => seen.push(cart), complete }),
    );
    expect(seen).toHaveLength(2);
    expect(http.sent('update_order_item').map(({ body }) => body)).toEqual([
      { orderItem: [{ orderItemId: 'line-10', quantity: '2' }], orderId: '7' },
      { orderItem: [{ orderItemId: 'line-11', quantity: '1' }], orderId: '7' },
    ]);
  });

  it('replaces a size and keeps the quantity', async () => {
    const { api, http, steps } = shop(stockCheckOn, line('10', '2'));
    await outcome(api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]));
    expect(steps().indexOf('GET inventory/GetAvailability')).toBeLessThan(
      steps().indexOf('PUT cart/@self/delete_order_item'),
    );
    expect(http.requests.find(({ url }) => url.endsWith('/cart'))!.body).toEqual({
      orderItem: [{ productId: '11', partNumber: 'P11', quantity: '2' }],
    });
  });

  it('keeps the old size when the new one is out of stock or its stock is unknown', async () => {
    const { api, http } = shop(stockCheckOn, line('10', '2'));
    const change = () => outcome(api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]));
    http.on('GET', 'inventory/GetAvailability', { response: [] });
    expect(await change()).toEqual({ failed: 'Hay 0, pides 2 de P11' });
    http.on('GET', 'inventory/GetAvailability', failure(500));
    expect(await change()).toMatchObject({ failed: { status: 500 } });
    expect(http.sent('delete_order_item')).toEqual([]);
  });

  it('adds the old size back when the server refuses the new one and first does not show the cart', async () => {
    const { api, http } = shop({}, line('10', '2'));
    const added: unknown[] = [];
    http.on('POST', '/cart', ({ body }: { body: unknown }) => {
      added.push((body as { orderItem: object[] }).orderItem[0]);
      if (added.length > 1) return {};
      const carts = [failure(500)];
      http.on('GET', 'cart/@self', () => carts.pop() ?? { orderId: '7', orderItem: [] });
      return failure(500);
    });
    const change = api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]);
    expect(await outcome(change)).toMatchObject({ failed: { status: 500 } });
    expect(added).toEqual([
      { productId: '11', partNumber: 'P11', quantity: '2' },
      { productId: '10', quantity: '2' },
    ]);
  });

  it('replaces a size only once, even if the responses of both steps are lost', async () => {
    const { api, http } = shop({}, line('10', '2'));
    let lines = [line('10', '2')];
    http.on('GET', 'cart/@self', () => ({ orderId: '7', orderItem: lines }));
    http.on('PUT', 'delete_order_item', () => ((lines = []), failure(0)));
    http.on('POST', '/cart', () => ((lines = [...lines, line('11', '2')]), failure(0)));
    http.on('POST', 'cart/calculate', {});
    const change = api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]);
    expect(await outcome(change)).toMatchObject({ orderItem: [{ productId: '11', quantity: '2' }] });
    expect(lines).toHaveLength(1);
  });

  it('is empty after its last line was removed', async () => {
    const { api } = shop({});
    expect(await outcome(api.deleteOrderItem('line-10', '7'))).toEqual({ status: 204 });
  });
});

describe('promotion codes', () => {
  it('are encoded in the address, and fail when the server accepts but does not assign them', async () => {
    const { api, http } = facadeWith();
    const applied = { promotionCode: [{ code: 'P150' }] };
    http.on('POST', 'assigned_promotion_code', {}).on('DELETE', 'assigned_promotion_code', {});
    http.on('GET', 'assigned_promotion_code', applied);
    expect(await outcome(api.applyPromotioncode({ promoCode: 'p150' }))).toEqual(applied);
    expect(await outcome(api.applyPromotioncode({ promoCode: 'A' }))).toEqual({
      failed: 'Este código no aplica a tu compra',
    });
    await outcome(api.removePromotionCode('A/B 10'));
    expect(http.sent('/assigned_promotion_code/')[0].url).toMatch(/assigned_promotion_code\/A%2FB%2010$/);
  });
});
