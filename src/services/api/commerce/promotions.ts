/*
 * Applies, removes and lists the promotion codes of the current cart, with one URL for the
 * collection.
 */
import type { Observable } from 'rxjs';
import type { PromotionCodesAnswer } from '../records/cart';
import type { StoreId } from '../records/store';
import { type CommerceClient, path } from './client';

export function promotionsResources(client: CommerceClient) {
  return {
    applyPromotioncode(body: { promoCode: string }, storeId?: StoreId): Observable<unknown> {
      // A new code travels in the body under `promoCode`.
      return client._post({ url: 'cart/@self/assigned_promotion_code', storeId, auth: 'id' }, { body });
    },
    removePromotionCode(code: string, storeId?: StoreId): Observable<unknown> {
      // Here the code is a segment of the URL instead, so it has to go through `path`.
      return client._delete({ url: path`cart/@self/assigned_promotion_code/${code}`, storeId, auth: 'id' });
    },
    getAssignedPromotioncodeInfo(storeId?: StoreId): Observable<PromotionCodesAnswer | null> {
      return client._get({ url: 'cart/@self/assigned_promotion_code', storeId, auth: 'id' });
    },
  };
}
