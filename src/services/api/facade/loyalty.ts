import { catchError, map, mergeMap, type Observable, of, throwError } from 'rxjs';
import { commerceErrors, getErrorKeyCommerce } from '../errors';
import type {
  ClubActivationRequest,
  ClubkzPuntosCardForCheckout,
  ClubkzRewardsBalance,
  LoyaltyCards,
  LoyaltyFlags,
  ScenarioAnswer,
} from '../records/loyalty';
import type { ApiFrame } from './frame';

/** Refusals of a card that the club's dialogs explain. */
const CARD_SCENARIOS: Record<string, number> = {
  ERR_LOYALTY_CARD_NOT_FOUND: 4,
  ERR_LOYALTY_ONLY_REDEEM_CARD: 3,
  ERR_LOYALTY_CARD_IN_USE: 7,
};

const scenario = (escenario: number): ScenarioAnswer => ({ backendResponse: { escenario } });

/** Wrong credentials are an answer with the attempts so far; other failures stay failures. */
function wrongCredentials(failure: unknown): Observable<ScenarioAnswer> {
  if (!getErrorKeyCommerce(failure)?.includes('ERR_LOYALTY_WRONG_CREDENTIALS')) return throwError(() => failure);
  const parameters = commerceErrors(failure)[0].errorParameters;
  const reintentos = (Array.isArray(parameters) ? parameters[0] : parameters) as number | string | undefined;
  return of({ backendResponse: { escenario: 1, reintentos, descEscenario: 'Correo o contraseña incorrectas' } });
}

function refusedCard(failure: unknown): Observable<ScenarioAnswer> {
  const key = getErrorKeyCommerce(failure)?.find((each) => Object.hasOwn(CARD_SCENARIOS, each));
  return key ? of(scenario(CARD_SCENARIOS[key])) : throwError(() => failure);
}

export function loyaltyOperations(api: ApiFrame) {
  const { commerce } = api;
  return {
    /** What of the club is switched on. */
    clubkzLoyaltyFlags(): Observable<LoyaltyFlags | null> {
      return api.answer(commerce.clubkzLoyaltyFlags());
    },
    /** The customer's cards: type "1" rewards, "2" points, none for both. */
    clubkzLoyaltyCards(type = '', transactions = false): Observable<LoyaltyCards | null> {
      return api.answer(commerce.clubkzLoyaltyCards(type, transactions));
    },
    clubkzLoyaltyCardforcheckout(): Observable<ClubkzPuntosCardForCheckout> {
      return api.answer(commerce.clubkzLoyaltyCardforcheckout());
    },
    clubkzRewardsBalance(): Observable<ClubkzRewardsBalance | null> {
      return api.answer(commerce.clubkzRewardsBalance()).pipe(map((answer) => answer?.data ?? null));
    },

    /** Links a card; scenario 4 when done. */
    clubkzPuntosGetBalanceWeb(email: string, password: string, cardId: string): Observable<ScenarioAnswer> {
      return api
        .checked(() =>
          commerce.clubkzPuntosGetBalanceWeb<ScenarioAnswer & { linked?: boolean }>({ email, password, cardId }),
        )
        .pipe(
          map((answer) => (answer?.linked === true ? scenario(4) : answer)),
          catchError(wrongCredentials),
        );
    },
    /** Unlinks a card; scenario 4 when done. */
    clubkzPuntosDeleteCard(email: string, password: string, cardType: string): Observable<ScenarioAnswer> {
      return api
        .checked(() =>
          commerce.clubkzPuntosDeleteCard<ScenarioAnswer & { unlinked?: boolean }>({ email, password, cardType }),
        )
        .pipe(
          map((answer) => (answer?.unlinked === true ? scenario(4) : answer)),
          catchError(wrongCredentials),
        );
    },
    /** Asks whether a card can be linked; scenario 5 when it can. */
    clubkzPuntosRegistrateCard(cardId: string): Observable<ScenarioAnswer> {
      return api
        .checked(() => commerce.clubkzPuntosRegistrateCard<ScenarioAnswer & { isValid?: boolean }>(cardId))
        .pipe(
          map((answer) => (answer?.isValid === true ? scenario(5) : answer)),
          catchError(refusedCard),
        );
    },

    /** Joins the club with the one-time code. */
    registroClubkzRewards(request: ClubActivationRequest): Observable<unknown> {
      return api
        .answer(commerce.registroClubkzRewards(request))
        .pipe(
          mergeMap((answer) => (Number(answer?.code) === 1 ? of(answer.data) : throwError(() => answer?.data ?? null))),
        );
    },
    /** Sends the one-time code to a phone. */
    sendOTPClubkzRewards(phone: string): Observable<unknown> {
      return api
        .answer(commerce.sendOTPClubkzRewards(phone))
        .pipe(
          mergeMap((answer) =>
            answer?.sent === true
              ? of(answer.data)
              : throwError(() => answer?.data?.message || 'Ha ocurrido algo inesperado'),
          ),
        );
    },
  };
}
