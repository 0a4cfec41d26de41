/*
 * Gathers the calls for paying an order. One group reads, adds, changes and clears the payment
 * instructions of the current cart, all at the same URL and told apart by the HTTP method. The
 * others talk to single payment services: they fetch offers and card tokens, open sessions or
 * create an order there. Services with a page of their own lead the customer back through an app
 * link that carries the outcome.
 */
import type { Observable } from 'rxjs';
import type {
  CardTokens,
  GatewaySession,
  PaymentInstruction,
  PaymentInstructionsAnswer,
  PaymentPlanOffers,
  PayPalPlusAnswer,
  SessionUpdateRequest,
  TokenSessionRequest,
  UsablePaymentInfo,
} from '../records/payment';
import type { StoreId } from '../records/store';
import { type CommerceClient, path } from './client';

/** The app link with which an external payment page sends the customer back. */
const returnLink = (gateway: string, status: string) =>
  `appkz://link?action=regresarApp&pasarela=${gateway}&status=${status}`;

export function paymentsResources(client: CommerceClient) {
  return {
    getUsablePaymentInfo(storeId?: StoreId | null): Observable<UsablePaymentInfo> {
      return client._get({ url: 'cart/@self/usable_payment_info', storeId, auth: 'id' });
    },
    // Adds with POST, whereas `updatePaymentInstruction` sends the same body to the same URL with
    // PUT. Mixing up the two changes what the server is asked to do, and the compiler can't notice
    // because the parameters are identical.
    addPaymentInstruction(
      orderId: string,
      paymentInstruction: PaymentInstruction[],
      storeId?: StoreId | null,
    ): Observable<PaymentInstructionsAnswer | null> {
      return client._post(
        { url: 'cart/@self/payment_instruction', storeId, auth: 'id' },
        { body: { orderId, paymentInstruction } },
      );
    },
    updatePaymentInstruction(
      orderId: string,
      paymentInstruction: PaymentInstruction[],
      storeId?: StoreId | null,
    ): Observable<unknown> {
      return client._put(
        { url: 'cart/@self/payment_instruction', storeId, auth: 'id' },
        { body: { orderId, paymentInstruction } },
      );
    },
    getPaymentInfo(storeId?: StoreId | null): Observable<PaymentInstructionsAnswer | null> {
      return client._get({ url: 'cart/@self/payment_instruction', storeId, auth: 'id' });
    },
    // Takes no instruction id: the request addresses the whole collection of the current cart, so
    // a single instruction can't be removed with it.
    deleteAllPaymentInstructions(storeId?: StoreId | null): Observable<unknown> {
      return client._delete({ url: 'cart/@self/payment_instruction', storeId, auth: 'id' });
    },
    removeKzValeSegment(orderId: string, storeId?: StoreId | null): Observable<unknown> {
      return client._get({ url: path`department/removeKzValeSegment/${orderId}`, storeId, auth: 'id' });
    },
    // The order id is part of the URL, and the offers can be null, so callers need a case for a
    // missing answer.
    getPromotionsBanamex(orderId: string): Observable<PaymentPlanOffers | null> {
      return client._get({ url: path`paymentbanamex/paymentoptionsinquiry/${orderId}`, auth: 'id+json' });
    },
    // Looks up tokens by user, not by order as the offers above are.
    getCardsTokensBanamex(userId: string): Observable<CardTokens> {
      return client._get({ url: path`paymentbanamex/token/${userId}`, auth: 'id+json' });
    },
    createSessionWithTokenBanamex(body: TokenSessionRequest): Observable<GatewaySession> {
      return client._post({ url: 'paymentbanamex/createsessionwithtoken', auth: 'id' }, { body });
    },
    updateSessionCreateTokenBanamex(body: SessionUpdateRequest): Observable<GatewaySession> {
      return client._put({ url: 'paymentbanamex', auth: 'id' }, { body });
    },
    /** Creates a session for the card gateway's older payment page. The response is "failed" if that didn't work. */
    createHostedSession(orderId: string): Observable<{ response?: string }> {
      // This failure arrives as a normal value, not as an error of the observable, so the caller
      // has to look at `response` before using the session.
      return client._post({ url: 'GetSessionAjax', auth: 'id' }, { body: { orderId } });
    },
    createOrderAplazo(orderId: string): Observable<{ data?: { urlAplazo: string } }> {
      // The three links differ only in their status, by which the app can tell the outcomes apart.
      // For a completed payment, the link ends in pasarela=aplazo&status=success; going back to
      // the cart gives status=cancel. `returnLink` inserts its arguments unencoded, so they must
      // be plain words like these.
      const body = {
        orderId,
        successUrl: returnLink('aplazo', 'success'),
        errorUrl: returnLink('aplazo', 'error'),
        cartUrl: returnLink('aplazo', 'cancel'),
      };
      return client._post({ url: 'paymentaplazo/createorder', auth: 'id' }, { body });
    },
    // Expects the order id already wrapped in an object, which becomes the body as it is.
    createPayPalOrder(body: { orderId: string }): Observable<{ paypalOrderId: string }> {
      return client._post({ url: 'createPaypalOrder', auth: 'id+json' }, { body });
    },
    /** Starts a payment with PayPal's card form. Its token is then in the order's payment instruction. */
    createPayPalPlusPayment(orderId: string): Observable<PayPalPlusAnswer | null> {
      return client._post({ url: 'paypalplus/paymentCreate', auth: 'id' }, { body: { orderId, action: 'create' } });
    },
    /** Sends the store card's verification code to the customer. */
    sendClubMsgCmd<T = unknown>(cardNumber: string, orderId: string): Observable<T> {
      // The body calls the card number `card_num`, so the parameter can't be passed in shorthand
      // form as `orderId` is.
      return client._post({ url: 'SendClubMsgCmd' }, { body: { orderId, card_num: cardNumber } });
    },
  };
}
