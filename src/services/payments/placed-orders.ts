import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

/** How the commerce server marks an order that is placed. */
const PLACED = ['M', 'C', 'R'];

/** How often, and how many milliseconds apart, an order is asked for over a line that has broken. */
const TRIES = 4;
const PAUSE = 1500;

@Injectable({ providedIn: 'root' })
export class PlacedOrders {
  private readonly commerce = inject(ApiCommerceProvider);

  /** The order if it is placed already; null while it is open. */
  async find(orderId: string): Promise<Order | null> {
    const order = await firstValueFrom(this.commerce.findByOrderId(orderId));
    return PLACED.includes(order?.orderStatus ?? '') ? order : null;
  }
  /** As `find`, once its placing was asked for and the answer lost: a broken line has a few seconds to mend. */
  async findAfterAll(orderId: string): Promise<Order | null> {
    for (let attempt = 1; attempt < TRIES; attempt++) {
      try {
        return await this.find(orderId);
      } catch (failure) {
        if ((failure as { status?: number } | null)?.status) return null; // the servers have answered
        await wait(PAUSE);
      }
    }
    return this.find(orderId).catch(() => null);
  }
}
