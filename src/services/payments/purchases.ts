import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { PointsSelection } from '@services/shop/points-programmes';
import { isBeingPlaced } from './purchase-ending';

/** Something that the customer has begun to buy. It is stored on the phone, so it never holds any card data. */
export interface Purchase {
  orderId: string;
  storeId: string;
  userId: string;
  /** Bought by a signed-in customer. */
  member: boolean;
  paymentMethod: string;
  clubkzPuntos: PointsSelection;
  /** What the payment method has to pay, in cents. */
  cents: number;
  /** What is in the order, from `contentOf`. */
  content?: string;
  /** Where it goes, from `addressOf`. */
  address?: string;
  /** The id of the order's payment line. An order that was paid on another device has other ones. */
  lineId?: string;
  /**
   * - open: the order isn't placed, and no money was taken
   * - paying: a gateway may be taking the money right now
   * - paid: the money was taken, but the order isn't placed yet
   * - placing: the order was sent, but the servers haven't answered
   * - placed: the customer has seen the confirmation, but the gateway's servers haven't heard of it yet
   */
  state: 'open' | 'paying' | 'paid' | 'placing' | 'placed';
  /** When we asked the servers to place the order, as long as they haven't answered. */
  sent?: number;
  /** The payment's id on the gateway's servers. */
  reference?: string;
  /** Aplazo's page was opened for this order. Its link can come as long as nobody has placed the order. */
  withAplazo?: boolean;
  /** The servers won't place the order, because there aren't enough pieces any more. */
  isRefused?: boolean;
}

const RECORD = 'purchases';

/**
 * Keeps every purchase on the phone until the customer has read how it ended, because the app may be closed before
 * that.
 */
@Injectable({ providedIn: 'root' })
export class Purchases {
  private readonly storage = inject(KeyValueStorage);
  private readonly kept = this.storage.get<Purchase[]>(RECORD).then(
    (stored) => stored ?? [],
    () => [],
  );

  async all(): Promise<readonly Purchase[]> {
    return [...(await this.kept)];
  }
  async find(orderId: string): Promise<Purchase | undefined> {
    return (await this.kept).find((purchase) => purchase.orderId === orderId);
  }

  /** Whether the servers may be placing the order right now: then nobody may pay for it in another way. */
  async isBeingPlaced(orderId: string): Promise<boolean> {
    const purchase = await this.find(orderId);
    return !!purchase && isBeingPlaced(purchase);
  }

  /** Keeps the purchase, in this state from now on. Null: it is over, so it is forgotten. */
  async keep(purchase: Purchase, state: Purchase['state'] | null): Promise<void> {
    const kept = await this.kept;
    const others = kept.filter(({ orderId }) => orderId !== purchase.orderId);
    kept.splice(0, Infinity, ...others, ...(state ? [Object.assign(purchase, { state })] : []));
    await this.storage.set(RECORD, kept);
  }
}
