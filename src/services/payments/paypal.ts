import { inject, Injectable } from '@angular/core';
import { isRefusal } from '@services/api/errors';
import type { ProtocolData } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { OrderGate } from '@services/foundation/order-gate';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom, timeout } from 'rxjs';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

/** What PayPal's script defines, as far as it is used here. */
interface PayPalScript {
  FUNDING: { PAYPAL: string };
  Buttons(options: {
    fundingSource: string;
    onInit(): void;
    onClick(): void;
    createOrder(): Promise<string>;
    onApprove(approval: { orderID: string }): void;
    onCancel(): void;
    onError(error: unknown): void;
  }): { isEligible(): boolean; render(container: HTMLElement): Promise<void> };
}

/** How long PayPal needs to open its frame. */
const FRAME_MS = 3000;
/** How long customers wait for PayPal's script, before they read that it doesn't come. */
const SCRIPT_MS = 30_000;

/** Moves the button that closes PayPal's frame below the phone's clock, if the frame is there and can be reached. */
function lowerCloseButton(): void {
  const frame = document.querySelector<HTMLIFrameElement>('iframe.paypal-checkout-sandbox-iframe');
  const style = document.createElement('style');
  style.textContent = '.paypal-checkout-close { top: calc(env(safe-area-inset-top, 20px) + 4px) !important; }';
  frame?.contentDocument?.head.append(style);
}

/** PayPal draws its own button, which replaces the one of the summary. */
@Injectable({ providedIn: 'root' })
export class PayPalPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly scripts = inject(ScriptLoaderProvider);
  private readonly translate = inject(TranslateProvider);

  readonly ownButton = true;

  async pay(attempt: PaymentAttempt): Promise<ProtocolData[]> {
    const { orderId } = attempt.cartItem;
    const button = attempt.button!;
    const paypal = await this.load();
    return new Promise<ProtocolData[]>((resolve, reject) => {
      const fail = () => {
        // Nobody has tapped the button, so it is the button itself that doesn't work.
        if (this.gate.isOpen) return reject(this.unavailable());
        const text = this.translate.instant('no-fue-posible-realizar-la-compra-favor-de-intentar-de-nuevo');
        reject(new PaymentStop(text, { title: this.translate.instant('ha-ocurrido-algo-inesperado') }));
      };
      const buttons = paypal.Buttons({
        fundingSource: paypal.FUNDING.PAYPAL,
        onInit: () => void this.loader.dismiss(),
        onClick: () => {
          this.gate.close(attempt);
          void this.loader.createAndPresent({ dismissOnPageChange: true });
          setTimeout(lowerCloseButton, FRAME_MS);
        },
        createOrder: async () => {
          try {
            return (await firstValueFrom(this.api.createPayPalOrder(orderId))).paypalOrderId;
          } catch (failure) {
            if (isRefusal(failure)) reject(failure); // the response says why
            throw failure;
          }
        },
        onApprove: ({ orderID }) => {
          if (button.isConnected) resolve([{ name: 'paypalOrderId', value: orderID }]);
          else reject(new PaymentStop()); // the summary is closed, so nothing is paid
        },
        onCancel: () => {
          this.gate.open(attempt);
          void this.loader.dismiss();
        },
        onError: fail,
      });
      if (buttons.isEligible()) buttons.render(button).catch(fail);
      else fail();
    }).finally(() => button.replaceChildren()); // nobody would hear of a payment with this button any more
  }

  private async load(): Promise<PayPalScript> {
    const loaded = window as { paypal?: PayPalScript };
    if (!loaded.paypal) {
      const src = this.translate.instant(`script-sdkjs-paypal-smart-button-${this.globalVars.versionApp}`);
      // An earlier summary may still be waiting for the script. Without an id, this one waits for it too. The script is
      // asynchronous, because those of other payment methods would wait for it otherwise.
      const script = this.scripts.loadScript({ src }, null, true, false, false).pipe(timeout(SCRIPT_MS));
      await firstValueFrom(script).catch(() => undefined);
    }
    if (!loaded.paypal) throw this.unavailable();
    return loaded.paypal;
  }

  private unavailable(): PaymentStop {
    const text = this.translate.instant('favor-de-intentar-de-nuevo-o-probar-con-otro-metodo-pago');
    return new PaymentStop(text, { backToPayment: true });
  }
}
