import type { Order, OrderTracking, Refund } from '../../src/services/api/records/cart.ts';
import type { ProtocolData } from '../../src/services/api/records/payment.ts';
import { DAY } from '../data/days.ts';
import { deliveryOf, refundOf, sampleOrders } from '../data/orders.ts';
import { paymentMethods } from '../data/payment-methods.ts';
import { type Cart, orderView } from './carts.ts';
import type { People } from './people.ts';

export interface PlacedOrder {
  order: Order;
  delivery: OrderTracking | null;
  refund: Refund;
}

const ANA = '1001';

/** The placed orders of both chains, beginning with the samples. */
export class Orders {
  private readonly placed: PlacedOrder[] = [];

  constructor(people: People) {
    const address = people.address(ANA, people.find(ANA)!.person.addressId!);
    sampleOrders.forEach((sample, index) => {
      const orderId = `${4000100 + index * 10}`;
      const date = new Date(Date.now() - sample.daysAgo * DAY - 60 * 60 * 1000);
      const lines = sample.lines.map(([sku, quantity], place) => ({
        orderItemId: `${orderId}${place + 1}`,
        sku,
        quantity,
        address,
      }));
      const cart: Cart = {
        orderId,
        storeId: sample.storeId,
        userId: ANA,
        lines,
        codes: sample.codes ?? [],
        payments: [],
      };
      cart.payments = [
        {
          payMethodId: sample.payMethodId,
          piId: `${orderId}9`,
          piAmount: orderView(cart).grandTotal,
          piDescription: paymentMethods[sample.payMethodId]!.description,
          protocolData: sample.payMethodId === 'Efectivo' ? cashReferences(orderId) : [],
        },
      ];
      const delivery = deliveryOf(sample, date, orderId);
      const order = { ...orderView(cart, sample.status, date), x_field3: delivery ? '1' : '' };
      this.placed.push({ order, delivery, refund: refundOf(sample.codeDevolution, order) });
    });
  }

  /** Orders since the last reset, oldest first. */
  bought = (): Order[] => this.placed.slice(sampleOrders.length).map(({ order }) => order);

  /** Newest first. */
  history = (storeId: string, userId: string): Order[] =>
    this.placed
      .map(({ order }) => order)
      .filter((order) => order.storeUniqueID === storeId && order.buyerId === userId)
      .sort((a, b) => b.lastUpdateDate!.localeCompare(a.lastUpdateDate!));

  find = (orderId: string): PlacedOrder | undefined => this.placed.find(({ order }) => order.orderId === orderId);

  /** Whether the customer has bought with this promotion code. */
  hasUsed = (userId: string, code: string): boolean =>
    this.placed.some(
      ({ order }) => order.buyerId === userId && order.promotionCode?.some((used) => used.code === code),
    );

  /** Payments in cash or in the shop come later, so those orders wait (status "M"). All others are paid ("C"). */
  place(cart: Cart): Order {
    const inCash = cart.payments.find(({ payMethodId }) => payMethodId === 'Efectivo');
    if (inCash) inCash.protocolData = [...(inCash.protocolData ?? []), ...cashReferences(cart.orderId)];
    const waits = cart.payments.some(({ payMethodId }) => paymentMethods[payMethodId]?.later);
    const order = structuredClone(orderView(cart, waits ? 'M' : 'C'));
    this.placed.push({ order, delivery: null, refund: refundOf(0, order) });
    return order;
  }
}

const cashReferences = (orderId: string): ProtocolData[] => [
  { name: 'cie_bancomer', value: '1234567' },
  { name: 'reference_bancomer', value: `${orderId}00000013` },
  { name: 'reference_oxxo', value: `9300${orderId}0005` },
];
