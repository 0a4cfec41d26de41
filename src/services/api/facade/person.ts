import { defer, firstValueFrom, mergeMap, type Observable, of, retry, tap, throwError } from 'rxjs';
import { getErrorKeyCommerce } from '../errors';
import type { ClubkzBalance, ClubkzPuntosBalance, LoyaltyCards, LoyaltyFlags } from '../records/loyalty';
import type { Person } from '../records/person';
import type { ApiFrame } from './frame';
import { injectAudience } from './audience';
import { currentUserId } from './user-id';

const scenario = (escenario: 0 | 1) => ({ backendResponse: { escenario, status: '200' } });

/** The server returns only the last four of the card's sixteen digits. The others are filled with zeros. */
const cardId = (last4Digits?: string): string => (last4Digits ? '000000000000' + last4Digits : '');

/** Returns nothing if the club doesn't say what is on a linked card. */
function rewardsCard({ linked, cards }: LoyaltyCards): ClubkzBalance | null {
  const card = cards?.rewards;
  if (!linked?.rewards) return scenario(0);
  if (!card) return null;
  return {
    ...scenario(1),
    blueServiceResponse: {
      CardID: cardId(card.last4Digits),
      CustomerName: card.customerName,
      BalancePoints: card.balancePoints,
      Level: card.level,
      Last4Digits: card.last4Digits,
      clubkzRewardsBalance: {
        balancePoints: Number(card.balancePoints),
        level: card.level,
        cardId: cardId(card.last4Digits),
        customerName: card.customerName,
        pointsForNextLevel: Number(card.pointsForNextLevel),
        pointsInOneYear: Number(card.pointsInOneYear ?? 0),
        periods: card.periods ?? [],
        latestMovements: card.latestMovements ?? [],
      },
    },
  };
}

function pointsCard({ linked, cards }: LoyaltyCards): ClubkzPuntosBalance | undefined {
  const card = cards?.puntosKzVale;
  if (!linked?.puntosKzVale) return scenario(0);
  if (!card) return undefined;
  return {
    ...scenario(1),
    blueServiceResponse: {
      CardID: cardId(card.last4Digits),
      CustomerName: card.customerName,
      BalancePoints: card.balancePoints,
    },
  };
}

export function personOperations(api: ApiFrame) {
  const { commerce } = api;
  const audience = injectAudience();

  const isOn = (feature: string): boolean => api.translate.isActive(`activo-registro-clubkz-${feature}`);

  /** Returns null while the club's service doesn't say anything, so that the customer can be loaded without cards. */
  async function loyaltyCards(): Promise<LoyaltyCards | null> {
    try {
      const cards = await firstValueFrom(commerce.clubkzLoyaltyCards('', true));
      return cards?.linked ? cards : null;
    } catch (failure) {
      if (getErrorKeyCommerce(failure)?.includes('ERR_KZ_SERVICE_NOT_RESPONDING')) return null;
      throw failure;
    }
  }

  async function balanceOfCardService(): Promise<ClubkzBalance | null> {
    const [balance, rewards] = await Promise.all([
      firstValueFrom(commerce.clubkzPuntosGetBalance()),
      firstValueFrom(commerce.clubkzRewardsBalance()),
    ]);
    if (balance?.blueServiceResponse) balance.blueServiceResponse.clubkzRewardsBalance = rewards?.data ?? null;
    return balance;
  }

  /**
   * Returns the signed-in customer without their club cards, which may take long to load. It asks twice if necessary:
   * somebody who has just signed in, registered or saved their data would otherwise read that this had failed.
   */
  const findPersonWithoutCards = (): Observable<Person> =>
    defer(() => {
      api.loader.setContent('Obteniendo información');
      return commerce.findPersonBySelf().pipe(
        retry(1),
        tap((person) => audience.report(person)),
      );
    });

  async function personWithCards(flags: Observable<LoyaltyFlags | null>): Promise<Person> {
    const usesCardService = isOn('card');
    const asked = !usesCardService && isOn('card-v2') ? loyaltyCards() : null;
    asked?.catch(() => undefined); // A failure only matters if the flags say that the customer can have cards.
    const [person, answer, balance] = await Promise.all([
      firstValueFrom(findPersonWithoutCards()),
      firstValueFrom(flags),
      usesCardService ? balanceOfCardService() : null,
    ]);
    const enabled = answer?.enabled;
    const cards = enabled?.rewards ? await asked : null;

    person.clubkzBalance = cards ? rewardsCard(cards) : balance;
    if (cards) person.clubkzPuntosBalance = pointsCard(cards);
    if (isOn('puntos') && !person.clubkzPuntosBalance && enabled?.puntosKzVale) {
      const points = await firstValueFrom(commerce.clubkzLoyaltyCards('2'));
      if (points?.linked?.puntosKzVale) person.clubkzPuntosBalance = pointsCard(points);
    }
    return person;
  }

  return {
    findPersonWithoutCards,
    /**
     * Returns the signed-in customer with their club cards. Fails when the club's flags can't be loaded. Who needs the
     * flags too passes the request for them, so that it's sent only once.
     */
    findPersonBySelf(flags = commerce.clubkzLoyaltyFlags()): Observable<Person> {
      return defer(() => personWithCards(flags));
    },

    /** Deletes the customer's account. */
    eliminarCuenta(): Observable<unknown> {
      return currentUserId(api).pipe(
        mergeMap((id) => api.answer(commerce.eliminarCuenta(id))),
        mergeMap((answer) => (answer?.response?.STATUS === 'SUCCESS' ? of(answer) : throwError(() => answer))),
      );
    },
  };
}
