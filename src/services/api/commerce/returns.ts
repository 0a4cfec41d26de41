/*
 * Reads and saves the return of an order and has its instructions sent again, with the order id in
 * the URL each time.
 */
import type { Observable } from 'rxjs';
import type { Refund, ReturnLine } from '../records/cart';
import { type CommerceClient, path } from './client';

export function returnsResources(client: CommerceClient) {
  return {
    findByOrderIdStatusRefund(orderId: string): Observable<{ data?: Refund } | null> {
      // `fullData` is the text '1' because query parameters are strings.
      return client._get({ url: path`devolucion/${orderId}`, auth: 'id+json' }, { parameters: { fullData: '1' } });
    },
    // The lines to return go in `orderList`.
    saveByOrderIdStatusRefund<T = unknown>(orderId: string, body: { orderList: ReturnLine[] }): Observable<T> {
      return client._post({ url: path`devolucion/${orderId}`, auth: 'id+json' }, { body });
    },
    resendInstructionsRefund(orderId: string): Observable<{ response?: { sent?: boolean } }> {
      return client._get({ url: path`devolucion/${orderId}/resend-mail`, auth: 'id+json' });
    },
  };
}
