import { toCents } from '@services/foundation/values';

export interface PointsRules {
  /** How many points the card has. */
  balance: number;
  /** What one is worth in money. */
  worth: number;
  /** The order's total, and the part of it that must be paid by other means. */
  total: string | number | null | undefined;
  leave: number;
}

export type PointsError = 'limitBalancePoints' | 'limitPointsGrandTotal';

/** What so many points are worth, in whole cents written as money, and why they can't be used. */
export function checkPoints(points: number, { balance, worth, total, leave }: PointsRules) {
  const cents = toCents(points * worth);
  const left = (toCents(total) || 0) - cents;
  let error: PointsError | null = null;
  if (points > balance) error = 'limitBalancePoints';
  else if (left < toCents(leave)) error = 'limitPointsGrandTotal';
  return { puntos: cents / 100, error };
}
