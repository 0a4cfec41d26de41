import type { Observable } from 'rxjs';
import type { ShippingInfo } from '../records/cart';
import type { StoreId } from '../records/store';
import type { CommerceClient } from './client';

/** The error key of an order that no fulfilment centre can serve. */
export const _API_CANT_RESOLVE_FFMCENTER = '_API_CANT_RESOLVE_FFMCENTER';

export function shippingResources(client: CommerceClient) {
  return {
    updateOrderShippingInfo(body: ShippingInfo, storeId?: StoreId | null): Observable<unknown> {
      return client._put({ url: 'cart/@self/shipping_info', storeId, auth: 'id' }, { body });
    },
  };
}
