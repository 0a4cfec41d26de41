import { map, type Observable, switchMap } from 'rxjs';
import type { CouponsAnswer, PromotionCodesAnswer } from '../records/cart';
import { path } from '../commerce/client';
import type { ApiFrame } from './frame';
import { currentUserId } from './user-id';

export function promotionsOperations(api: ApiFrame) {
  const { commerce } = api;

  /** Returns the codes applied to the cart. With `requireCodes`, fails with the response itself when there are none. */
  function getAssignedPromotioncodeInfo(requireCodes = true): Observable<PromotionCodesAnswer | null> {
    return api.checked(() =>
      commerce.getAssignedPromotioncodeInfo().pipe(
        map((answer) => {
          if (requireCodes && !answer?.promotionCode?.length) throw answer;
          return answer;
        }),
      ),
    );
  }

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
    getAssignedPromotioncodeInfo,
    /** Applies a code. Also fails when the server accepts the code but doesn't assign it to the cart. */
    applyPromotioncode(body: { promoCode: string }): Observable<PromotionCodesAnswer | null> {
      return api.checked(() => commerce.applyPromotioncode(body).pipe(switchMap(() => getAssignedPromotioncodeInfo())));
    },
    removePromotionCode(code: string): Observable<PromotionCodesAnswer | null> {
      return api.checked(() =>
        commerce.removePromotionCode(code).pipe(switchMap(() => getAssignedPromotioncodeInfo(false))),
      );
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
