/*
 * Runs the cart and promotion code operations against a fake server and checks both the results
 * and the requests behind them. Simple cases use fixed answers from `shop`. The tests for lost
 * answers and repeated tries keep the cart in a local `lines` array instead, which the fake
 * handlers change as a server would, so that they can compare what the cart really holds with what
 * the caller was told. Much depends on the order of requests: stock before adding, and adding
 * before removing.
 */
import { facadeWith, outcome } from '../../../testing/facade';
import { failure, type SentRequest } from '../../../testing/fake-http';
import type { SizeAttempts, OrderItem } from '../records/cart';
import type { ApiResourcesProvider } from '../resources';

/**
 * The catalogue knows SKUs 10, 11 and 12 only. It gives the same answer whichever ids are
 * requested.
 */
const products = { catalogEntryView: ['10', '11', '12'].map((uniqueID) => ({ uniqueID, partNumber: `P${uniqueID}` })) };
const line = (productId: string, quantity: string) => ({ orderItemId: `line-${productId}`, productId, quantity });
/**
 * These texts switch the stock check on and supply its message. With 3 in stock and 4 wanted, the
 * placeholders give 'Hay 3, pides 4 de P10'.
 */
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
    // SKU 99 is not in the catalogue. Its line must stay in the cart, without product data.
    const { api } = shop({}, line('11', '1'), line('99', '1'));
    expect(await outcome(api.getCart())).toMatchObject({
      orderItem: [{ productId: '11', catalogEntryView: { partNumber: 'P11' } }, { catalogEntryView: undefined }],
    });
  });

  it('asks for the products that it had together with its lines, and only then for others', async () => {
    const { api, http, steps } = shop({}, line('10', '1'));
    // This first read makes the facade remember that the cart holds SKU 10. The next read can then
    // request that product without waiting for the lines.
    await outcome(api.getCart());
    http.requests.length = 0;
    let answer = (_: object) => {};
    // The cart request stays open until the test calls `answer`. Whatever is sent before that
    // can't depend on the lines.
    http.on('GET', 'cart/@self', () => new Promise((resolve) => (answer = resolve)));
    const cart = outcome(api.getCart());
    // Sorted, because the two requests go out together and their order doesn't matter.
    await vi.waitFor(() => expect(steps().sort()).toEqual(['GET cart/@self', 'GET productview/byIds?id=10']));
    answer({ orderId: '7', orderItem: [line('10', '1'), line('11', '1')] });
    expect(await cart).toMatchObject({
      orderItem: [{ catalogEntryView: { partNumber: 'P10' } }, { catalogEntryView: { partNumber: 'P11' } }],
    });
    // The first two requests are those from above. Only SKU 11 was not expected, so only its data
    // is requested now.
    expect(steps().slice(2)).toEqual(['GET productview/byIds?id=11']);
  });

  it.each(['cart/calculate', 'cart/@self', 'productview'])('asks again if %s is never answered', async (url) => {
    const { api, http } = shop({}, line('10', '1'));
    // Only the first request to this address stays without an answer. The repeated one gets it.
    const isSilent = (request: SentRequest) => http.sent(url).indexOf(request) === 0;
    const method = url === 'cart/calculate' ? 'POST' : 'GET';
    // One object serves all three addresses: it has the fields of an order as well as those of a
    // product list.
    const answer = { orderId: '7', orderItem: [line('10', '1')], ...products };
    http.on(method, url, (request: SentRequest) => (isSilent(request) ? new Promise(() => undefined) : answer));
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    // The third argument makes the facade calculate before it reads, so that each of the three
    // requests occurs.
    const cart = outcome(api.getCart(true, null, true));
    await vi.waitFor(() => expect(http.sent(url)).toHaveLength(1));
    await vi.advanceTimersByTimeAsync(15_000);
    expect(await cart).toMatchObject({ orderItem: [{ catalogEntryView: { partNumber: 'P10' } }] });
  });

  it('fails when it is empty, unless failWhenEmpty is false', async () => {
    const { api, http } = shop({});
    expect(await outcome(api.getCart())).toMatchObject({ failed: { status: 404 } });
    expect(await outcome(api.getCart(false))).toEqual({ status: 204 });
    // An order without lines counts as empty too, just like the 404 above.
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

  // Three pieces are in stock, and the pieces in the cart count as well: 0 + 3 and 2 + 1 fit, 3 +
  // 1 does not. In the last row the three pieces of SKU 11 don't count for SKU 10, and 0 + 4 is
  // too many by itself.
  it.each([
    { inCart: [], added: 3, answer: { responseAddCart: { orderItem: [{ orderItemId: 'new' }] } } },
    { inCart: [line('10', '2')], added: 1, answer: { status: 0 } },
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
    // Nine pieces are already more than the stock of three, so the adding can only succeed if
    // nobody checks.
    const { api, steps } = shop({}, line('10', '9'));
    await outcome(api.addOrderItem([{ productId: '10', quantity: 1 }]));
    expect(steps()).toContain('POST cart');
    await outcome(api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]));
    expect(steps()).not.toContain('GET inventory/GetAvailability');
    expect(steps()).toContain('PUT cart/@self/delete_order_item');
  });

  it('changes quantities line by line', async () => {
    const { api, http } = shop({}, line('10', '1'), line('11', '1'));
    const seen: unknown[] = [];
    // Collects all values up to completion, because the cart is emitted once per change and not
    // only at the end.
    await new Promise<void>((complete) =>
      api
        .updateOrderItem([{ orderItemId: 'line-10', quantity: 2 }, { orderItemId: 'line-11' }], '7')
        .subscribe({ next: (cart) => seen.push(cart), complete }),
    );
    expect(seen).toHaveLength(2);
    // Each change has its own request, with the quantity as a string. The second change names no
    // quantity, so 1 is sent.
    expect(http.sent('update_order_item').map(({ body }) => body)).toEqual([
      { orderItem: [{ orderItemId: 'line-10', quantity: '2' }], orderId: '7' },
      { orderItem: [{ orderItemId: 'line-11', quantity: '1' }], orderId: '7' },
    ]);
  });

  it('replaces a size and keeps the quantity', async () => {
    const { api, http, steps } = shop(stockCheckOn, line('10', '2'));
    await outcome(api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]));
    // The stock comes first, and the old line goes last. If a step fails, the customer still has
    // the old size.
    const order = ['GET inventory/GetAvailability', 'POST cart', 'PUT cart/@self/delete_order_item'];
    expect(steps().filter((step) => order.includes(step))).toEqual(order);
    // The change names no quantity, so the 2 pieces of the old line are taken over.
    expect(http.requests.find(({ url }) => url.endsWith('/cart'))!.body).toEqual({
      orderItem: [{ productId: '11', partNumber: 'P11', quantity: '2' }],
    });
  });

  it('keeps the old size when the new one is out of stock or its stock is unknown', async () => {
    const { api, http } = shop(stockCheckOn, line('10', '2'));
    const change = () => outcome(api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', partNumber: 'P11' }]));
    // An answer without a stock record counts as 0 pieces. A failed request is different: its own
    // failure is passed on, as the 500 below shows.
    http.on('GET', 'inventory/GetAvailability', { response: [] });
    expect(await change()).toEqual({ failed: 'Hay 0, pides 2 de P11' });
    http.on('GET', 'inventory/GetAvailability', failure(500));
    expect(await change()).toMatchObject({ failed: { status: 500 } });
    expect(http.sent('delete_order_item')).toEqual([]);
  });

  /** For each kind of request, when the next ones fail: "before" the server has done its work, "after" it, or not. */
  type Faults = Partial<Record<'read' | 'add' | 'remove', string[]>>;
  // The line is added, but the answer is lost. The read before the adding works (''), and the one
  // that looks whether the line has arrived fails. This is a function because the faults are used
  // up by `shift`, so each row needs its own arrays.
  const lineBreaks = (): Faults => ({ add: ['after'], read: ['', 'before'] });
  const changes = {
    'adds a piece': (api: ApiResourcesProvider) => api.addOrderItem([{ productId: '10', quantity: '1' }]),
    'changes a size': (api: ApiResourcesProvider, attempts: SizeAttempts) =>
      api.updateOrderItem([{ orderItemId: 'line-10', productId: '11', attempts }]),
  };

  // The last column has one entry per try: how it ended, and what the cart held then. In 'the line
  // breaks' for an added piece, the first try fails although the cart has gone from 2 to 3. The
  // second try finds the 3 pieces that it expects, adds nothing and reports success. After a try
  // that was reported as done, the same call adds another piece: 3 becomes 4.
  it.each<[string, keyof typeof changes, Faults, string[]]>([
    ['the answer is lost', 'adds a piece', { add: ['after'] }, ['done: 3 of 10', 'done: 4 of 10']],
    ['the request is lost', 'adds a piece', { add: ['before'] }, ['failed: 2 of 10', 'done: 3 of 10']],
    ['the line breaks', 'adds a piece', lineBreaks(), ['failed: 3 of 10', 'done: 3 of 10']],
    [
      "the cart can't be read then",
      'adds a piece',
      { read: ['', '', 'before'] },
      ['done: 3 of 10', 'failed: 3 of 10', 'done: 4 of 10'],
    ],
    ['both answers are lost', 'changes a size', { add: ['after'], remove: ['after'] }, ['done: 2 of 11']],
    ['the request is lost', 'changes a size', { add: ['before'] }, ['failed: 2 of 10', 'done: 2 of 11']],
    ['the line breaks', 'changes a size', lineBreaks(), ['failed: 2 of 10, 2 of 11', 'done: 2 of 11']],
    [
      "the old size can't be removed",
      'changes a size',
      { remove: Array(3).fill('before') },
      ['failed: 2 of 10, 2 of 11', 'done: 2 of 11'],
    ],
  ])('when %s, whoever %s can try again and gets nothing twice', async (_title, change, faults, tries) => {
    const { api, http } = shop({});
    let lines = [line('10', '2')];
    const serve = (name: keyof Faults, method: string, url: string, work: (body: never) => unknown) =>
      http.on(method, url, ({ body }: SentRequest) => {
        // Each request takes the next fault of its kind. An empty string, or no fault left, means
        // that it works normally.
        const fault = faults[name]?.shift();
        // With 'before' the work is left out. With 'after' the cart changes, but the caller gets
        // the same failure as if nothing had happened.
        const answer = fault !== 'before' && work(body as never);
        return fault ? failure(0) : answer;
      });
    serve('read', 'GET', 'cart/@self', () => ({ orderId: '7', orderItem: lines }));
    serve('remove', 'PUT', 'delete_order_item', ({ orderItemId }: OrderItem) => {
      lines = lines.filter((each) => each.orderItemId !== orderItemId);
      return {};
    });
    serve('add', 'POST', '/cart', ({ orderItem: [{ productId, quantity }] }: { orderItem: OrderItem[] }) => {
      // Pieces of a SKU that is already in the cart are added to its line, so a repeated request
      // would show as a higher quantity: 2 + 1 = 3, then 4.
      const before = lines.find((each) => each.productId === productId)?.quantity ?? 0;
      const others = lines.filter((each) => each.productId !== productId);
      lines = [...others, line(productId, `${Number(before) + Number(quantity)}`)];
      return {};
    });
    http.on('POST', 'cart/calculate', {});
    // Shared by all tries of a row. From it a later try knows which sizes were sent before, and
    // what else was in the cart at first.
    const attempts = { tried: [] };
    const results = [];
    while (results.length < tries.length) {
      const end = 'failed' in ((await outcome(changes[change](api, attempts))) as object) ? 'failed' : 'done';
      results.push(`${end}: ${lines.map(({ productId, quantity }) => `${quantity} of ${productId}`).join(', ')}`);
      // Reading the cart like this must not settle a lost addition. Only `cartIsSeen` does that,
      // and it isn't called here.
      await outcome(api.getCart(false, null, true)); // for the badge
    }
    expect(results).toEqual(tries);
  });

  // The columns are the cart before, the tries, and the cart afterwards. '11!' means that size 11
  // is added but the answer is lost, '11?' that the server refuses it, '+11' that a piece is added
  // elsewhere, and '11×2' two pieces. With 10 and 11 in the cart, '11!' makes two pieces of 11.
  // Choosing 12 then reduces them to the one that was there before, and removes 10.
  it.each([
    ['at once', ['10'], ['11!', '12'], ['12']],
    ['after another lost answer', ['10'], ['11!', '12!', '13'], ['13']],
    ['the first one again', ['10'], ['11!', '12!', '11'], ['11']],
    ['the size before', ['10'], ['11!', '10'], ['10']],
    ['none', ['10'], ['11!'], ['11']],
    ['with the unwanted size in the cart before', ['10', '11'], ['11!', '12'], ['11', '12']],
    ['but not one that was added elsewhere', ['10'], ['11!', '+13', '12'], ['12', '13']],
    ['nor one that was refused before', ['10'], ['11?', '+11', '12'], ['11', '12']],
    ['nor more pieces of the chosen one', ['10'], ['11!', '+11', '11'], ['11×2']],
    ['nor those that came after it was refused', ['10'], ['11?', '+11', '11'], ['11×2']],
  ])('takes back the size of an earlier try if the customer chooses another one: %s', async (_, had, tries, has) => {
    const { api, http } = shop({});
    let lines = had.map((productId) => line(productId, '1'));
    let isDown = false;
    http.on('GET', 'cart/@self', () => (isDown ? failure(0) : { orderId: '7', orderItem: lines }));
    http.on('PUT', 'delete_order_item', ({ body }: SentRequest) => {
      lines = lines.filter(({ orderItemId }) => orderItemId !== (body as OrderItem).orderItemId);
      return {};
    });
    http.on('PUT', 'update_order_item', ({ body }: SentRequest) => {
      const [{ orderItemId, quantity }] = (body as { orderItem: OrderItem[] }).orderItem;
      lines = lines.map((each) => (each.orderItemId === orderItemId ? { ...each, quantity } : each));
      return {};
    });
    let isLost = false;
    let isRefused = false;
    http.on('POST', '/cart', ({ body }: SentRequest) => {
      // A refusal proves that nothing was added. The size is then not noted as tried, and pieces
      // of it that turn up later are left alone.
      if (isRefused) return failure(400);
      const [{ productId }] = (body as { orderItem: OrderItem[] }).orderItem;
      const pieces = lines.find((each) => each.productId === productId)?.quantity ?? 0;
      lines = [...lines.filter((each) => each.productId !== productId), line(productId, String(Number(pieces) + 1))];
      // After a lost answer the cart can't be read either, so the facade can't find out whether
      // the size has arrived.
      isDown = isLost;
      return isLost ? failure(0) : {};
    });
    http.on('POST', 'cart/calculate', {});
    const attempts = { tried: [] };
    for (const size of tries) {
      isDown = false;
      if (size.startsWith('+')) {
        const others = lines.filter(({ productId }) => productId !== size.slice(1));
        // The difference in length is 1 if the cart had a line of this SKU, which gives 2 pieces,
        // and otherwise 0, which gives 1. That is enough here, as no row adds to a line of more
        // than one piece.
        lines = [...others, line(size.slice(1), String(1 + lines.length - others.length))];
        continue;
      }
      isLost = size.endsWith('!');
      isRefused = size.endsWith('?');
      // The change always names the line of size 10, even if that has gone by now. The pattern
      // removes the mark, so '11!' becomes '11'.
      const change = { orderItemId: 'line-10', productId: size.replace(/\D/, ''), quantity: 1, attempts };
      expect('failed' in ((await outcome(api.updateOrderItem([change]))) as object)).toBe(isLost || isRefused);
      isDown = false;
      // Forgets the unsettled addition between the tries, so that only `attempts` can tell what
      // was sent before.
      api.cartIsSeen();
    }
    const last = tries.at(-1)!;
    // With `ifAdded` nothing new is added. The old line is removed only if the chosen size has
    // reached the cart, as in the row 'none', where 11 replaces 10.
    const finish = { orderItemId: 'line-10', productId: last.replace('!', ''), quantity: 1, attempts, ifAdded: true };
    if (last.endsWith('!')) await outcome(api.updateOrderItem([finish])); // the customer has left the page
    // Sorted, because adding moves a line to the end. An entry without '×' stands for one piece.
    expect(lines.map(({ productId, quantity }) => [productId, quantity]).sort()).toEqual(
      has.map((each) => [each.split('×')[0], each.split('×')[1] ?? '1']),
    );
  });

  it('changes in the store in which that began, although the app shows the other chain by now', async () => {
    const { api, http } = shop(stockCheckOn, line('10', '1'));
    const goTo = (storeId: string) => (api.storeId = api.commerce.storeId = storeId);
    // Switches to the other store while the cart is being read, in the middle of each change.
    // `goTo` returns '2', which is truthy, so the handler still answers with the order.
    http.on('GET', 'cart/@self', () => goTo('2') && { orderId: '7', orderItem: [line('10', '1')] });
    for (const change of [
      () => api.addOrderItem([{ productId: '10', quantity: 1 }]),
      () => api.updateOrderItem([{ orderItemId: 'line-10', productId: '11' }]),
      () => api.deleteOrderItem('line-10'),
    ]) {
      // Each change has to start in store 1, because the one before has left the app in store 2.
      goTo('1');
      expect(await outcome(change())).not.toHaveProperty('failed');
    }
    // Requests that go out after the switch must name store 1 as well, so the store has to be
    // taken once, at the start.
    expect(http.requests.filter(({ url }) => !url.includes('/store/1/'))).toEqual([]);
  });

  it('is empty after its last line was removed', async () => {
    const { api } = shop({});
    // The read after the removal gets 404, which means an empty cart. A cart that could not be
    // read would give status 0 instead.
    expect(await outcome(api.deleteOrderItem('line-10', '7'))).toEqual({ status: 204 });
  });
});

describe('promotion codes', () => {
  it('are encoded in the address, and fail when the server accepts but does not assign them', async () => {
    const { api, http } = facadeWith();
    const applied = { promotionCode: [{ code: 'P150' }] };
    http.on('POST', 'assigned_promotion_code', {}).on('DELETE', 'assigned_promotion_code', {});
    // The server accepts both codes, but its list has only 'P150'. So 'p150' counts as assigned in
    // spite of its small letter, and 'A' fails.
    http.on('GET', 'assigned_promotion_code', applied);
    expect(await outcome(api.applyPromotioncode({ promoCode: 'p150' }))).toEqual(applied);
    expect(await outcome(api.applyPromotioncode({ promoCode: 'A' }))).toEqual({
      failed: 'Este código no aplica a tu compra',
    });
    await outcome(api.removePromotionCode('A/B 10'));
    // The slash inside the code must become %2F, or it would start another part of the path.
    expect(http.sent('/assigned_promotion_code/')[0].url).toMatch(/assigned_promotion_code\/A%2FB%2010$/);
  });
});
