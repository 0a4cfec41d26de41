/*
 * Simulates the loyalty club on top of one `Membership` object per user, which the handlers change
 * in place. Nearly all routes fetch it through `member`, which fails while the club is marked as
 * down. Linking and unlinking cards also pass through `withPassword`, which counts wrong passwords
 * and blocks the account for a time. Activating a card stores its own email and password on the
 * membership, and `withPassword` accepts those from then on.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { ClubActivationRequest } from '../../src/services/api/records/loyalty.ts';
import {
  CARD_IN_USE,
  FREE_POINTS_CARD,
  FREE_REWARDS_CARD,
  type Membership,
  MOST_TRIES,
  ONE_TIME_CODE,
  PHONE_WITHOUT_SMS,
  REDEEM_ONLY_CARD,
  rewardsCard,
} from '../data/club.ts';
import { Refusal } from '../refusal.ts';
import { callerOf, world } from '../world.ts';

interface Asked {
  Params: { card: string };
  Querystring: { type?: string; transactions?: string };
  Body: { email: string; password: string; cardId: string; cardType: number };
}

const enabled = { rewards: true, puntosKzVale: true, payment: true };
const linked = ({ cards }: Membership) => ({ rewards: !!cards.rewards, puntosKzVale: !!cards.puntosKzVale });

/** The loyalty club. */
export function club(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';

  const member = (request: FastifyRequest): Membership => {
    const found = world().club.of(callerOf(request));
    if (found.down) throw new Refusal('ERR_KZ_SERVICE_NOT_RESPONDING', 'El servicio del club no responde', 500);
    return found;
  };
  /** Seconds since the account was blocked; null when it isn't blocked. */
  const blockedFor = ({ blockedAt }: Membership): number | null => {
    // Without `blockedAt` the time counts from 1970, which is far beyond a limit of ordinary
    // length, so the result is null. With a limit of 600, a block 90.5 seconds old gives 90, and
    // one of 600 seconds has ended.
    const seconds = Math.floor((Date.now() - (blockedAt ?? 0)) / 1000);
    return seconds < Number(world().dictionary['clubkz-puntos-diffTimeInSeconds']) ? seconds : null;
  };
  /** Runs `action` if the password is right. For a blocked account, the response says so without an error status. */
  const withPassword = (request: FastifyRequest, action: (member: Membership) => object) => {
    const { email, password } = request.body as Asked['Body'];
    const userId = callerOf(request);
    const found = member(request);
    let diffTimeInSeconds = blockedFor(found);
    // The club's own account applies if its email matches. Otherwise the email is looked up among
    // the shop's customers.
    const account = found.account?.email === email ? found.account : world().people.findByLogonId(email);
    // During a block the password isn't checked, so the right one doesn't lift the block and wrong
    // ones don't add to the count.
    if (diffTimeInSeconds === null && account?.password !== password) {
      const tries = world().club.failed(userId);
      // If `MOST_TRIES` were 3, counts of 1 and 2 would be refused here, and 3 would go on to
      // start the block.
      if (tries < MOST_TRIES) throw new Refusal('ERR_LOYALTY_WRONG_CREDENTIALS', 'Datos incorrectos', 400, [tries]);
      found.blockedAt = Date.now();
      // Makes the response below report a block that has just begun.
      diffTimeInSeconds = 0;
      // Clears the count so that counting starts afresh when the block ends.
      world().club.forgetTries(userId);
    }
    // Must compare with null, because 0 seconds is a valid value and means blocked.
    if (diffTimeInSeconds !== null) return { backendResponse: { escenario: 3, status: '200', diffTimeInSeconds } };
    world().club.forgetTries(userId);
    return action(found);
  };

  server.get(`${base}/clubkz/loyalty/flags`, async () => ({ enabled }));
  server.get<Asked>(`${base}/clubkz/loyalty/cards`, async (request) => {
    const found = member(request);
    // Type 1 leaves out the points card and type 2 the rewards card; without a type both are
    // returned. Periods and movements are included only if `transactions` is exactly "true".
    const { type, transactions } = request.query;
    const { rewards, puntosKzVale } = found.cards;
    const { periods: _, latestMovements: __, ...plain } = rewards ?? {};
    return {
      linked: linked(found),
      cards: {
        ...(rewards && type !== '2' && { rewards: transactions === 'true' ? rewards : plain }),
        ...(puntosKzVale && type !== '1' && { puntosKzVale }),
      },
    };
  });
  server.get(`${base}/clubkz/loyalty/card-for-checkout`, async (request) => {
    const found = member(request);
    const { rewards, puntosKzVale } = found.cards;
    // The rewards card wins when both are linked. With neither, the response has no `card` field.
    const type = rewards ? '1' : puntosKzVale ? '2' : undefined;
    return { enabled, linked: linked(found), ...(type && { card: { type } }) };
  });

  // The earlier services for cards.
  server.get(`${base}/CKZPuntos/getBalance`, async (request) => {
    const { rewards } = member(request).cards;
    if (!rewards) return { backendResponse: { escenario: 0, status: '200' } };
    // The card number is rebuilt from its last four digits by putting twelve zeros before them:
    // 0508 becomes 0000000000000508.
    const { last4Digits, customerName: CustomerName, balancePoints: BalancePoints, level: Level } = rewards;
    return {
      backendResponse: { escenario: 1, status: '200' },
      blueServiceResponse: { CardID: `000000000000${last4Digits}`, CustomerName, BalancePoints, Level },
    };
  });
  server.get(`${base}/clubkzrewards/balance`, async (request) => {
    const { rewards } = member(request).cards;
    return rewards ? { data: { ...rewards, cardId: `000000000000${rewards.last4Digits}` } } : {};
  });

  server.get<Asked>(`${base}/clubkz/loyalty/card/validate/:card`, async (request) => {
    // Called only so that the request fails while the club is down.
    member(request);
    const { card } = request.params;
    // These two numbers have errors of their own, so they must be tested before the general check,
    // which would report them as not found.
    if (card === CARD_IN_USE) throw new Refusal('ERR_LOYALTY_CARD_IN_USE', 'La tarjeta está ligada a otra cuenta');
    if (card === REDEEM_ONLY_CARD) throw new Refusal('ERR_LOYALTY_ONLY_REDEEM_CARD', 'Faltan datos del titular');
    if (card !== FREE_REWARDS_CARD && card !== FREE_POINTS_CARD)
      throw new Refusal('ERR_LOYALTY_CARD_NOT_FOUND', 'La tarjeta no existe', 404);
    return { isValid: true };
  });
  server.post<Asked>(`${base}/clubkz/loyalty/card/link`, async (request) =>
    withPassword(request, (found) => {
      // One number stands for the points card; any other is linked as a rewards card.
      const isPointsCard = request.body.cardId === FREE_POINTS_CARD;
      if (found.cards[isPointsCard ? 'puntosKzVale' : 'rewards']) {
        throw new Refusal('ERR_LOYALTY_MEMBER_HAS_CARD', 'Ya tienes una tarjeta de este programa');
      }
      const person = world().people.find(callerOf(request))?.person;
      // Missing names become empty text, and `trim` removes the space that would be left over.
      const customerName = `${person?.firstName ?? ''} ${person?.lastName ?? ''}`.trim();
      const last4Digits = request.body.cardId.slice(-4);
      if (isPointsCard) {
        found.cards.puntosKzVale = { last4Digits, customerName, balancePoints: 150 };
      } else {
        found.cards.rewards = rewardsCard(last4Digits, customerName, 150);
      }
      return { linked: true };
    }),
  );
  server.post<Asked>(`${base}/clubkz/loyalty/card/unlink`, async (request) =>
    withPassword(request, (found) => {
      // Unlinking a card that isn't there changes nothing and still succeeds.
      delete found.cards[request.body.cardType === 2 ? 'puntosKzVale' : 'rewards'];
      return { unlinked: true };
    }),
  );

  server.post<{ Body: { phone: string } }>(`${base}/clubkz/loyalty/send-code`, async (request) => {
    member(request);
    // Compares digits only, so spaces, dashes and brackets don't matter: "(55) 12-34" is read as
    // 551234.
    return request.body.phone.replace(/\D/g, '') === PHONE_WITHOUT_SMS
      ? { sent: false, data: { message: 'No pudimos enviar el código a este número' } }
      : { sent: true, data: {} };
  });
  server.post<{ Body: ClubActivationRequest }>(`${base}/clubkz/loyalty/activate-card`, async (request) => {
    const { code, firstName, lastName, email, password } = request.body;
    // A wrong code gets a normal response with `code: 0`, not an error. As this precedes `member`,
    // it applies even while the club is down.
    if (`${code}` !== ONE_TIME_CODE) return { code: 0, data: { message: 'El código no es correcto' } };
    const found = member(request);
    // Replaces a rewards card that is already linked.
    found.cards.rewards = rewardsCard('0508', `${firstName} ${lastName}`);
    found.account = { email, password };
    return { code: 1, data: {} };
  });
}
