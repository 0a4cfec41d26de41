/*
 * Prices an order in cents, in a fixed sequence: first the lines with their ribbon discounts, then
 * the promotion codes on the reduced sum, then delivery on top. It stores nothing, so the result
 * depends on the arguments, the catalogue and the promotions. Amounts in `adjustment` are texts
 * with a minus sign, while the totals stay numbers.
 */
import type { OrderAdjustment } from '../../src/services/api/records/cart.ts';
import { sellingPrice, shownPrice } from '../data/catalogue.ts';
import { money } from '../data/catalogue/views.ts';
import { promotions } from '../data/promotions.ts';
import type { CartLine } from './carts.ts';

const FREE_DELIVERY_FROM = 29900;
const DELIVERY = 7900;

const share = (cents: number, percent: number) => Math.round((cents * percent) / 100);

/** What an order costs, in cents. */
export function price(lines: CartLine[], codes: string[], withVoucher = false) {
  const priced = lines.map((line) => {
    const { product } = line.sku;
    const unit = sellingPrice(product, withVoucher) ?? 0;
    const total = unit * line.quantity;
    // The discount is rounded for each unit, so that it fits the price on the product page.
    return { line, unit, total, ribbon: (unit - (shownPrice(product, withVoucher) ?? 0)) * line.quantity };
  });
  const sum = (values: number[]) => values.reduce((all, value) => all + value, 0);
  const lineDiscount = sum(priced.map(({ ribbon }) => ribbon));
  const products = sum(priced.map(({ total }) => total)) - lineDiscount;

  const adjustment: OrderAdjustment[] = priced
    .filter(({ ribbon }) => ribbon)
    .map(({ line, ribbon }) => ({
      amount: `-${money(ribbon)}`,
      description: `${line.sku.product.chainDiscount}% en ${line.sku.product.name}`,
      displayLevel: 'OrderItem',
      currency: 'MXN',
    }));

  let left = products;
  // Decided before the codes are applied, so a code that brings the sum below 29900 doesn't add
  // delivery. An empty cart pays none.
  let delivery = products && products < FREE_DELIVERY_FROM ? DELIVERY : 0;
  for (const code of codes) {
    const { description, percent = 0, amount = 0, from = 0, freeDelivery } = promotions[code]!;
    // The percentage is taken of `products`, not of what earlier codes left, and the cap keeps
    // `left` from falling below zero. With products of 10000, codes of 60% and 50% take 6000, then
    // 4000.
    const discount = products < from ? 0 : Math.min(left, share(products, percent) + amount);
    const off = freeDelivery ? delivery : discount;
    if (freeDelivery) delivery = 0;
    else left -= off;
    if (off) adjustment.push({ amount: `-${money(off)}`, description, displayLevel: 'Order', currency: 'MXN', code });
  }
  return {
    lines: priced,
    adjustment,
    grandTotal: left + delivery,
    delivery,
    /** Total of the list prices, before any discount. */
    listTotal: sum(lines.map(({ sku, quantity }) => sku.product.listPrice * quantity)),
    adjusted: left - products - lineDiscount,
  };
}
