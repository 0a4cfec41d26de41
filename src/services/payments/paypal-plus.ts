import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { Order } from '@services/api/records/cart';
import type { ProtocolData } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { TranslateProvider } from '@services/foundation/translate';
import { getFullLastName, wait } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import type { PayPalPlusInfo } from './records';
import type { PaymentAttempt, WayToPay } from './way-to-pay';

/** What PayPal's script defines, as far as it is used here. */
interface CardFormScript {
  apps: { PPP(options: Record<string, unknown>): { doContinue(): void } };
}

/** A message from PayPal's frame. */
interface FrameMessage {
  action?: string;
  cause?: string;
}

export interface PayPalFormListener {
  /** The form can be submitted. It shows itself what is missing. */
  ready(): void;
  /** PayPal has accepted the card. */
  taken(payment: PayPalPlusInfo): void;
  failed(message: FrameMessage): void;
}

export interface PayPalForm {
  /** Submits the card to PayPal. */
  goOn(): void;
  close(): void;
}

const REMEMBERED = 'rememberedCards-ppp';
/** The ids of two buttons on the page: the one that the script disables, and the one that it enables. */
export const BUTTONS = { disableContinue: 'disableContinue', enableContinue: 'continueButton' };

/** PayPal Plus: a card form in a frame on the payment page. The summary sends its result with the order. */
@Injectable({ providedIn: 'root' })
export class PayPalPlusPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly limit = inject(AppConfigProvider).env.time.outRequest;
  private readonly scripts = inject(ScriptLoaderProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly translate = inject(TranslateProvider);

  async pay({ paypalPlus }: PaymentAttempt): Promise<ProtocolData[]> {
    const { paypalAprovalURL, id, token, payerId } = paypalPlus!;
    return Object.entries({ paypalAprovalURL, id, token, payerId }).map(([name, value]) => ({ name, value }));
  }

  /** Starts a payment for the order and shows PayPal's form. Resolves when the form has loaded. */
  async open(order: Order, place: HTMLElement, listener: PayPalFormListener): Promise<PayPalForm> {
    const src = this.translate.setting('script-sdkjs-paypalplus') ?? '';
    await firstValueFrom(this.scripts.loadScript({ src }, null, false, false));
    const { PAYPAL } = window as { PAYPAL?: CardFormScript };
    const { response } = (await firstValueFrom(this.api.createPayPalPlusPayment(order.orderId))) ?? {};
    const token = this.tokenOf(await firstValueFrom(this.api.getCart()));
    if (!PAYPAL || response?.responseCode !== '201' || !token) throw new Error('PayPal began no payment');

    const { paypalAprovalURL, id, paypalEnvironment } = response;
    const rememberedCards = (await this.storage.get<string>(REMEMBERED)) ?? '';
    const close = this.listen(place, listener);
    let form: ReturnType<CardFormScript['apps']['PPP']>;
    const loaded = new Promise<void>((resolve, reject) => {
      void wait(this.limit).then(() => reject(new Error("PayPal's form didn't load")));
      form = PAYPAL.apps.PPP({
        approvalUrl: paypalAprovalURL,
        mode: paypalEnvironment,
        placeholder: place.id,
        ...this.payer(order),
        rememberedCards,
        disallowRememberedCards: false,
        buttonLocation: 'outside',
        ...BUTTONS,
        preselection: 'none',
        surcharging: false,
        hideAmount: false,
        hideMxDebitCards: false,
        merchantInstallmentSelection: 1,
        merchantInstallmentSelectionOptional: true,
        language: 'es_MX',
        country: 'MX',
        useraction: 'continue',
        iframeHeight: '600',
        onLoad: resolve,
        onError: () => undefined, // the frame also sends a message
        onContinue: (cards: string, payerId: string) => {
          if (!place.isConnected) return;
          void this.storage.set(REMEMBERED, cards);
          listener.taken({ paypalAprovalURL, id, token, payerId });
        },
      });
    });
    await loaded.catch((failure) => {
      close();
      throw failure;
    });
    return { goOn: () => form.doContinue(), close };
  }

  private tokenOf({ paymentInstruction }: Order): string | undefined {
    const method = this.translate.setting('payMethodId-paypalplus');
    const line = paymentInstruction?.find(({ payMethodId }) => payMethodId === method);
    return line?.protocolData?.find(({ name }) => name === 'token')?.value;
  }

  /** The person that the order is delivered to: the customer or a contact of their address book. */
  private payer({ orderItem }: Order): Record<string, string> {
    const { person } = this.globalVars;
    const addressId = orderItem?.[0]?.addressId;
    const payer = person?.contact?.find((each) => each.addressId === addressId) ?? person;
    return {
      payerEmail: payer?.email1 ?? '',
      payerPhone: payer?.phone1 ?? '',
      payerFirstName: payer?.firstName ?? '',
      payerLastName: payer ? getFullLastName(payer) : '',
      payerTaxId: '',
      payerTaxIdType: '',
    };
  }

  /**
   * Listens to messages from the frame in `place`, and from no other sender. Returns a function that stops this and
   * removes the form.
   */
  private listen(place: HTMLElement, listener: PayPalFormListener): () => void {
    const hear = ({ data, origin, source }: MessageEvent) => {
      const frame = place.querySelector('iframe');
      if (!frame || source !== frame.contentWindow || origin !== new URL(frame.src).origin) return;
      const message = parse(data);
      if (message?.action === 'onError') listener.failed(message);
      // The button is enabled by either message, after PayPal's script has dealt with it.
      if (/^(en|dis)ableContinueButton$/.test(message?.action ?? '')) setTimeout(() => listener.ready());
    };
    window.addEventListener('message', hear);
    return () => {
      window.removeEventListener('message', hear);
      place.replaceChildren();
    };
  }
}

function parse(data: unknown): FrameMessage | null {
  try {
    return JSON.parse(String(data)) as FrameMessage | null;
  } catch {
    return null;
  }
}
