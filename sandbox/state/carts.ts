import type { PersonContact } from '../../src/services/api/records/address.ts';
import type { Order, OrderItem, OrderStatus } from '../../src/services/api/records/cart.ts';
import type { PaymentInstruction } from '../../src/services/api/records/payment.ts';
import type { Sku } from '../data/catalogue.ts';
import { money } from '../data/catalogue/views.ts';
import { promotions } from '../data/promotions.ts';
import { price } from './pricing.ts';

export interface CartLine {
  orderItemId: string;
  sku: Sku;
  quantity: number;
  address?: PersonContact;
  shipModeId?: string;
}

/** An order that isn't placed yet. `codes` are its promotion codes. */
export interface Cart {
  orderId: string;
  storeId: string;
  userId: string;
  lines: CartLine[];
  codes: string[];
  payments: PaymentInstruction[];
}

/**
 * The open carts. A customer or guest has one in each chain, from the first product until the order is placed. It stays
 * open without lines.
 */
export class Carts {
  private readonly open = new Map<string, Cart>();

  private readonly key = (storeId: string, userId: string) => `${storeId} ${userId}`;

  find = (storeId: string, userId: string): Cart | undefined => this.open.get(this.key(storeId, userId));
  findById = (orderId: string): Cart | undefined => [...this.open.values()].find((cart) => cart.orderId === orderId);

  begin(storeId: string, userId: string, orderId: string): Cart {
    const cart = { orderId, storeId, userId, lines: [], codes: [], payments: [] };
    this.open.set(this.key(storeId, userId), cart);
    return cart;
  }
  /** Closes the cart of an order that is placed. The customer's other cart loses the codes that are used up now. */
  remove({ storeId, userId, codes }: Cart): void {
    this.open.delete(this.key(storeId, userId));
    const isUsedUp = (code: string) => promotions[code]!.once && codes.includes(code);
    for (const cart of this.open.values()) {
      if (cart.userId === userId) cart.codes = cart.codes.filter((code) => !isUsedUp(code));
    }
  }
}

/** The cart as the commerce server returns it. The status "P" means that the order isn't placed yet. */
export function orderView(cart: Cart, orderStatus: OrderStatus = 'P', lastUpdateDate = new Date()): Order {
  const withVoucher = cart.payments.some(({ payMethodId }) => payMethodId === 'KzValeElectronico');
  const totals = price(cart.lines, cart.codes, withVoucher);
  return {
    orderId: cart.orderId,
    orderStatus,
    buyerId: cart.userId,
    storeUniqueID: cart.storeId,
    lastUpdateDate: lastUpdateDate.toISOString(),
    grandTotal: money(totals.grandTotal),
    totalProductPrice: money(totals.listTotal),
    totalAdjustment: money(totals.adjusted),
    totalShippingCharge: money(totals.delivery),
    adjustment: totals.adjustment,
    promotionCode: cart.codes.map((code) => ({ code })),
    paymentInstruction: cart.payments,
    x_field3: '',
    orderItem: totals.lines.map(({ line, unit, total, ribbon }): OrderItem => {
      const { orderItemId, sku, quantity, address, shipModeId } = line;
      const { addressId, nickName, addressLine, zipCode, city, state } = address ?? {};
      return {
        orderItemId,
        productId: sku.id,
        partNumber: sku.partNumber,
        quantity: `${quantity}.0`,
        unitQuantity: '1.0',
        unitPrice: money(unit),
        orderItemPrice: money(total),
        totalAdjustment: { value: money(-ribbon) },
        orderItemInventoryStatus: sku.stock >= quantity ? 'Available' : 'Unavailable',
        ...(address && { addressId, nickName, addressLine, zipCode, city, state }),
        ...(shipModeId && { shipModeId }),
      };
    }),
  };
}
