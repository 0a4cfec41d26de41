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

/** Card errors that the club's dialogs explain to the user, with the scenario number of the dialog. */
const CARD_SCENARIOS: Record<string, number> = {
  ERR_LOYALTY_CARD_NOT_FOUND: 4,
  ERR_LOYALTY_ONLY_REDEEM_CARD: 3,
  ERR_LOYALTY_CARD_IN_USE: 7,
};

const scenario = (escenario: number): ScenarioAnswer => ({ backendResponse: { escenario } });

/** Turns the error for wrong credentials into a response with the number of attempts. Passes other errors on. */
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
    /** Returns which features of the club are switched on. */
    clubkzLoyaltyFlags(): Observable<LoyaltyFlags | null> {
      return api.answer(commerce.clubkzLoyaltyFlags());
    },
    /** Returns the customer's cards. `type` is "1" for the rewards card, "2" for the points card, empty for both. */
    clubkzLoyaltyCards(type = '', transactions = false): Observable<LoyaltyCards | null> {
      return api.answer(commerce.clubkzLoyaltyCards(type, transactions));
    },
    clubkzLoyaltyCardforcheckout(): Observable<ClubkzPuntosCardForCheckout> {
      return api.answer(commerce.clubkzLoyaltyCardforcheckout());
    },
    clubkzRewardsBalance(): Observable<ClubkzRewardsBalance | null> {
      return api.answer(commerce.clubkzRewardsBalance()).pipe(map((answer) => answer?.data ?? null));
    },

    /** Links a card. Scenario 4 means success. */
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
    /** Unlinks a card. Scenario 4 means success. */
    clubkzPuntosDeleteCard(email: string, password: string, cardType: number): Observable<ScenarioAnswer> {
      return api
        .checked(() =>
          commerce.clubkzPuntosDeleteCard<ScenarioAnswer & { unlinked?: boolean }>({ email, password, cardType }),
        )
        .pipe(
          map((answer) => (answer?.unlinked === true ? scenario(4) : answer)),
          catchError(wrongCredentials),
        );
    },
    /** Checks whether a card can be linked. Scenario 5 means yes. */
    clubkzPuntosRegistrateCard(cardId: string): Observable<ScenarioAnswer> {
      return api
        .checked(() => commerce.clubkzPuntosRegistrateCard<ScenarioAnswer & { isValid?: boolean }>(cardId))
        .pipe(
          map((answer) => (answer?.isValid === true ? scenario(5) : answer)),
          catchError(refusedCard),
        );
    },

    /** Joins the club. Needs the one-time code from `sendOTPClubkzRewards`. */
    registroClubkzRewards(request: ClubActivationRequest): Observable<unknown> {
      return api
        .answer(commerce.registroClubkzRewards(request))
        .pipe(
          mergeMap((answer) => (Number(answer?.code) === 1 ? of(answer.data) : throwError(() => answer?.data ?? null))),
        );
    },
    /** Sends a one-time code to a phone. */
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
