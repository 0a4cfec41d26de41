import type { Order } from '@services/api/records/cart';
import { toCents } from '@services/foundation/values';

/** What is left to pay in money, in cents, after points that are worth so many cents. */
export function centsToPay(order: Order | null | undefined, pointsCents = 0): number {
  return (toCents(order?.grandTotal) || 0) - pointsCents;
}
