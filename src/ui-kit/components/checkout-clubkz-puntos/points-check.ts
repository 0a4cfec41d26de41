import { toCents } from '@services/foundation/values';

export interface PointsRules {
  /** Number of points on the card. */
  balance: number;
  /** What one point is worth, in pesos. */
  worth: number;
  /** Total of the order, in pesos. */
  total: string | number | null | undefined;
  /** The part of the total that can't be paid with points, in pesos. */
  leave: number;
}

export type PointsError = 'limitBalancePoints' | 'limitPointsGrandTotal';

/** Returns what the points are worth, in pesos rounded to cents, and why they can't be used: null when they can. */
export function checkPoints(points: number, { balance, worth, total, leave }: PointsRules) {
  const cents = toCents(points * worth);
  const left = (toCents(total) || 0) - cents;
  let error: PointsError | null = null;
  if (points > balance) error = 'limitBalancePoints';
  else if (left < toCents(leave)) error = 'limitPointsGrandTotal';
  return { puntos: cents / 100, error };
}
