import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { firstValueFrom } from 'rxjs';

/** How the commerce server marks an order that is placed. */
const PLACED = ['M', 'C', 'R'];

@Injectable({ providedIn: 'root' })
export class PlacedOrders {
  private readonly commerce = inject(ApiCommerceProvider);

  /** The order if it is placed already; null while it is open. */
  async find(orderId: string): Promise<Order | null> {
    const order = await firstValueFrom(this.commerce.findByOrderId(orderId));
    return PLACED.includes(order?.orderStatus ?? '') ? order : null;
  }
}
