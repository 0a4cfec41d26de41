import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom, switchMap } from 'rxjs';
import { settings } from '../../settings';
import { GatewayPages } from './gateway-pages';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

/** At its end, the page goes to an address whose last part is one of these. */
const ENDS = ['callback', 'cancel', 'error'];

/** The earlier way to pay by card: the gateway's own page asks for the card and takes the money. */
@Injectable({ providedIn: 'root' })
export class BanamexPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly pages = inject(GatewayPages);
  private readonly translate = inject(TranslateProvider);

  readonly paysAtOnce = true;

  async pay({ cartItem }: PaymentAttempt, { piAmount }: PaymentInstruction): Promise<ProtocolData[]> {
    const configured = this.api
      .createHostedSession(cartItem.orderId)
      .pipe(
        switchMap((session) => this.api.configureHostedPage(this.configuration(session, cartItem, Number(piAmount)))),
      );
    const uuid = await firstValueFrom(configured).catch((cause) => {
      throw new PaymentStop(this.translate.instant('error-crear-sesion-banamex'), { cause });
    });
    const end = await this.pages.visit(this.pages.addressOf(`banamex_v9?uuid=${uuid}`), 'app', (address) => {
      const path = address.split('?')[0];
      return ENDS.find((each) => path === `${settings.bankReturns.hosted}/${each}`) ?? null;
    });
    if (end === 'callback') return [];
    const text = end === 'error' ? this.translate.instant('ha-ocurrido-algo-inesperado-banamex') : '';
    // Customers can close the page before it tells us that they have paid.
    throw new PaymentStop(text, { unclear: end === null });
  }

  /** What the gateway's page shows and asks for. */
  private configuration(session: string, { orderId, orderItem }: Order, amount: number): object {
    const { storeId } = this.globalVars;
    const { addressLine: [street = '', neighbourhood = ''] = [], city, zipCode, state } = orderItem?.[0] ?? {};
    return {
      merchant: this.translate.setting('banamex-merchant-id') ?? '',
      order: { amount, currency: 'MXN', description: this.translate.instant(`une-nombre-${storeId}`), id: orderId },
      billing: {
        address: {
          street: `${street.replaceAll('|', ' ')} ${neighbourhood}`,
          city,
          postcodeZip: zipCode,
          stateProvince: state,
          country: 'MEX',
        },
      },
      interaction: {
        locale: 'es_MX',
        merchant: {
          name: this.translate.instant('nombre-de-la-cuenta-value'),
          logo: this.translate.instant(`une-logo-${storeId}`),
        },
        displayControl: {
          orderSummary: 'SHOW',
          paymentConfirmation: 'SHOW',
          billingAddress: 'HIDE',
          customerEmail: 'HIDE',
          shipping: 'HIDE',
          paymentTerms: 'HIDE',
        },
      },
      session: { id: session },
    };
  }
}
