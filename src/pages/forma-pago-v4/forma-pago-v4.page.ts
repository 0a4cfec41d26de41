import { Component, computed, effect, inject, type OnInit, signal, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { PaymentMethod } from '@services/api/records/payment';
import { PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { PaymentChoice } from '@services/payments/payment-choice';
import { hasAddress } from '@services/payments/payment-rules';
import { WaysToPay } from '@services/payments/ways';
import { AddressBook } from '@services/shop/address-book';
import { ChainProvider } from '@services/shop/chain';
import { OpenCartProvider } from '@services/shop/open-cart';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { SessionEnd } from '@services/shop/session-end';
import { CheckoutClubkzPuntosComponent } from '@ui-kit/components/checkout-clubkz-puntos/checkout-clubkz-puntos.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { MethodBodyComponent } from '@ui-kit/components/payment-methods/method-body.component';
import { ProgresoCompraComponent } from '@ui-kit/components/progreso-compra/progreso-compra.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { EarlierPaymentChoice } from './earlier-payment-choice';
import { methods } from './methods';
import { PrecioKzvaleFormaPagoComponent } from './precio-kzvale-forma-pago.component';

/**
 * The earlier payment page: one list to choose the method from. It is opened by its address, and pays the open cart.
 */
@Component({
  selector: 'page-forma-pago-v4',
  imports: [
    IonContent,
    ButtonSelectorDirective,
    CheckoutClubkzPuntosComponent,
    IconComponent,
    LoadStateComponent,
    MethodBodyComponent,
    PageHeaderComponent,
    PrecioKzvaleFormaPagoComponent,
    ProgresoCompraComponent,
    TranslatePipe,
  ],
  providers: [EarlierPaymentChoice, { provide: PaymentChoice, useExisting: EarlierPaymentChoice }],
  templateUrl: './forma-pago-v4.page.html',
  styles: `
    section {
      margin-top: var(--s3);
    }
    .form {
      padding: var(--s4);
    }
    header {
      display: flex;
      align-items: center;
      gap: var(--s2);
    }
    h2 {
      margin: 0;
    }
  `,
})
export class FormaPagoV4Page implements OnInit {
  private readonly addresses = inject(AddressBook);
  private readonly cart = inject(OpenCartProvider);
  private readonly chain = inject(ChainProvider);
  private readonly page = thisPage();
  private readonly programmes = inject(PointsProgrammes);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly ways = inject(WaysToPay);
  protected readonly choice = inject(EarlierPaymentChoice);

  protected readonly state = signal<'loading' | 'shown' | 'empty' | 'failed'>('loading');
  private readonly goingOn = signal(false);
  /** The shipping page is open over this one. */
  private asksForAddress = false;

  private readonly offered = computed(() =>
    this.choice.listed().flatMap((method) => {
      const name = this.ways.nameOf(method.paymentMethodName);
      const way = name && methods[name];
      return way ? { ...way, name, method } : [];
    }),
  );
  protected readonly chosen = computed(() =>
    this.offered().find(({ method }) => method.paymentMethodName === this.choice.chosen()?.paymentMethodName),
  );
  protected readonly options = computed(() => ({
    title: this.translate.instant('metodos-de-pago'),
    items: this.offered().map(({ method }) => ({ text: method.paymentMethodAlias!, value: method.paymentMethodName })),
    selectedValue: this.choice.chosen()?.paymentMethodName,
  }));
  protected readonly voucherOffer = computed(
    () => this.chosen()?.name === 'kzvaleelectronico' && this.translate.isActive('activo-productos-electronicos'),
  );

  constructor() {
    // If the points pay for the whole order, they are chosen as the method, and deselected when they no longer do.
    effect(() => {
      const onlyPoints = this.choice.onlyPoints();
      untracked(() => {
        if (onlyPoints) void this.select(onlyPoints.paymentMethodName);
        else if (this.choice.chosen() && !this.chosen()) this.choice.leave();
      });
    });
  }

  ngOnInit(): void {
    void this.load();
  }

  ionViewWillEnter(): void {
    this.programmes.onEarlierPage.set(true);
    this.chain.returnTo(this.choice.order().storeUniqueID);
    if (this.asksForAddress) {
      this.asksForAddress = false;
      // If the customer comes back from the shipping page without an address, this page closes too.
      if (hasAddress(this.cart.order())) void this.load();
      else void this.stack.restart();
    } else if (this.state() === 'shown') void this.refresh();
  }

  /** While the customer was on the summary, the order may have changed, or the session may have ended. */
  private async refresh(): Promise<void> {
    if (!(await this.choice.refresh())) await this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    this.choice.leave();
    try {
      const order = this.cart.order() ?? (await this.cart.read());
      if (!order) return this.state.set('empty');
      if (!hasAddress(order)) {
        this.asksForAddress = await this.stack.push('DatosEnvioMiembroV4Page', { goOn: () => this.stack.pop() });
        return this.state.set(this.asksForAddress ? 'loading' : 'failed');
      }
      this.choice.takeOver(order);
      void this.programmes.readCard();
      // Some methods need the guest's data, which isn't loaded when this is the first page.
      await Promise.all([this.choice.load(), this.addresses.load().catch(() => undefined)]);
      this.state.set(this.offered().length ? 'shown' : 'empty');
    } catch (failure) {
      this.state.set('failed');
      await this.sessionEnd.handle(failure);
    }
  }

  protected async select(id?: PaymentMethod['paymentMethodName']): Promise<void> {
    const method = this.offered().find(({ method }) => method.paymentMethodName === id)?.method;
    if (!method) return;
    // The order's payment lines may be wrong now. The step before sets them again.
    if ((await this.choice.choose(method)) === 'failed') await this.page.back();
  }

  protected async siguientePaso(): Promise<void> {
    // By the time the method's form responds, the customer may have left the page.
    if (this.goingOn() || !this.choice.ready()) return;
    this.goingOn.set(true);
    try {
      const stays = this.chosen()?.stays;
      const summary = await this.choice.summary();
      if (!summary) return;
      await this.stack.push('ResumenV4Page', summary);
      if (!stays) this.choice.leave();
    } finally {
      this.goingOn.set(false);
    }
  }
}
