import { inject, Injectable } from '@angular/core';
import type { InstallmentOption, PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import type { OnlineStoreSettings } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import type { MercadoPagoCard } from './records';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

type Answer<T> = (status: number, response: T) => void;

/** Why Mercado Pago refuses a request. The rest of its response isn't kept, because it may repeat what the card says. */
interface Refusal {
  status: number;
  error?: string;
  message?: string;
}

/** What Mercado Pago's script defines, as far as it is used here. */
interface MercadoPagoScript {
  setPublishableKey(key: string): void;
  clearSession(): void;
  getPaymentMethod(card: { bin: string }, answer: Answer<{ id: string }[]>): void;
  getInstallments(card: { bin: string; amount: string }, answer: Answer<{ issuer?: { id: string } }[]>): void;
  createToken(card: MercadoPagoCard, answer: Answer<{ id: string }>): void;
}

/** The instalment plans for an order, from the store's setting "months:minimum, …". */
export function mercadoPagoPlans(settings: OnlineStoreSettings | null): InstallmentOption[] {
  return (settings?.mercadopagomsi || '1:0').split(',').map((entry) => {
    const [months, min] = entry.trim().split(':');
    const label = months === '1' ? 'A un solo cargo' : `${months} meses sin intereses`;
    return { min: Number(min), label, value: months, id: '' };
  });
}

/** A card through Mercado Pago. Its script turns the card into a token, so that our servers never see the number. */
@Injectable({ providedIn: 'root' })
export class MercadoPagoPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly limit = inject(AppConfigProvider).env.time.outRequest;
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly scripts = inject(ScriptLoaderProvider);
  private readonly translate = inject(TranslateProvider);
  private script?: Promise<unknown>;

  async pay({ mercadoPagoCard, cartItem }: PaymentAttempt, line: PaymentInstruction): Promise<ProtocolData[]> {
    const card = mercadoPagoCard!;
    const sdk = await this.begin();
    const bin = card.cardNumber.slice(0, 6);
    const amount = String(line.piAmount);

    // The card may be accepted although its brand isn't known.
    const brand = await this.ask<{ id: string }[]>((answer) => sdk.getPaymentMethod({ bin }, answer)).catch(() => []);
    const terms = await this.ask<{ issuer?: { id: string } }[]>((answer) =>
      sdk.getInstallments({ bin, amount }, answer),
    ).catch((refusal: Refusal) => {
      this.log.error('CheckoutFacturacionPage', 'mercadopago', refusal, { orderId: cartItem.orderId });
      return this.refuse(refusal.status);
    });
    const whole = { ...card, paymentMethodId: brand[0]?.id, issuerId: terms[0]?.issuer?.id };
    const token = await this.ask<{ id: string }>((answer) => sdk.createToken(whole, answer))
      .catch((refusal: Refusal) => {
        this.log.error('MercadopagoPaymentProvider', 'createToken', refusal);
        return this.refuse(404);
      })
      .finally(() => sdk.clearSession());

    const values = {
      numberOfInstallments: card.installments,
      paymentMethodId: whole.paymentMethodId,
      issuer: whole.issuerId,
      account: token.id,
    };
    return Object.entries(values).flatMap(([name, value]) => (value ? { name, value } : []));
  }

  private refuse(status: number): never {
    const generic = this.translate.instant('ha-ocurrido-algo-inesperado');
    throw new PaymentStop(this.translate.setting(`error-createtoken-mp-${status}`) ?? generic, { title: generic });
  }

  /** Calls the script and returns its response. Fails with a `Refusal`, also if it doesn't respond in time. */
  private ask<T>(request: (answer: Answer<T>) => void): Promise<T> {
    return new Promise((resolve, reject) => {
      const refuse = (refusal: Refusal) => reject(refusal);
      request((status, response) => {
        if (status >= 200 && status < 300) return resolve(response);
        const { error, message } = (response ?? {}) as Partial<Refusal>;
        refuse({ status, error, message });
      });
      void wait(this.limit).then(() => refuse({ status: 408 }));
    });
  }

  /** Makes the script ready to take cards for this store. Fails with a `PaymentStop` if the store has no account. */
  async begin(): Promise<MercadoPagoScript> {
    const key = await firstValueFrom(this.api.onlineStore('mp_public_key')).catch(() => null);
    if (key) await this.loadScript();
    const { Mercadopago } = window as { Mercadopago?: MercadoPagoScript };
    if (!Mercadopago || !key) {
      const text = this.translate.instant('favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago');
      throw new PaymentStop(text, { backToPayment: true });
    }
    Mercadopago.setPublishableKey(key);
    return Mercadopago;
  }

  /** Two calls at the same time wait for the same script. After a failure the next call tries again. */
  private async loadScript(): Promise<void> {
    const src = this.translate.instant(`script-sdkjs-mercadopago-${this.globalVars.versionApp}`);
    this.script ??= firstValueFrom(this.scripts.loadScript({ src }, null, false, false));
    await this.script.catch(() => (this.script = undefined));
  }
}
