/*
 * Handles the open cart, from adding products to choosing delivery, and gives other routes
 * `cartOf` and `openCart` to find it. Carts belong to a user and a chain, and the first product
 * added begins one. Handlers change the cart object directly, and reading it goes through
 * `orderView`. Adding products and setting delivery check all their input before the first change,
 * so a refused request leaves the cart as it was.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { NewOrderItem, OrderItemChange, ShippingInfo } from '../../src/services/api/records/cart.ts';
import { findSku } from '../data/catalogue.ts';
import { isExclusive, promotions } from '../data/promotions.ts';
import { Refusal } from '../refusal.ts';
import { type Cart, orderView } from '../state/carts.ts';
import { callerOf, world } from '../world.ts';

interface Asked {
  Params: { store: string; code: string };
}

/** Returns the user's open cart in the chain that the URL names. Throws a `Refusal` when there is none. */
export function cartOf(request: FastifyRequest): Cart {
  const cart = world().carts.find((request.params as Asked['Params']).store, callerOf(request));
  if (!cart) throw new Refusal('_ERR_ORDER_NOT_FOUND', 'No hay un carrito abierto', 404);
  return cart;
}

/** As `cartOf`, but throws also when the body names another order, such as one that has been placed already. */
export function openCart(request: FastifyRequest): Cart {
  const cart = cartOf(request);
  // A request may come without a body, hence the empty object. The ID is compared as text, so the
  // number 1001 matches the cart "1001".
  const { orderId } = (request.body ?? {}) as { orderId?: string };
  if (orderId && `${orderId}` !== cart.orderId)
    throw new Refusal('_ERR_ORDER_NOT_OPEN', 'El pedido ya no está abierto');
  return cart;
}

/**
 * Drops decimals and turns what can't be read as a number into 0: "2.9" gives 2, and "abc" or
 * undefined gives 0.
 */
const wholeNumber = (value: unknown) => Math.trunc(Number(value)) || 0;

