/*
 * Wraps the loyalty club's calls: joining, balances, cards, flags, and linking or unlinking a
 * card. They all go through two local helpers, which fix the authentication mode and leave each
 * method only its URL and data. Joining takes two calls, first the one that sends the code and
 * then the activation.
 */
import type { Observable } from 'rxjs';
import type {
  ClubActivationRequest,
  ClubkzBalance,
  ClubkzPuntosCardForCheckout,
  ClubkzRewardsBalance,
  LoyaltyCards,
  LoyaltyFlags,
} from '../records/loyalty';
import { type CommerceClient, path } from './client';

export function loyaltyResources(client: CommerceClient) {
  // `T` is inferred from the return type of the calling method and isn't checked at run time, so a
  // wrong declaration there goes unnoticed.
  const get = <T>(url: string, parameters?: Record<string, string>): Observable<T> =>
    client._get({ url, auth: 'id+json' }, { parameters });
  const post = <T>(url: string, body: object): Observable<T> => client._post({ url, auth: 'id+json' }, { body });

  return {
    /** Joins the club with the one-time code from `sendOTPClubkzRewards`. */
    registroClubkzRewards(request: ClubActivationRequest): Observable<{ code: number; data?: unknown }> {
      return post('clubkz/loyalty/activate-card', request);
    },
    sendOTPClubkzRewards(phone: string): Observable<{ sent?: boolean; data?: { message?: string } }> {
      return post('clubkz/loyalty/send-code', { phone });
    },
    clubkzPuntosGetBalance(): Observable<ClubkzBalance | null> {
      return get('CKZPuntos/getBalance');
    },
    clubkzRewardsBalance(): Observable<{ data?: ClubkzRewardsBalance } | null> {
      return get('clubkzrewards/balance');
    },
    // An empty `type` spreads to nothing and leaves the parameter out, whereas `transactions` is
    // sent even when false. Without arguments, the query is just transactions=false; with ('A',
    // true), it is type=A and transactions=true.
    clubkzLoyaltyCards(type = '', transactions = false): Observable<LoyaltyCards | null> {
      return get('clubkz/loyalty/cards', { ...(type && { type }), transactions: String(transactions) });
    },
    clubkzLoyaltyCardforcheckout(): Observable<ClubkzPuntosCardForCheckout> {
      return get('clubkz/loyalty/card-for-checkout');
    },
    clubkzLoyaltyFlags(): Observable<LoyaltyFlags | null> {
      return get('clubkz/loyalty/flags');
    },
    /** Unlinks a card from the customer. */
    clubkzPuntosDeleteCard<T>(request: { email: string; password: string; cardType: number }): Observable<T> {
      return post('clubkz/loyalty/card/unlink', request);
    },
    /** Checks whether a card can be linked. */
    clubkzPuntosRegistrateCard<T>(cardId: string): Observable<T> {
      return get(path`clubkz/loyalty/card/validate/${cardId}`);
    },
    /** Links a card to the customer. */
    clubkzPuntosGetBalanceWeb<T>(request: { email: string; password: string; cardId: string }): Observable<T> {
      return post('clubkz/loyalty/card/link', request);
    },
  };
}
