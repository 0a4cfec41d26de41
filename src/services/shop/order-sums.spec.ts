import type { Order, OrderItem } from '@services/api/records/cart';
import { centsToPay, piecesOf, savingsCents, subtotalCents } from './order-sums';

const line = (quantity: string, display?: string, offer?: string, rest: object = {}) =>
  ({
    quantity,
    catalogEntryView: {
      price: [
        ...(display ? [{ usage: 'Display', value: display }] : []),
        ...(offer ? [{ usage: 'Offer', value: offer }] : []),
      ],
      ...rest,
    },
  }) as OrderItem;
/** Two pieces that the order sells at another price than the catalogue. */
const sold = (orderItemPrice: string, display: string, offer: string) => ({
  ...line('2', display, offer),
  orderItemPrice,
});
/** A total that includes a delivery for $79. */
const paid = (grandTotal: string) => ({ grandTotal, totalShippingCharge: '79.00' });
const electronics = [
  { ...line('2', '5', '3', { productoElectronico: true }), orderItemPrice: '8.00' },
  { ...line('1', '3', '3', { productoElectronico: true }), orderItemPrice: '4.00' },
];

it.each<[string, (order: Order) => number, Partial<Order>, number]>([
  ['savings', savingsCents, { ...paid('829.00'), orderItem: [line('2', '500', '400')] }, 25_000],
  [
    'savings by the price in the order',
    savingsCents,
    { ...paid('979'), orderItem: [sold('900', '500', '400')] },
    10_000,
  ],
  [
    'savings when the catalogue is cheaper by now',
    savingsCents,
    { ...paid('979'), orderItem: [sold('900', '3', '2')] },
    0,
  ],
  ['savings without a total', savingsCents, { orderItem: [line('1', '500', '400')] }, 0],
  ['subtotal', subtotalCents, { orderItem: [line('3', '0.10', '0.05'), line('1', '', '4')] }, 430],
  ['subtotal when the catalogue is cheaper by now', subtotalCents, { orderItem: [sold('900', '300', '200')] }, 90_000],
  ['subtotal without product data', subtotalCents, { orderItem: [{ orderItemPrice: '4.50' } as OrderItem] }, 450],
  [
    'subtotal of a placed order',
    subtotalCents,
    { orderStatus: 'C', totalProductPrice: '700', orderItem: [line('1', '900', '800')] },
    70_000,
  ],
  ['subtotal with electronics', subtotalCents, { totalProductPrice: '999.00', orderItem: electronics }, 99_900],
  ['what is left to pay after using points', (order) => centsToPay(order, 20_010), { grandTotal: '1,000.10' }, 80_000],
])('%s', (_title, sum, order, cents) => {
  expect(sum(order as Order)).toBe(cents);
});

it('gives each piece of a line its share of the sums, which add up to the line', () => {
  const three = { quantity: '3.0', orderItemPrice: '1,000.00', totalAdjustment: { value: '-200.00' } } as OrderItem;
  const sums = ({ quantity, orderItemPrice, totalAdjustment }: OrderItem) =>
    [quantity, orderItemPrice, totalAdjustment?.value].map(Number);
  expect([0, 1, 2].map((skipped) => sums(piecesOf(three, 1, skipped)))).toEqual([
    [1, 333.33, -66.67],
    [1, 333.34, -66.66],
    [1, 333.33, -66.67],
  ]);
  expect(sums(piecesOf(three, 2, 1))).toEqual([2, 666.67, -133.33]);
});
