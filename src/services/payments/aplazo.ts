import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { TranslateProvider } from '@services/foundation/translate';
import { isTrustedAddress } from '@services/foundation/trusted-address';
import { firstValueFrom } from 'rxjs';
import { settings } from '../../settings';
import { GatewayPages, returnLinkOf } from './gateway-pages';
import { PlacedOrders } from './placed-orders';
import { isPlaced } from './purchase-ending';
import { Purchases } from './purchases';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

/** Instalments without a card. The customer accepts the plan on Aplazo's own page, and Aplazo then places the order. */
@Injectable({ providedIn: 'root' })
export class AplazoPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly pages = inject(GatewayPages);
  private readonly purchases = inject(Purchases);
  private readonly translate = inject(TranslateProvider);

  async checkout({ cartItem: { orderId }, storeId }: PaymentAttempt): Promise<Order> {
    const { data } = await firstValueFrom(this.api.createOrderAplazo(orderId));
    if (!data?.urlAplazo || !isTrustedAddress(data.urlAplazo, settings.paymentHosts))
      throw new PaymentStop(this.translate.instant('ha-ocurrido-algo-inesperado'));
    // In the meantime, the link of an earlier page may have said that Aplazo places the order.
    const isAccepted = await this.purchases.isBeingPlaced(orderId);
    const status = isAccepted ? 'success' : await this.pages.visit(data.urlAplazo, 'phone', returnLinkOf('aplazo'));
    // The link alone proves nothing, and the order may have been placed although the page was closed without one.
    const reading =
      status === 'success' ? this.orders.readUntilPlaced(orderId, storeId) : this.orders.read(orderId, storeId);
    const order = await reading.catch(() => {
      // Not the failure itself: it only refuses to show the order, which may be placed.
      throw new Error("The order can't be read");
    });
    if (isPlaced(order)) return order;
    const failed = status === 'error';
    throw new PaymentStop(
      failed ? this.translate.instant('favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago') : '',
    );
  }
}
