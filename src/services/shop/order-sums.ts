import type { Order, OrderItem } from '@services/api/records/cart';
import type { Price } from '@services/api/records/catalogue';
import { toCents } from '@services/foundation/values';
import { isPlaced } from '@services/payments/purchase-ending';

// The sums of an order, all in whole cents.

/**
 * Returns how much money is left to pay. `pointsCents` is the value of the points that the customer uses. Not a number if
 * the order's total isn't known.
 */
export function centsToPay(order: Order | null | undefined, pointsCents = 0): number {
  return toCents(order?.grandTotal) - pointsCents;
}

/**
 * The sum of the list prices. The server's own sum counts with electronics, and once the order is placed, because the
 * catalogue's prices change.
 */
export function subtotalCents(order: Order): number {
  const lines = order.orderItem ?? [];
  const sent = toCents(order.totalProductPrice);
  if (sent && (isPlaced(order) || lines.some(({ catalogEntryView }) => catalogEntryView?.productoElectronico)))
    return sent;
  return lines.reduce((sum, line) => sum + Math.max(lineCents(line, 'Display') ?? 0, soldFor(line)), 0);
}

/** All that offers and discounts take off the subtotal. What is left of it, and the delivery, are the total. */
export function savingsCents(order: Order): number {
  const products = toCents(order.grandTotal) - (toCents(order.totalShippingCharge) || 0);
  return Math.max(0, subtotalCents(order) - products) || 0; // 0 if the total isn't known
}

/**
 * Returns some pieces of a line as a line of their own, with their share of its sums. If `skipped` counts the pieces that
 * were taken before, all shares add up to the line, to the cent.
 */
export function piecesOf(line: OrderItem, count: number, skipped = 0): OrderItem {
  const share = (amount: string | undefined) => {
    const [before, after] = [skipped, skipped + count].map((pieces) =>
      Math.round(((toCents(amount) || 0) * pieces) / Number(line.quantity)),
    );
    return String((after - before) / 100);
  };
  const totalAdjustment = { value: share(line.totalAdjustment?.value) };
  return { ...line, quantity: String(count), orderItemPrice: share(line.orderItemPrice), totalAdjustment };
}

/** What the order asks for a line, before discounts. The catalogue's price may be an older or a newer one. */
const soldFor = (line: OrderItem) =>
  toCents(line.orderItemPrice) || (lineCents(line, 'Offer') ?? lineCents(line, 'Display') ?? 0);

/** Returns the price of all pieces in a line, or null if the catalogue has no price. */
function lineCents({ catalogEntryView, quantity }: OrderItem, usage: Price['usage']): number | null {
  const cents = toCents(catalogEntryView?.price?.find((price) => price.usage === usage)?.value);
  return Number.isNaN(cents) ? null : cents * Number(quantity);
}
