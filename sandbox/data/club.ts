import type { LoyaltyCards, RewardsMovement } from '../../src/services/api/records/loyalty.ts';
import { dayInMexico } from './days.ts';

/*
 * Card numbers to try out linking a club card. The e-mail and password of the club account are those of the sample
 * customers, or those with which a customer has registered with the club.
 *
 *   6200000000000011   a rewards card that can be linked
 *   6200000000000044   a points card that can be linked
 *   6200000000000022   is linked to another customer
 *   6200000000000033   its owner has to complete their data first
 *   any other          doesn't exist
 *
 * The code to register a new card is 123456. Sending it to the phone number 5500000000 fails.
 */
export const FREE_REWARDS_CARD = '6200000000000011';
export const FREE_POINTS_CARD = '6200000000000044';
export const CARD_IN_USE = '6200000000000022';
export const REDEEM_ONLY_CARD = '6200000000000033';
export const ONE_TIME_CODE = '123456';
export const PHONE_WITHOUT_SMS = '5500000000';
/** After this many wrong passwords, the account is blocked. */
export const MOST_TRIES = 3;

export interface Membership {
  cards: LoyaltyCards['cards'];
  /** The club account of a customer who has registered in the app. */
  account?: { email: string; password: string };
  /** When the account was blocked, in milliseconds. */
  blockedAt?: number;
  /** The club's service doesn't answer for this customer. */
  down?: boolean;
}

const shops = ['quenforta Reforma', 'kzstreet Roma', 'quenforta en línea'];
const months = [
  'Enero',
  'Febrero',
  'Marzo',
  'Abril',
  'Mayo',
  'Junio',
  'Julio',
  'Agosto',
  'Septiembre',
  'Octubre',
  'Noviembre',
  'Diciembre',
];

/** Movements of the last four months, oldest month first. */
function history() {
  const [year, month] = dayInMexico().split('-').map(Number);
  return [3, 2, 1, 0].map((ago) => {
    const date = new Date(year!, month! - 1 - ago, 1);
    const transactions = [3, 2, 1].map((week): RewardsMovement => {
      const day = String(week * 7 - 5).padStart(2, '0');
      const spent = week === 2 && ago % 2 === 1;
      return {
        date: `${day}/${String(date.getMonth() + 1).padStart(2, '0')}/${date.getFullYear()}`,
        storeName: shops[(week + ago) % shops.length]!,
        hour: `${12 + week}:${10 + ago * 11}`,
        type: spent ? 'CANJE' : 'ACUMULACIÓN',
        points: spent ? -500 : 60 * week + 25 * ago,
      };
    });
    return { month: `${months[date.getMonth()]} ${date.getFullYear()}`, transactions };
  });
}

export function rewardsCard(last4Digits: string, customerName: string, balancePoints = 0, level = 'FAN') {
  const periods = balancePoints ? history() : [];
  return {
    last4Digits,
    customerName,
    balancePoints,
    level,
    pointsForNextLevel: level === 'VIP' ? 0 : level === 'ELITE' ? 1760 : 1000,
    pointsInOneYear: balancePoints * 2,
    periods,
    latestMovements: periods.at(-1)?.transactions ?? [],
  };
}

/** Adds points that were just spent in an online store to the card's movements. */
export function addSpending(card: NonNullable<LoyaltyCards['cards']['rewards']>, points: number, chain: string): void {
  const [year, month, day] = dayInMexico().split('-');
  const name = `${months[Number(month) - 1]} ${year}`;
  const periods = (card.periods ??= []);
  if (periods.at(-1)?.month !== name) periods.push({ month: name, transactions: [] });
  card.latestMovements = periods.at(-1)!.transactions;
  card.latestMovements.unshift({
    date: `${day}/${month}/${year}`,
    storeName: `${chain} en línea`,
    hour: new Date().toLocaleTimeString('sv-SE', { timeZone: 'America/Mexico_City', timeStyle: 'short' }),
    type: 'CANJE',
    points: -points,
  });
}

/** By customer. Customers who aren't listed have no card. */
export const memberships: Record<string, () => Membership> = {
  '1001': () => ({ cards: { rewards: rewardsCard('4821', 'Ana Ríos Luna', 3240, 'ELITE') } }),
  '1003': () => ({ cards: {}, blockedAt: Date.now() - 120_000 }),
  '1004': () => ({
    cards: { puntosKzVale: { last4Digits: '7730', customerName: 'Diego Paredes Cruz', balancePoints: 1850 } },
  }),
  '1008': () => ({ cards: {}, down: true }),
};
