import type { Order } from '@services/api/records/cart';
import type { ApiResourcesProvider } from '@services/api/resources';
import { type Observable, switchMap } from 'rxjs';

/** Gives the order one new payment line, of this method and without an amount. Answers the order, whose total it may change. */
export function bindMethod(api: ApiResourcesProvider, orderId: string, method: string): Observable<Order> {
  const unbound = { payMethodId: method, protocolData: [{ value: 'true', name: 'unbound' }] };
  return api.addPaymentInstruction(orderId, [unbound], true).pipe(
    switchMap(() => api.preCheckout(orderId)),
    switchMap(() => api.getCart(true)),
  );
}
