import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { isRefusal } from '@services/api/errors';
import { wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import { isPlaced } from './purchase-ending';

/** How often, and at what interval in milliseconds, we look whether an order was placed after all. */
const TRIES = 6;
const PAUSE = 1500;

/** Reads an order again to find out whether it was placed. */
@Injectable({ providedIn: 'root' })
export class PlacedOrders {
  private readonly commerce = inject(ApiCommerceProvider);

  /** The order as it is on the servers, open or placed. */
  async read(orderId: string): Promise<Order> {
    const order = await firstValueFrom(this.commerce.findByOrderId(orderId));
    if (!order?.orderStatus) throw new Error('No order in the response');
    return order;
  }

  /**
   * Reads the order until it is placed. The servers may still be working on it, or the connection may be down, so they
   * get a few seconds. Fails if the last request fails: then nobody knows whether the order was placed.
   */
  async readUntilPlaced(orderId: string): Promise<Order> {
    for (let tries = TRIES; ; tries--) {
      const order = await this.read(orderId).catch((failure) => {
        if (tries === 1 || isRefusal(failure)) throw failure;
        return null;
      });
      if (order && (tries === 1 || isPlaced(order))) return order;
      await wait(PAUSE);
    }
  }
}
