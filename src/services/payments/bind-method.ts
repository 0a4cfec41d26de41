import type { Order } from '@services/api/records/cart';
import type { ApiResourcesProvider } from '@services/api/resources';
import { type Observable, switchMap, tap } from 'rxjs';

/**
 * Replaces the order's payment lines by one for this method, without an amount. Returns the order: its total may differ
 * by method. Fails if the servers don't know its total, because then nobody can agree to it.
 */
export function bindMethod(api: ApiResourcesProvider, orderId: string, method: string): Observable<Order> {
  const unbound = { payMethodId: method, protocolData: [{ value: 'true', name: 'unbound' }] };
  return api.addPaymentInstruction(orderId, [unbound], true).pipe(
    switchMap(() => api.preCheckout(orderId)),
    switchMap(() => api.getCart(true)),
    tap(({ grandTotal }) => {
      if (!grandTotal) throw new Error('No total in the response');
    }),
  );
}
