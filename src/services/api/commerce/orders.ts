/*
 * Covers an order from the check before checkout to its tracking. `preCheckout` and `checkout` act
 * on the current cart but name the order in the body, while later reads find an order by its id or
 * through the paged history. The calls share one authentication mode, and all but `tracking`
 * accept a store.
 */
import type { Observable } from 'rxjs';
import type { Order, OrderHistoryAnswer, OrderTracking } from '../records/cart';
import type { StoreId } from '../records/store';
import { type CommerceClient, path } from './client';

export function ordersResources(client: CommerceClient) {
  return {
    preCheckout(orderId: string, storeId?: StoreId | null): Observable<unknown> {
      return client._put({ url: 'cart/@self/precheckout', storeId, auth: 'id' }, { body: { orderId } });
    },
    /** Places the order. If an e-mail address is given, the server sends the confirmation there. */
    checkout<T = unknown>(orderId: string, email?: string | null, storeId?: StoreId | null): Observable<T> {
      // The notify switches are the text '1', not booleans. A null or empty `email` spreads to
      // nothing, so the recipient key is then missing rather than blank.
      const body = {
        orderId,
        notifyMerchant: '1',
        notifyOrderSubmitted: '1',
        notifyShopper: '1',
        ...(email && { notify_EMailSender_recipient: email }),
      };
      return client._post({ url: 'cart/@self/checkout', storeId, auth: 'id' }, { body });
    },
    // The defaults replace undefined only. With 2 as the sole argument, pageNumber=2 and
    // pageSize=15 are sent, both as text.
    findOrderHistory(pageNumber = 0, pageSize = 15, storeId?: StoreId | null): Observable<OrderHistoryAnswer> {
      return client._get(
        { url: 'order/@history', storeId, auth: 'id' },
        { parameters: { pageNumber: String(pageNumber), pageSize: String(pageSize) } },
      );
    },
    /** Returns a placed order, without the product data of its lines. */
    findByOrderId(orderId: string, storeId?: StoreId | null): Observable<Order> {
      return client._get({ url: path`order/${orderId}`, storeId, auth: 'id' });
    },
    tracking(orderId: string): Observable<{ response?: OrderTracking } | null> {
      // A POST that only asks for data; `reads` tells the client so.
      return client._post({ url: 'tracking/order', auth: 'id', reads: true }, { body: { orderId } });
    },
  };
}
