import type { Observable } from 'rxjs';
import type { PromotionCodesAnswer } from '../records/cart';
import { type CommerceClient, path } from './client';

export function promotionsResources(client: CommerceClient) {
  return {
    applyPromotioncode(body: { promoCode: string }): Observable<unknown> {
      return client._post({ url: 'cart/@self/assigned_promotion_code', auth: 'id' }, { body });
    },
    removePromotionCode(code: string): Observable<unknown> {
      return client._delete({ url: path`cart/@self/assigned_promotion_code/${code}`, auth: 'id' });
    },
    getAssignedPromotioncodeInfo(): Observable<PromotionCodesAnswer | null> {
      return client._get({ url: 'cart/@self/assigned_promotion_code', auth: 'id' });
    },
  };
}
