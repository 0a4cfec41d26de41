import type { Observable } from 'rxjs';
import type { ReturnLine } from '../records/cart';
import type { ApiFrame } from './frame';

export function returnsOperations(api: ApiFrame) {
  return {
    /** Asks for lines of an order to be taken back. */
    saveByOrderIdStatusRefund<T = unknown>(orderId: string, lines: ReturnLine[]): Observable<T> {
      return api.answer(api.commerce.saveByOrderIdStatusRefund<T>(orderId, { orderList: lines }));
    },
    /** Sends the mail with the return's instructions again. */
    resendInstructionsRefund(orderId: string): Observable<{ response?: { sent?: boolean } }> {
      return api.answer(api.commerce.resendInstructionsRefund(orderId));
    },
  };
}
