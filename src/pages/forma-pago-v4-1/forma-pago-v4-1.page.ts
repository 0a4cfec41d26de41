import { Component, computed, ElementRef, inject, input, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { PaymentChoice } from '@services/payments/payment-choice';
import type { CheckoutNavParams } from '@services/payments/records';
import { Failures } from '@services/shop/failures';
import { LegalNotices } from '@services/shop/legal-notices';
import { keepToOwnOrder } from '@services/shop/own-order';
import { SessionEnd } from '@services/shop/session-end';
import { BigRadioBtnComponent } from '@ui-kit/components/big-radio-btn/big-radio-btn.component';
import { CartSummaryAccordionComponent } from '@ui-kit/components/cart-summary-accordion/cart-summary-accordion.component';
import { CheckoutClubkzPuntosComponent } from '@ui-kit/components/checkout-clubkz-puntos/checkout-clubkz-puntos.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { MethodBodyComponent } from '@ui-kit/components/payment-methods/method-body.component';
import { ProgresoCompraComponent } from '@ui-kit/components/progreso-compra/progreso-compra.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { type MethodCard, methodCards } from './method-cards';
import { StoreMethodsCardComponent } from './store-methods-card.component';

declare module '@services/foundation/navigation' {
  interface PageParams {
    FormaPagoV4_1Page: CheckoutNavParams;
  }
}

/** The payment page: a card for each method that is offered. The chosen card opens and shows the method's form. */
@Component({
  selector: 'page-forma-pago-v4-1',
  imports: [
    IonContent,
    BigRadioBtnComponent,
    CartSummaryAccordionComponent,
    CheckoutClubkzPuntosComponent,
    LoadStateComponent,
    MethodBodyComponent,
    PageHeaderComponent,
    ProgresoCompraComponent,
    StoreMethodsCardComponent,
    TranslatePipe,
  ],
  providers: [PaymentChoice],
  templateUrl: './forma-pago-v4-1.page.html',
})
export class FormaPagoV4_1Page implements OnInit {
  readonly params = input.required<CheckoutNavParams>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly failures = inject(Failures);
  private readonly keepTo = keepToOwnOrder();
  private readonly navigation = inject(NavigationProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly page = thisPage();
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  protected readonly choice = inject(PaymentChoice);
  protected readonly legal = inject(LegalNotices);

  protected readonly cards = computed(() =>
    methodCards.flatMap((card) => {
      const method = this.choice.offered(card.name);
      if (!method || (card.browserView && !this.openLink.isAvailable)) return [];
      return { ...card, method, description: this.describe(card) };
    }),
  );
  private readonly goingOn = signal(false);
  private wasLeft = false;

  ngOnInit(): void {
    this.choice.takeOver(this.params().cartItem);
    void this.choice.load().catch((failure) => this.giveUp(failure));
    this.navigation.prepare('ResumenV4Page');
  }
  ionViewWillEnter(): void {
    if (this.keepTo(this.choice.order()) && this.wasLeft)
      void this.choice.refresh().then((open) => open || this.leave());
  }
  ionViewWillLeave(): void {
    this.wasLeft = true;
  }

  private describe({ description, settings = {} }: MethodCard): string {
    const values = Object.entries(settings).map(([name, key]) => [
      name,
      this.choice.settings()?.[name] ?? this.translate.instant(key),
    ]);
    return this.translate.fill(this.translate.instant(description), Object.fromEntries(values));
  }

  /** Leaves the page, because it is useless without the methods. */
  private async giveUp(failure: unknown): Promise<void> {
    await this.page.back();
    if (await this.sessionEnd.handle(failure)) return;
    void this.failures.alert(failure);
  }

  protected async select(card: MethodCard & { method: Parameters<PaymentChoice['choose']>[0] }): Promise<void> {
    const result = await this.choice.choose(card.method);
    if (result === 'failed') this.leave();
    if (result !== 'chosen') return;
    // Wait until the card has opened, then scroll it to the top.
    await wait(350);
    this.element.querySelector(`#metodo-${card.name}`)?.scrollIntoView({ behavior: 'smooth' });
  }

  /** Called when the order's payment lines may be wrong. The shipping page sets them again. */
  protected leave(): void {
    void this.page.back();
  }

  protected async siguientePaso(): Promise<void> {
    if (this.goingOn()) return;
    this.goingOn.set(true);
    try {
      const summary = await this.choice.summary();
      if (summary) await this.stack.push('ResumenV4Page', summary);
    } finally {
      this.goingOn.set(false);
    }
  }
}
