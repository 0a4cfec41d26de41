import {
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { isRefusal } from '@services/api/errors';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { OrderGate } from '@services/foundation/order-gate';
import { thisPage } from '@services/foundation/this-page';
import { PayuPaymentProvider } from '@services/payments/ip-address';
import { OrderPlacement } from '@services/payments/order-placement';
import { Purchases } from '@services/payments/purchases';
import type { ResumenNavParams } from '@services/payments/records';
import { UnfinishedPurchases } from '@services/payments/unfinished-purchases';
import { PaymentStop } from '@services/payments/way-to-pay';
import { WaysToPay } from '@services/payments/ways';
import { Failures } from '@services/shop/failures';
import { OpenCartProvider } from '@services/shop/open-cart';
import { keepToOwnOrder } from '@services/shop/own-order';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { SessionEnd } from '@services/shop/session-end';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { OrderDiscountsComponent } from '@ui-kit/components/order-discounts/order-discounts.component';
import { OrderLineComponent } from '@ui-kit/components/order-line/order-line.component';
import { OrderTotalsComponent } from '@ui-kit/components/order-totals/order-totals.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ProgresoCompraComponent } from '@ui-kit/components/progreso-compra/progreso-compra.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

declare module '@services/foundation/navigation' {
  interface PageParams {
    ResumenV4Page: ResumenNavParams;
  }
}

/** Shows the order for a last check, and places it. */
@Component({
  selector: 'page-resumen-v4',
  imports: [
    IonContent,
    IconComponent,
    OrderDiscountsComponent,
    OrderLineComponent,
    OrderTotalsComponent,
    PageHeaderComponent,
    ProgresoCompraComponent,
    TranslatePipe,
  ],
  templateUrl: './resumen-v4.page.html',
  styles: `
    /* a placeholder until the button is drawn */
    #paypal-button:empty {
      height: 54px;
      border-radius: 27px;
    }
    #paypal-button:not(:empty) {
      background: none;
      animation: none;
    }
  `,
})
export class ResumenV4Page {
  readonly params = input.required<ResumenNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly failures = inject(Failures);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly keepTo = keepToOwnOrder();
  private readonly lifetime = inject(DestroyRef);
  private readonly loader = inject(LoaderProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly page = thisPage();
  private readonly placement = inject(OrderPlacement);
  private readonly purchases = inject(Purchases);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly unfinished = inject(UnfinishedPurchases);
  private readonly ways = inject(WaysToPay);
  protected readonly programmes = inject(PointsProgrammes);

  protected readonly order = linkedSignal(() => this.params().cartItem);
  protected readonly points = computed(() => this.params().clubkzPuntos);
  /** Set from the first tap on, so that further taps don't place the order again. */
  private readonly placing = signal(false);

  /** The method draws its own button to pay. */
  protected readonly ownButton = computed(() => !!this.ways.gatewayOf(this.params().paymentMethod)?.ownButton);
  private readonly button = viewChild<ElementRef<HTMLElement>>('button');

  constructor() {
    inject(PayuPaymentProvider);
    this.navigation.prepare('ConfirmacionCompraV4Page');
  }

  ionViewWillEnter(): void {
    this.keepTo(this.order());
  }
  ionViewDidEnter(): void {
    if (this.ownButton()) void this.siguientePaso();
  }

  protected async siguientePaso(): Promise<void> {
    if (this.placing()) return;
    this.placing.set(true);
    // From now on, a push message must not replace the page. A method with a button of its own is not paying yet.
    if (!this.ownButton()) this.gate.close(this);
    void this.loader.createAndPresent({ dismissOnPageChange: true });
    try {
      // Load the confirmation before anything is paid, so that it can be shown even if the connection is lost.
      const page = await this.navigation.resolve('ConfirmacionCompraV4Page');
      // The method's button won't come then, so there would be nothing to tap again.
      if (!page && this.ownButton()) throw new PaymentStop('', { backToPayment: true });
      if (page && !this.lifetime.destroyed) {
        const checkout = { ...this.params(), cartItem: this.order() };
        const order = await this.placement.place(checkout, this.button()?.nativeElement);
        await this.unfinished.confirm(order, this.stack);
      }
      void this.loader.dismiss();
    } catch (failure) {
      await this.explain(failure);
    } finally {
      this.gate.open(this);
      this.placing.set(false);
    }
  }

  /**
   * Says why the order wasn't placed and, if something was paid or sent, how it stands now. Returns to the payment page
   * if trying again here can't help.
   */
  private async explain(failure: unknown): Promise<void> {
    const stop = failure instanceof PaymentStop ? failure : null;
    const { order, title = '', backToPayment } = stop?.options ?? {};
    if (order) {
      this.order.set(order);
      void this.cart.keep(order, this.globalVars.storeId);
    }
    const refused = isRefusal(failure);
    const { logged } = this.globalVars;
    const sessionOver = refused && (await this.sessionEnd.handle(failure, { pause: 0 }));
    // Perhaps the points were used on another device. Find out how many are left.
    if (refused && this.points().count) void this.programmes.has(this.points()).catch(() => undefined);

    const purchase = await this.purchases.find(this.order().orderId);
    const isOpen = !purchase || purchase.state === 'open';
    // Whoever is on another page needn't hear why nothing was paid here, such as that PayPal's button didn't come.
    const isPaidHere = !isOpen && purchase.paymentMethod === this.params().paymentMethod;
    if (!isPaidHere && !this.page.isShown() && !sessionOver) return;
    await this.loader.dismiss();
    if (!isOpen) {
      if (!sessionOver) await this.stack.pop();
      await this.unfinished.follow(purchase, {
        tapped: true,
        reason: refused ? this.failures.getErrorMsg(failure) : '',
      });
      return;
    }
    if (stop?.text) await this.alerts.accept(title, stop.text);
    else if (!stop && !sessionOver) await this.failures.alertUnexpected(failure);
    // Guests have read what becomes of their cart.
    else if (!stop && logged) {
      await this.alerts.accept('Tu sesión terminó', 'Tu pedido no está hecho. Entra a tu cuenta para terminarlo.');
    }
    if (this.lifetime.destroyed) return; // closed while the customer was reading
    const useless = stop ? backToPayment : !sessionOver && (!refused || this.ownButton());
    if (useless) await this.page.back();
    // Draws the method's button again for the next attempt
    else if (stop && this.ownButton()) setTimeout(() => this.siguientePaso());
  }
}
