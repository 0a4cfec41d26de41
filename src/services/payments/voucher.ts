import { inject, Injectable } from '@angular/core';
import { BackButton } from '@platform/back-button';
import { Device } from '@platform/device';
import type { Order } from '@services/api/records/cart';
import type { PaymentInstruction, ProtocolData } from '@services/api/records/payment';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { LogProvider } from '@services/foundation/log';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';
import { Failures } from '@services/shop/failures';
import { firstValueFrom, timeout } from 'rxjs';
import { type Purchase, Purchases } from './purchases';
import { type PaymentAttempt, PaymentStop, type WayToPay } from './way-to-pay';

interface VoucherResult {
  /** 1: paid, 2: the voucher platform failed. */
  Status?: number | string;
}
/** The voucher platform's payment dialog, which its script defines. */
type VoucherDialog = new (order: { monto: number; orden: string; montoexcluido?: number }) => {
  confirm(): Promise<VoucherResult | string | undefined>;
  _destroy(): void;
};

const DEFAULT_MINUTES = 10;
/** How long customers wait for the script, before they read that it doesn't come. */
const SCRIPT_MS = 30_000;

/** The electronic voucher. The customer pays in a dialog of the voucher platform, over the summary. */
@Injectable({ providedIn: 'root' })
export class VoucherPayment implements WayToPay {
  private readonly api = inject(ApiResourcesProvider);
  private readonly backButton = inject(BackButton);
  private readonly device = inject(Device);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly log = inject(LogProvider);
  private readonly purchases = inject(Purchases);
  private readonly scripts = inject(ScriptLoaderProvider);
  private readonly translate = inject(TranslateProvider);

  readonly paysAtOnce = true;
  private hasAsked = false;

  async pay(attempt: PaymentAttempt, line: PaymentInstruction): Promise<ProtocolData[]> {
    const Dialog = await this.load();
    const uuid = await this.register(attempt.cartItem.orderId, line).catch((cause) => {
      throw new PaymentStop(this.failures.getErrorMsg(cause, 'message'), { cause });
    });
    // In the meantime, Aplazo may have said that it places the order.
    if (await this.purchases.isBeingPlaced(attempt.cartItem.orderId)) throw new PaymentStop();
    const result = await this.ask(Dialog, attempt.cartItem, Number(line.piAmount));
    if (!result) throw new PaymentStop();
    void this.loader.createAndPresent({ dismissOnPageChange: true });
    // Don't wait for this: the money may have been taken, and that has to be stored first.
    this.api.logVoucher({ ...result, uuid }).subscribe({ error: () => undefined });
    attempt.reference = uuid;
    const status = Number(result.Status);
    if (status === 1) return [];
    throw new PaymentStop(status === 2 ? this.translate.instant('error-interno-kzvaleelectronico') : '');
  }

  /** Tells the web services that the voucher was used. They count it once, because the id is always the same. */
  report({ orderId, storeId, userId, reference }: Purchase): Promise<unknown> {
    return firstValueFrom(this.api.pagoKzValeElectronico({ orderId, storeId, userId, uuid: reference! }));
  }

  /** Tells the web services what will be paid. Returns the id of the payment. */
  private async register(orderId: string, { piAmount = '' }: PaymentInstruction): Promise<string> {
    const { storeId, person } = this.globalVars;
    const owner = { orderId, storeId: storeId!, userId: person?.userId ?? '' };
    await firstValueFrom(this.api.procesarKzValeElectronico(owner));
    return firstValueFrom(this.api.configureVoucher({ orderId, amount: piAmount }));
  }

  /**
   * Shows the dialog and returns its result, or null if the customer closed it. If they take too long, it closes. They
   * may have paid a moment before.
   */
  private async ask(Dialog: VoucherDialog, order: Order, monto: number): Promise<VoucherResult | null> {
    const montoexcluido = this.excluded(order);
    const parameters = { monto, orden: order.orderId, ...(montoexcluido > 0 && { montoexcluido }) };
    this.log.error('KzvaleCheckoutParams', parameters);
    const dialog = new Dialog(parameters);
    void this.loader.dismiss();
    const releaseBack = this.backButton.take(document.body, () => undefined);
    this.device.showKeyboardBar(true);
    const minutes = this.translate.number('tiempo-espera-minutos-kzvale-electronico') ?? DEFAULT_MINUTES;
    let timer!: ReturnType<typeof setTimeout>;
    const tooLate = new Promise<'late'>((resolve) => (timer = setTimeout(() => resolve('late'), minutes * 60_000)));
    try {
      const result = await Promise.race([dialog.confirm(), tooLate]);
      if (result === 'late') {
        dialog._destroy();
        throw new PaymentStop('', { unclear: true });
      }
      return (typeof result === 'string' ? (JSON.parse(result) as VoucherResult) : result) ?? null;
    } finally {
      clearTimeout(timer);
      releaseBack();
      this.device.showKeyboardBar(false);
    }
  }

  /** The part of the order on which the voucher adds no surcharge. */
  private excluded({ orderItem = [] }: Order): number {
    if (!this.translate.isActive('activo-sobreprecio')) return 0;
    const electronics = orderItem.filter((line) => line.catalogEntryView?.productoElectronico);
    return electronics.reduce((sum, line) => sum + toCents(line.orderItemPrice), 0) / 100;
  }

  /** Loads the dialog's script. */
  async load(): Promise<VoucherDialog> {
    const loaded = window as { KzvaleCheckout?: VoucherDialog };
    if (!loaded.KzvaleCheckout) {
      const src = this.translate.instant(`script-sdkjs-kzvaleelectronico-${this.globalVars.versionApp}`);
      // An earlier request may never be answered, so the next one is made a different one.
      const script = this.scripts.loadScript({ src }, null, true, this.hasAsked, false).pipe(timeout(SCRIPT_MS));
      this.hasAsked = true;
      await firstValueFrom(script).catch(() => undefined);
    }
    if (loaded.KzvaleCheckout) return loaded.KzvaleCheckout;
    throw new PaymentStop(this.translate.instant('error-carga-script-kzvaleelectronico'), { backToPayment: true });
  }
}
