import type { Order } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import type { ApiResourcesProvider } from '@services/api/resources';
import { type Observable, switchMap, tap } from 'rxjs';

/**
 * Replaces the order's payment lines by one for this method, without an amount. Returns the order: its total may differ
 * by method. Fails if the servers don't know its total, because then nobody can agree to it.
 */
export function bindMethod(
  api: ApiResourcesProvider,
  orderId: string,
  method: string,
  storeId: StoreId | undefined,
): Observable<Order> {
  const unbound = { payMethodId: method, protocolData: [{ value: 'true', name: 'unbound' }] };
  return api.setPaymentInstruction(orderId, [unbound], true, true, storeId).pipe(
    switchMap(() => api.preCheckout(orderId, storeId)),
    switchMap(() => api.getCart(true, storeId)),
    tap(({ grandTotal }) => {
      if (!grandTotal) throw new Error('No total in the response');
    }),
  );
}
