import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { ApiResourcesProvider } from '@services/api/resources';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { isTrustedAddress } from '@services/foundation/trusted-address';
import { wait } from '@services/foundation/values';
import { delay, filter, firstValueFrom, map, merge } from 'rxjs';
import { settings } from '../../settings';
import { PlacedOrders } from './placed-orders';
import { ReturnLinks } from './return-links';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

/** How often, and how many milliseconds apart, the order is looked at after Aplazo has said yes. */
const TRIES = 4;
const PAUSE = 1500;

/** Instalments without a card. Aplazo places the order itself, on a page outside the app. */
@Injectable({ providedIn: 'root' })
export class AplazoPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly device = inject(Device);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly orders = inject(PlacedOrders);
  private readonly returnLinks = inject(ReturnLinks);
  private readonly translate = inject(TranslateProvider);

  async checkout({ cartItem: { orderId } }: PaymentAttempt): Promise<void> {
    const { data } = await firstValueFrom(this.api.createOrderAplazo(orderId));
    if (!data?.urlAplazo || !isTrustedAddress(data.urlAplazo, settings.paymentHosts))
      throw new PaymentStop(this.translate.instant('ha-ocurrido-algo-inesperado'));
    const status = await this.visit(data.urlAplazo);
    // A page that was closed may have done its work all the same, and a link alone proves nothing.
    for (let attempt = status === 'success' ? TRIES : 1; attempt > 0; attempt--) {
      if (await this.orders.find(orderId)) return;
      if (attempt > 1) await wait(PAUSE);
    }
    throw new PaymentStop(
      status === 'success' ? this.translate.instant('favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago') : '',
    );
  }

  /** Shows the page and answers its return link; "closed" when the customer came back without one. */
  private async visit(url: string): Promise<string> {
    const closed = this.openLink.listenerOpenedUrl.pipe(filter((event) => event === 'closed'));
    // The link may come a moment after the window has closed
    const back = merge(closed, this.device.resume).pipe(
      delay(500),
      map(() => 'closed'),
    );
    const outcome = firstValueFrom(merge(this.returnLinks.of('aplazo'), back));
    this.openLink.toUrl(url);
    const status = await outcome;
    await this.openLink.hide();
    return status;
  }
}
