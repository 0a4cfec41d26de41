import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

/** How the commerce server marks an order that is placed. */
const PLACED = ['M', 'C', 'R'];

/** How often, and how many milliseconds apart, an order is asked for whose placing nobody has answered. */
const TRIES = 6;
const PAUSE = 1500;

@Injectable({ providedIn: 'root' })
export class PlacedOrders {
  private readonly commerce = inject(ApiCommerceProvider);

  /** The order if it is placed already; null while it is open. */
  async find(orderId: string): Promise<Order | null> {
    const order = await firstValueFrom(this.commerce.findByOrderId(orderId));
    return PLACED.includes(order?.orderStatus ?? '') ? order : null;
  }
  /**
   * As `find`, after its placing has failed. Where the servers themselves refused it, once. Else they may still be at it,
   * and taking the money: they have a few seconds to finish, and a broken line to mend.
   */
  async findAfterAll(orderId: string, failure: unknown): Promise<Order | null> {
    const { status } = (failure ?? {}) as { status?: number };
    for (let tries = status && status <= 500 ? 1 : TRIES; ; tries--) {
      const order = await this.find(orderId).catch(() => null);
      if (order || tries === 1) return order;
      await wait(PAUSE);
    }
  }
}