/** The open cart: its lines, promotion codes and delivery. */
export function cart(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store/cart';

  // IDs are compared as text, so a numeric ID from a request body also finds its line.
  const line = (cart: Cart, orderItemId: string) => {
    const found = cart.lines.find((one) => one.orderItemId === `${orderItemId}`);
    if (!found) throw new Refusal('_ERR_ORDERITEM_NOT_FOUND', 'El producto ya no está en el carrito', 404);
    return found;
  };
  // `line` throws for an unknown ID before `splice` runs. That matters because `indexOf` would
  // give -1, and `splice(-1, 1)` removes the last line.
  const remove = (cart: Cart, orderItemId: string) => {
    cart.lines.splice(cart.lines.indexOf(line(cart, orderItemId)), 1);
  };

  server.get(`${base}/@self`, async (request) => orderView(cartOf(request)));
  // There is nothing to do: the totals are calculated each time the cart is read.
  server.post(`${base}/calculate`, async (request) => {
    callerOf(request);
    return {};
  });
  server.post<Asked & { Body: { orderItem: NewOrderItem[] } }>(base, async (request, reply) => {
    const { store } = request.params;
    const userId = callerOf(request);
    // Every item is checked before a cart is looked up or begun, so one bad item refuses the whole
    // request without leaving an empty cart or half the items.
    const wanted = request.body.orderItem.map(({ productId, partNumber, quantity }) => {
      const sku = findSku(`${productId ?? ''}`) ?? findSku(`${partNumber ?? ''}`);
      // A product must have a price, belong to the chain in the URL and be ordered at least once;
      // 0.5 truncates to 0 and is refused.
      if (!sku || sku.product.price === null || sku.product.storeId !== store || wholeNumber(quantity) < 1) {
        throw new Refusal('_ERR_RETRIEVE_PRICE', 'Este producto no se puede comprar');
      }
      return { sku, quantity: wholeNumber(quantity) };
    });
    const { carts } = world();
    // The counter advances for an order ID only when a new cart is begun.
    const cart = carts.find(store, userId) ?? carts.begin(store, userId, `${world().nextId++}`);
    const orderItem = wanted.map(({ sku, quantity }) => {
      // Lines are matched by SKU object, which relies on `findSku` returning the same object for
      // the same SKU. With 2 in the cart, adding 3 gives one line of 5; repeats within one request
      // merge likewise.
      let line = cart.lines.find((one) => one.sku === sku);
      // Starts at 0 because the next line adds the quantity for new and existing lines alike.
      if (!line) cart.lines.push((line = { orderItemId: `${world().nextId++}`, sku, quantity: 0 }));
      line.quantity += quantity;
      return { orderItemId: line.orderItemId };
    });
    return reply.code(201).send({ orderId: cart.orderId, orderItem });
  });
  server.put<Asked & { Body: { orderItem: OrderItemChange[] } }>(`${base}/@self/update_order_item`, async (request) => {
    const cart = cartOf(request);
    for (const { orderItemId, quantity } of request.body.orderItem) {
      // Zero, negative and unreadable quantities remove the line.
      if (wholeNumber(quantity) > 0) line(cart, orderItemId).quantity = wholeNumber(quantity);
      else remove(cart, orderItemId);
    }
    return { orderId: cart.orderId, orderItem: request.body.orderItem };
  });
  server.put<Asked & { Body: { orderItemId: string } }>(`${base}/@self/delete_order_item`, async (request) => {
    const cart = cartOf(request);
    remove(cart, request.body.orderItemId);
    return { orderId: cart.orderId };
  });

  // With no codes, `codes.length` is 0, and spreading 0 adds nothing, so the response has no
  // `promotionCode` field at all.
  const codesOf = ({ orderId, codes }: Cart) => ({
    orderId,
    ...(codes.length && { promotionCode: codes.map((code) => ({ code })) }),
  });
  server.get(`${base}/@self/assigned_promotion_code`, async (request) => codesOf(cartOf(request)));
  server.post<Asked & { Body: { promoCode: string } }>(`${base}/@self/assigned_promotion_code`, async (request) => {
    const cart = cartOf(request);
    const code = `${request.body.promoCode}`;
    // `hasOwn` keeps inherited names out: the code "constructor" would otherwise find a function
    // instead of a promotion.
    const promotion = Object.hasOwn(promotions, code) ? promotions[code] : undefined;
    // Comes before the check for exclusive codes; otherwise entering the same exclusive code twice
    // would be reported as invalid rather than duplicated.
    if (cart.codes.includes(code)) {
      throw new Refusal('ERR_PROMOTION_CODE_DUPLICATED', 'El código ya está en tu carrito');
    }
    // A cart takes at most one exclusive code, though codes that aren't exclusive can stand beside
    // it.
    if (!promotion || (isExclusive(code) && cart.codes.some(isExclusive))) {
      throw new Refusal('ERR_PROMOTION_CODE_INVALID', 'El código no es válido');
    }
    if (promotion.once && world().orders.hasUsed(cart.userId, code)) {
      throw new Refusal('ERR_PROMOTION_CODE_USED', 'Ya usaste ese código');
    }
    // A code without effect gets a normal response but isn't stored, so it doesn't appear among
    // the cart's codes.
    if (!promotion.noEffect) cart.codes.push(code);
    return { orderId: cart.orderId };
  });
  server.delete<Asked>(`${base}/@self/assigned_promotion_code/:code`, async (request) => {
    const cart = cartOf(request);
    if (!cart.codes.includes(request.params.code)) {
      throw new Refusal('ERR_PROMOTION_CODE_INVALID', 'El código no está en tu carrito');
    }
    cart.codes = cart.codes.filter((code) => code !== request.params.code);
    return { orderId: cart.orderId };
  });

  server.put<Asked & { Body: ShippingInfo }>(`${base}/@self/shipping_info`, async (request) => {
    const cart = cartOf(request);
    // Resolves all addresses and lines first. If one is unknown, it throws here, before any line
    // has been changed.
    const changes = request.body.orderItem.map(({ orderItemId, addressId, shipModeId }) => {
      const address = world().people.address(cart.userId, addressId);
      if (!address) throw new Refusal('_ERR_INVALID_ADDR', 'La dirección no existe');
      return { line: line(cart, orderItemId), address, shipModeId };
    });
    // Looks at the whole cart, including lines that the request doesn't mention. With a stock of
    // 3, a quantity of 3 passes and 4 is refused.
    if (cart.lines.some(({ sku, quantity }) => quantity > sku.stock)) {
      throw new Refusal('_API_CANT_RESOLVE_FFMCENTER', 'No hay existencias suficientes');
    }
    for (const { line, address, shipModeId } of changes) Object.assign(line, { address, shipModeId });
    return { orderId: cart.orderId };
  });
}
