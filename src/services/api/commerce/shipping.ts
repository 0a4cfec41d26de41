import type { Observable } from 'rxjs';
import type { ShippingInfo } from '../records/cart';
import type { StoreId } from '../records/store';
import type { CommerceClient } from './client';

/** The error key when no fulfilment centre can deliver an order. */
export const _API_CANT_RESOLVE_FFMCENTER = '_API_CANT_RESOLVE_FFMCENTER';

export function shippingResources(client: CommerceClient) {
  return {
    updateOrderShippingInfo(body: ShippingInfo, storeId?: StoreId | null): Observable<unknown> {
      return client._put({ url: 'cart/@self/shipping_info', storeId, auth: 'id' }, { body });
    },
  };
}
