import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { isRefusal } from '@services/api/errors';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import { bindMethod } from './bind-method';
import { isPlaced } from './purchase-ending';

/** How often, and at what interval in milliseconds, we look whether an order was placed after all. */
const TRIES = 6;
const PAUSE = 1500;

/** Reads an order again, from its own store, to find out whether it was placed. */
@Injectable({ providedIn: 'root' })
export class PlacedOrders {
  private readonly api = inject(ApiResourcesProvider);
  private readonly commerce = inject(ApiCommerceProvider);

  /** The order as it is on the servers, open or placed. */
  async read(orderId: string, storeId: StoreId): Promise<Order> {
    const order = await firstValueFrom(this.commerce.findByOrderId(orderId, storeId));
    if (!order?.orderStatus) throw new Error('No order in the response');
    return order;
  }

  /**
   * The order as it is now. If it is still open, it has the prices for this method. When another device opens its cart,
   * that removes the method from the order.
   */
  async readBound(orderId: string, method: string, storeId: StoreId): Promise<Order> {
    const order = await this.read(orderId, storeId);
    const isBound = order.paymentInstruction?.some(({ payMethodId }) => payMethodId === method);
    if (isPlaced(order) || !order.orderItem?.length || isBound) return order;
    return firstValueFrom(bindMethod(this.api, orderId, method, storeId));
  }

  /**
   * Reads the order until it is placed. The servers may still be working on it, or the connection may be down, so they
   * get a few seconds. Fails if the last request fails: then nobody knows whether the order was placed.
   */
  async readUntilPlaced(orderId: string, storeId: StoreId): Promise<Order> {
    for (let tries = TRIES; ; tries--) {
      const order = await this.read(orderId, storeId).catch((failure) => {
        if (tries === 1 || isRefusal(failure)) throw failure;
        return null;
      });
      if (order && (tries === 1 || isPlaced(order))) return order;
      await wait(PAUSE);
    }
  }
}
