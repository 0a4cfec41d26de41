/*
 * Applies and removes promotion codes on the cart and manages the coupons in a customer's wallet.
 * Code changes run through `api.changing` and hand the store on to the commerce client. Wallet
 * operations run through `api.checked`, resolve the current user's id first and then send it in
 * the body or the path.
 */
import { map, type Observable, switchMap } from 'rxjs';
import type { CouponsAnswer, PromotionCode, PromotionCodesAnswer } from '../records/cart';
import { path } from '../commerce/client';
import type { ApiFrame } from './frame';
import { currentUserId } from './user-id';

export function promotionsOperations(api: ApiFrame) {
  const { commerce } = api;

  // The id is looked up on subscription, and `switchMap` holds the request back until it is known.
  const changeWallet = (action: string, codigo_cupon: string): Observable<CouponsAnswer> =>
    api.checked(() =>
      currentUserId(api).pipe(
        switchMap((id_usuario) =>
          commerce._post<CouponsAnswer>(
            { url: api._baseUrlWebApp(action), useBase: false },
            { body: { codigo_cupon, id_usuario } },
          ),
        ),
      ),
    );

  return {
    /** Applies a code. Fails with a text for the user when the server accepts the code, but it has no effect. */
    applyPromotioncode(body: { promoCode: string }, storeId = api.storeId): Observable<PromotionCodesAnswer | null> {
      // Letter case is ignored, so a typed "promo10" matches an assigned "PROMO10".
      const isThisCode = ({ code }: PromotionCode) => code.toUpperCase() === body.promoCode.toUpperCase();
      return api.changing(() =>
        commerce.applyPromotioncode(body, storeId).pipe(
          switchMap(() => commerce.getAssignedPromotioncodeInfo(storeId)),
          map((answer) => {
            // A null answer or one without a code list counts as no effect too. Throwing inside
            // `map` turns the text itself, not an `Error`, into the observable's failure.
            if (!answer?.promotionCode?.some(isThisCode)) throw 'Este código no aplica a tu compra';
            return answer;
          }),
        ),
      );
    },
    removePromotionCode(code: string, storeId = api.storeId): Observable<unknown> {
      return api.changing(() => commerce.removePromotionCode(code, storeId));
    },

    /** Adds a coupon to the customer's wallet. */
    addCupones(code: string): Observable<CouponsAnswer> {
      return changeWallet('add_cupon', code);
    },
    delCupones(code: string): Observable<CouponsAnswer> {
      return changeWallet('delete_cupon', code);
    },
    getCupones(): Observable<CouponsAnswer | null> {
      return api.checked(() =>
        currentUserId(api).pipe(
          switchMap((id) =>
            commerce._get<CouponsAnswer>({ url: api._baseUrlWebApp(path`${id}/listado_cupones`), useBase: false }),
          ),
        ),
      );
    },
  };
}
