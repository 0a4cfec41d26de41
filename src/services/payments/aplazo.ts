import { inject, Injectable } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { TranslateProvider } from '@services/foundation/translate';
import { isTrustedAddress } from '@services/foundation/trusted-address';
import { wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import { settings } from '../../settings';
import { GatewayPages, returnLinkOf } from './gateway-pages';
import { PlacedOrders } from './placed-orders';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

/** How often, and how many milliseconds apart, the order is looked at after Aplazo has said yes. */
const TRIES = 4;
const PAUSE = 1500;

/** Instalments without a card. Aplazo places the order itself, on a page outside the app. */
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
    // A page that was closed may have done its work all the same, and a link alone proves nothing.
    for (let attempt = status === 'success' ? TRIES : 1; attempt > 0; attempt--) {
      if (await this.orders.find(orderId)) return;
      if (attempt > 1) await wait(PAUSE);
    }
    throw new PaymentStop(
      status === 'success' ? this.translate.instant('favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago') : '',
    );
  }
}
