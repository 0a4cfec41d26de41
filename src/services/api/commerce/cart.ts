/*
 * Defines the requests that read and change the open order. They send the stored identity as
 * headers, and a store id of null or undefined falls back to the client's own store. None of them
 * uses the response cache, so each subscription asks the server.
 */
import type { Observable } from 'rxjs';
import type { AddToCartAnswer, NewOrderItem, Order, OrderItemChange } from '../records/cart';
import type { StoreId } from '../records/store';
import type { CommerceClient } from './client';

export function cartResources(client: CommerceClient) {
  return {
    /** Returns the open order, without the product data of its lines. Fails with status 404 when there is none. */
    getCart(storeId?: StoreId | null): Observable<Order | null> {
      return client._get({ url: 'cart/@self', storeId, auth: 'id' });
    },
    addOrderItem(
      body: { orderItem: NewOrderItem[]; orderId?: string },
      storeId?: StoreId | null,
    ): Observable<AddToCartAnswer> {
      return client._post({ url: 'cart', storeId, auth: 'id' }, { body });
    },
    updateOrderItem(
      body: { orderItem: OrderItemChange[]; orderId?: string },
      storeId?: StoreId | null,
    ): Observable<unknown> {
      return client._put({ url: 'cart/@self/update_order_item', storeId, auth: 'id' }, { body });
    },
    deleteOrderItem(body: { orderItemId: string; orderId?: string }, storeId?: StoreId | null): Observable<unknown> {
      // This has to be a PUT: the body names the line to remove, and the client's `_delete` passes
      // no body on.
      return client._put({ url: 'cart/@self/delete_order_item', storeId, auth: 'id' }, { body });
    },
    calculateOrder(usageIds: string[] = [], storeId?: StoreId | null): Observable<unknown> {
      // Without ids the server still receives a list, `{ calculationUsageId: [] }`.
      return client._post({ url: 'cart/calculate', storeId, auth: 'id' }, { body: { calculationUsageId: usageIds } });
    },
  };
}
