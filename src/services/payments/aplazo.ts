import { inject, Injectable } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { TranslateProvider } from '@services/foundation/translate';
import { isTrustedAddress } from '@services/foundation/trusted-address';
import { firstValueFrom } from 'rxjs';
import { settings } from '../../settings';
import { GatewayPages, returnLinkOf } from './gateway-pages';
import { isPlaced, PlacedOrders } from './placed-orders';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

/** Instalments without a card. The customer accepts the plan on Aplazo's own page, and Aplazo then places the order. */
@Injectable({ providedIn: 'root' })
export class AplazoPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly pages = inject(GatewayPages);
  private readonly translate = inject(TranslateProvider);

  async checkout({ cartItem: { orderId } }: PaymentAttempt): Promise<void> {
    const { data } = await firstValueFrom(this.api.createOrderAplazo(orderId));
    if (!data?.urlAplazo || !isTrustedAddress(data.urlAplazo, settings.paymentHosts))
      throw new PaymentStop(this.translate.instant('ha-ocurrido-algo-inesperado'));
    const status = await this.pages.visit(data.urlAplazo, 'phone', returnLinkOf('aplazo'));
    // The link alone proves nothing, and the order may have been placed although the page was closed without one.
    const accepted = status === 'success';
    const order = await (accepted ? this.orders.readUntilPlaced(orderId) : this.orders.read(orderId));
    if (isPlaced(order)) return;
    throw new PaymentStop(
      accepted ? this.translate.instant('favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago') : '',
    );
  }
}
