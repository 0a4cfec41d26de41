import type { Observable } from 'rxjs';
import type { ReturnLine } from '../records/cart';
import type { ApiFrame } from './frame';

export function returnsOperations(api: ApiFrame) {
  return {
    /** Requests the return of some lines of an order. */
    saveByOrderIdStatusRefund<T = unknown>(orderId: string, lines: ReturnLine[]): Observable<T> {
      return api.answer(api.commerce.saveByOrderIdStatusRefund<T>(orderId, { orderList: lines }));
    },
    /** Sends the e-mail with the return instructions again. */
    resendInstructionsRefund(orderId: string): Observable<{ response?: { sent?: boolean } }> {
      return api.answer(api.commerce.resendInstructionsRefund(orderId));
    },
  };
}
