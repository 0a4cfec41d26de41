/*
 * Gives customers their order history, single orders, deliveries and returns. Apart from the
 * history, which asks the world for the caller's own orders, placed orders are reached through
 * `ownOrder`, which checks the buyer. A return moves through the order's `refund` record: the POST
 * route accepts it while `codeDevolution` is 1 and sets it to 2, and the mail route reads that
 * value later.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Order, ReturnLine } from '../../src/services/api/records/cart.ts';
import { requested } from '../data/orders.ts';
import { Refusal } from '../refusal.ts';
import { orderView } from '../state/carts.ts';
import type { PlacedOrder } from '../state/orders.ts';
import { callerOf, world } from '../world.ts';

interface Asked {
  Params: { store: string; id: string };
  Querystring: { pageNumber?: string; pageSize?: string };
}

/** Placed orders, their deliveries and returns. */
export function orders(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';

  const missing = () => new Refusal('_ERR_ORDER_NOT_FOUND', 'No encontramos ese pedido', 404);
  // Finds a placed order of the caller. An unknown id and an order of another buyer throw the same
  // 404, so the answer doesn't tell which ids exist.
  const ownOrder = (request: FastifyRequest, id: string): PlacedOrder => {
    const found = world().orders.find(`${id}`);
    if (!found || found.order.buyerId !== callerOf(request)) throw missing();
    return found;
  };

  server.get<Asked>(`${base}/order/@history`, async (request) => {
    const all = world().orders.history(request.params.store, callerOf(request));
    const size = Number(request.query.pageSize) || 15;
    // Page numbers count from 1, and anything lower or unreadable is read as 1. With a page size
    // of 5, page 2 starts at index 5.
    const start = (Math.max(1, Number(request.query.pageNumber) || 1) - 1) * size;
    return { recordSetTotal: all.length, recordSetCount: all.length, Order: all.slice(start, start + size) };
  });
  // Also returns a cart that is still open: the summary page checks here whether its order has been placed already.
  server.get<Asked>(`${base}/order/:id`, async (request): Promise<Order> => {
    // Carts are looked up first because a cart and the order made from it share one id. After the
    // checkout the cart is removed and the lookup goes on to the placed orders.
    const cart = world().carts.findById(request.params.id);
    if (cart?.userId === callerOf(request)) return orderView(cart);
    return ownOrder(request, request.params.id).order;
  });
  server.post<{ Body: { orderId: string } }>(`${base}/tracking/order`, async (request) => {
    const { delivery } = ownOrder(request, request.body.orderId);
    return delivery ? { response: delivery } : {};
  });

  server.get<Asked>(`${base}/devolucion/:id`, async (request) => ({
    data: ownOrder(request, request.params.id).refund,
  }));
  server.post<Asked & { Body: { orderList: ReturnLine[] } }>(`${base}/devolucion/:id`, async (request) => {
    const { refund, order } = ownOrder(request, request.params.id);
    const lines = request.body.orderList;
    // The length is checked here because `some` is false for an empty list, so a request without
    // products would otherwise pass the next check.
    const open = refund.codeDevolution === 1 && lines.length;
    // One product that can't be returned refuses the whole request, and a product without an entry
    // in `returnItemsQty` counts as such. Nothing has been changed at this point.
    if (!open || lines.some(({ orderItemId }) => refund.returnItemsQty?.[orderItemId]?.returnable !== 1)) {
      throw new Refusal('_ERR_NOT_RETURNABLE', 'Estos productos no se pueden devolver');
    }
    // From here a second request for the same order is refused, since only 1 counts as open.
    refund.codeDevolution = 2;
    // Keyed by order item id, so if an item is sent twice, its last line wins. A size of '0' is
    // stored as 'N/A'.
    refund.returnedItems = Object.fromEntries(
      lines.map(({ orderItemId, reason, tipoDevolucion: type, size, comments }) => [
        orderItemId,
        { reason, type, size: size === '0' ? 'N/A' : size, comments },
      ]),
    );
    Object.assign(refund, requested(new Date(), order.orderId));
    return { response: { STATUS: 'SUCCESS' } };
  });
  server.get<Asked>(`${base}/devolucion/:id/resend-mail`, async (request) => ({
    response: { sent: ownOrder(request, request.params.id).refund.codeDevolution === 2 },
  }));

  server.post(`${base}/kzfraude/triggerOrder/:id`, async () => ({ response: { STATUS: 'SUCCESS' } }));
}
