import dayjs from 'dayjs';
import { catchError, defer, map, mergeMap, type Observable, of, throwError } from 'rxjs';
import { failureAsValue } from '../errors';
import type {
  CardPrefixes,
  CardStatement,
  CardStatementRequest,
  KzvaleCouponDetail,
  KzvalePurchases,
  PayoffAnswer,
  StoreCardPayoff,
  UserValidation,
  VoucherCustomerSearch,
  VoucherSearchQuery,
} from '../records/store-credit';
import { TRANSPORT_MQTT } from '../topics';
import type { ApiFrame } from './frame';

export function storeCreditOperations(api: ApiFrame) {
  /** Sends a request to the voucher service. An error is emitted as a normal value, and so is an empty response. */
  const vouchers = <T>(url: string, body: object): Observable<T> =>
    api
      .answer(
        api.commerce._post<T>({ url: api._baseUrlWebApp(`s2credit/${url}`), useBase: false, reads: true }, { body }),
      )
      .pipe(
        map((answer) => answer ?? ({} as T)),
        failureAsValue(),
      );

  /** Returns a store card's statement. It is only available over the broker: without one this fails immediately. */
  const estadoDeCuentaRazoz = (cardNumber: string): Observable<CardStatement> =>
    api.answer(
      defer(() => {
        const request: CardStatementRequest = {
          NoTarjeta: cardNumber,
          Fecha: dayjs().format('YYYYMMDDHHmmss'),
          ConsecutivoPOS: api.translate.setting('ConsecutivoPOS-razoz') ?? '',
          IDPOS: api.translate.setting('IDPOS-razoz') ?? '',
          IDTienda: api.translate.setting('IDTienda-razoz') ?? '',
          Tipo: api.translate.setting('Tipo-razoz') ?? '',
        };
        return api.topicRequest<CardStatement>('razozEstadoCuenta', request, { mode: TRANSPORT_MQTT, bare: true });
      }),
    );

  const checkVoucherCustomer = (number: string | number): Observable<VoucherCustomerSearch> =>
    vouchers('customer-search', { customer: String(number) });

  const checkCard = (number: string): Observable<CardStatement> =>
    estadoDeCuentaRazoz(number).pipe(
      map((statement) => ({ ...statement, STATUS_CODE: 200, status: 1 })),
      catchError((failure: unknown) => {
        // The service says itself if it doesn't know the number. These texts mean that it hasn't answered.
        const isSaid = typeof failure === 'string' && !['', 'timeout', api.globalVars.errorGenerico].includes(failure);
        return throwError(() => (isSaid ? failure : api.translate.instant('mensaje-error-tarjeta-clubkz')));
      }),
    );

  return {
    estadoDeCuentaRazoz,

    /** Returns the first digits (BINs) of the bank cards that can be used to pay off a store card. */
    getCatalogoBines(userId: string): Observable<CardPrefixes | null> {
      const url = api._baseUrlWebApp('tarjetaclubkz/bines');
      return api.checked(() => api.commerce._get({ url, useBase: false }, { parameters: { userId } }));
    },
    /** Pays a store card off with a bank card. */
    pagarAbono(payment: StoreCardPayoff): Observable<PayoffAnswer | null> {
      const url = api._baseUrlWebApp('tarjetaclubkz/abono', 'v2/');
      return api.checked(() => api.commerce._post({ url, useBase: false }, { body: payment }));
    },

    /** Checks the numbers that a user has entered: the voucher customer number, the store card number, or both. */
    validarUsuario(
      hasVoucher: boolean,
      hasCard: boolean,
      voucherNumber?: string | number,
      cardNumber?: string,
    ): Observable<UserValidation> {
      const customer: Observable<VoucherCustomerSearch | null> = hasVoucher
        ? checkVoucherCustomer(voucherNumber ?? '')
        : of(null);
      return customer.pipe(
        mergeMap((searchCustomerKzVale) => {
          let card: Observable<CardStatement | null> = of(null);
          if (hasCard) {
            // While statements are switched off, a card isn't checked if there is also a voucher number.
            const trusted = hasVoucher && !api.translate.isActive('activo-estado-cuenta-razoz');
            card = trusted ? of({ STATUS_CODE: 200, status: 1 }) : checkCard(cardNumber ?? '');
          }
          return card.pipe(map((searchTarjetaClubKz) => ({ searchCustomerKzVale, searchTarjetaClubKz })));
        }),
      );
    },

    /** Returns the purchases of a voucher customer. */
    searchCoupons(query: VoucherSearchQuery = {}): Observable<KzvalePurchases> {
      return vouchers('customer/coupon-search', query);
    },
    searchCoupon(coupon: string | number): Observable<KzvaleCouponDetail> {
      return vouchers('coupon-search', { coupon: String(coupon) });
    },
  };
}
