import { type Observable, switchMap } from 'rxjs';
import type { Order, ShippingInfo } from '../records/cart';
import type { StoreId } from '../records/store';
import { cartOperations } from './cart';
import type { ApiFrame } from './frame';

export function shippingOperations(api: ApiFrame) {
  const { getCart } = cartOperations(api);
  return {
    /** Sets the address and the shipping method of each line, and returns the cart. */
    updateOrderShippingInfo(body: ShippingInfo, storeId?: StoreId | null): Observable<Order> {
      return api.changing(() =>
        api.commerce.updateOrderShippingInfo(body, storeId).pipe(switchMap(() => getCart(true, storeId))),
      );
    },
  };
}
