import { map, type Observable, of, switchMap, throwError } from 'rxjs';
import type { Order } from '../records/cart';
import type {
  CardTokens,
  GatewaySession,
  InstallmentOption,
  PaymentInstruction,
  PayPalPlusAnswer,
  UsablePaymentInfo,
} from '../records/payment';
import type { StoreId } from '../records/store';
import type { TranslateProvider } from '@services/foundation/translate';
import { CALCULATION_USAGE_IDS, cartOperations } from './cart';
import type { ApiFrame } from './frame';

/** How often the payment instructions are sent at most. */
const MAX_POSTS = 3;

export function paymentsOperations(api: ApiFrame) {
  const { commerce } = api;
  const { getCart } = cartOperations(api);
  const webApp = <T>(path: string, body: object, version?: string): Observable<T> =>
    commerce._post({ url: api._baseUrlWebApp(path, version), useBase: false }, { body });
  /** Registers a payment with the web services and returns the id that they give it. */
  const announce = (path: string, payment: object): Observable<string> =>
    api.answer(webApp<{ uuid?: string; error?: unknown } | null>(path, payment)).pipe(
      map((answer) => {
        if (answer?.error || !answer?.uuid) throw answer;
        return answer.uuid;
      }),
    );

  /** The server sometimes stores instructions without an id. Then all of them are deleted and sent again. */
  function post(orderId: string, lines: PaymentInstruction[], storeId: StoreId, attempt = 1): Observable<unknown> {
    return commerce.addPaymentInstruction(orderId, lines, storeId).pipe(
      switchMap((answer) => {
        const stored = answer?.paymentInstruction ?? [];
        if (stored.length && stored.every((line) => line.piId)) return of(null);
        api.log.fatal('ApiResourcesProvider', '_doAddPaymentInstruction', orderId, lines, answer);
        if (attempt === MAX_POSTS) return throwError(() => api.globalVars.errorGenerico);
        return commerce
          .deleteAllPaymentInstructions(storeId)
          .pipe(switchMap(() => post(orderId, lines, storeId, attempt + 1)));
      }),
    );
  }

  /** Stores how the order is paid. */
  function setPaymentInstruction(
    orderId: string,
    lines: PaymentInstruction[],
    deleteFirst = false,
    calculate = true,
    storeId = api.storeId,
  ): Observable<unknown> {
    return api.checked(() =>
      (deleteFirst ? commerce.deleteAllPaymentInstructions(storeId) : of(null)).pipe(
        switchMap(() => post(orderId, lines, storeId)),
        switchMap(() => (calculate ? commerce.calculateOrder(CALCULATION_USAGE_IDS, storeId) : of(null))),
      ),
    );
  }

  return {
    /**
     * Returns the order's payment methods. With `dictionary`, only those switched on there, with their display names.
     */
    getUsablePaymentInfo(dictionary?: TranslateProvider | null, storeId?: StoreId): Observable<UsablePaymentInfo> {
      return api.checked(() =>
        commerce.getUsablePaymentInfo(storeId).pipe(
          map((answer) => {
            if (!dictionary) return answer;
            const methods = (answer?.usablePaymentInformation ?? [])
              .filter(({ paymentMethodName }) => {
                const key = `paymentMethodName-${paymentMethodName}`;
                return dictionary.isOn(key) || dictionary.isActive(key);
              })
              .map((method) => ({
                ...method,
                paymentMethodAlias:
                  dictionary.setting(`paymentMethodName-${method.paymentMethodName}-alias`) ?? method.description,
              }));
            if (!methods.length) throw { status: 404 };
            return { ...answer, usablePaymentInformation: methods };
          }),
        ),
      );
    },

    setPaymentInstruction,
    /** Like `setPaymentInstruction`, but returns the payment instructions as the server has stored them. */
    addPaymentInstruction(
      orderId: string,
      lines: PaymentInstruction[],
      deleteFirst = false,
      calculate = true,
      storeId = api.storeId,
    ): Observable<PaymentInstruction[]> {
      return setPaymentInstruction(orderId, lines, deleteFirst, calculate, storeId).pipe(
        switchMap(() => commerce.getPaymentInfo(storeId)),
        map((answer) => answer?.paymentInstruction ?? []),
      );
    },
    deleteAllPaymentInstructions(storeId?: StoreId): Observable<unknown> {
      return api.checked(() => commerce.deleteAllPaymentInstructions(storeId));
    },
    updatePaymentInstruction(orderId: string, lines: PaymentInstruction[], storeId = api.storeId): Observable<Order> {
      return api.checked(() =>
        commerce.updatePaymentInstruction(orderId, lines, storeId).pipe(switchMap(() => getCart(true, storeId))),
      );
    },

    preCheckout(orderId: string, storeId?: StoreId): Observable<null> {
      return api.checked(() => commerce.preCheckout(orderId, storeId).pipe(map(() => null)));
    },
    /** Places the order. Must not be retried automatically, because that could place it twice. */
    checkout<T = unknown>(orderId: string, email?: string | null, storeId?: StoreId): Observable<T> {
      return api.checked(() => commerce.checkout<T>(orderId, email, storeId));
    },

    /** Returns the card gateway's instalment options. The first one is a single payment. */
    getPromotionsBanamex(orderId: string): Observable<{ promotions: InstallmentOption[] }> {
      const label = (payments: string) => api.translate.instant(`${payments}-numberOfPayments-description-banamex`);
      return api.checked(() =>
        commerce.getPromotionsBanamex(orderId).pipe(
          map((answer) => ({
            promotions: [
              { min: 1, label: label('1'), value: '', id: '' },
              ...(answer?.data?.paymentPlanOffer ?? []).map((plan) => ({
                min: Number(plan.minimumOrderAmount ?? 0),
                label: label(String(plan.numberOfPayments)),
                value: String(plan.numberOfPayments),
                id: plan.paymentPlanProductId,
              })),
            ],
          })),
        ),
      );
    },
    getCardsTokensBanamex(userId: string): Observable<CardTokens> {
      return api.checked(() => commerce.getCardsTokensBanamex(userId));
    },
    createSessionBanamex(order: Order, version: string): Observable<{ session?: { id: string } }> {
      return api.checked(() =>
        webApp('banamex/session', { storeId: api.storeId, orderId: order.orderId, userId: order.buyerId, version }),
      );
    },
    /** Creates a gateway session for a saved card. */
    createSessionWithTokenBanamex(
      order: Order,
      securityCode: string,
      token: string,
      amount: string | number,
      planId = '',
      numberOfPayments = '',
    ): Observable<GatewaySession> {
      const { orderId, buyerId: memberId = '' } = order;
      return api.checked(() =>
        commerce.createSessionWithTokenBanamex({
          planId,
          numberOfPayments,
          amount,
          orderId,
          securityCode,
          token,
          memberId,
        }),
      );
    },
    /** Completes the gateway session of a new card. */
    updateSessionCreateTokenBanamex(
      sessionId: string,
      order: Order,
      amount: string | number,
      planId = '',
      numberOfPayments = '',
      saveTokenCard = false,
    ): Observable<GatewaySession> {
      return api.checked(() =>
        commerce.updateSessionCreateTokenBanamex({
          sessionId,
          planId,
          numberOfPayments,
          saveTokenCard,
          amount,
          orderId: order.orderId,
          sourceOfFundsType: 'CARD',
        }),
      );
    },

    /** Creates a session for the card gateway's older payment page and returns its id. */
    createHostedSession(orderId: string): Observable<string> {
      return api.answer(commerce.createHostedSession(orderId)).pipe(
        map(({ response }) => {
          if (!response || response === 'failed') throw api.globalVars.errorGenerico;
          return response;
        }),
      );
    },
    /** Stores what the gateway's older payment page displays. Returns the id with which the page loads it. */
    configureHostedPage(configuration: object): Observable<string> {
      return announce('banamex/config', configuration);
    },

    createPayPalOrder(orderId: string): Observable<{ paypalOrderId: string }> {
      return api.answer(commerce.createPayPalOrder({ orderId }));
    },
    createPayPalPlusPayment(orderId: string): Observable<PayPalPlusAnswer | null> {
      return api.checked(() => commerce.createPayPalPlusPayment(orderId));
    },
    createOrderAplazo(orderId: string): Observable<{ data?: { urlAplazo: string } }> {
      return commerce.createOrderAplazo(orderId);
    },

    removeKzValeSegment(orderId: string, storeId?: StoreId): Observable<unknown> {
      return api.checked(() => commerce.removeKzValeSegment(orderId, storeId));
    },
    /** Starts a payment with the store credit's electronic voucher. */
    procesarKzValeElectronico<T>(record: { orderId: string; storeId: StoreId; userId: string }): Observable<T> {
      return api.checked(() => webApp('kzvaleelectronico/procesar', record));
    },
    /** Reports that the voucher has been used for the order. */
    pagoKzValeElectronico<T>(record: {
      orderId: string;
      userId: string;
      storeId: StoreId;
      uuid: string;
    }): Observable<T> {
      return api.checked(() => webApp('kzvaleelectronico/pago', record, 'v2/'));
    },
    /** Registers the amount to pay with the voucher, and returns the id of the payment. */
    configureVoucher(payment: { orderId: string; amount: string | number }): Observable<string> {
      return announce('kzvaleelectronico/config', { ...payment, app: 'kz' });
    },
    /** Logs the result that the voucher platform has returned. */
    logVoucher(result: object): Observable<unknown> {
      const url = api._baseUrlWebApp('kzvaleelectronico/log');
      return api.answer(commerce._put({ url, useBase: false }, { body: result }));
    },
    /** Returns what `configureVoucher` has registered. */
    kzvaleelectronico_config<T>(uuid: string): Observable<T> {
      return api.answer(
        commerce._get<T>(
          { url: api._baseUrlWebApp('kzvaleelectronico/config'), useBase: false },
          { parameters: { uuid } },
        ),
      );
    },
  };
}
