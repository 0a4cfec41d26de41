import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { ApiResourcesProvider } from '@services/api/resources';
import { firstValueFrom } from 'rxjs';
import type { PaymentAttempt, WayToPay } from './way-to-pay';

/** Cash: the order is placed at once, and comes back with the references under which it is paid at a till. */
@Injectable({ providedIn: 'root' })
export class CashPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly commerce = inject(ApiCommerceProvider);

  async placed({ cartItem: { orderId } }: PaymentAttempt, order: Order): Promise<Order> {
    const whole = await firstValueFrom(this.api.findByOrderId(orderId)).catch(() => null);
    if (whole?.orderItem) return whole;
    // The references matter more than the products' pictures.
    return firstValueFrom(this.commerce.findByOrderId(orderId)).catch(() => order);
  }
}
