import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { thisPage } from '@services/foundation/this-page';
import type { ConfirmacionNavParams } from '@services/payments/records';
import { WaysToPay } from '@services/payments/ways';
import { ChainProvider } from '@services/shop/chain';
import { ClubCards } from '@services/shop/club-cards';
import { OpenCartProvider } from '@services/shop/open-cart';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { CashReferencesComponent } from '@ui-kit/components/cash-references/cash-references.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { CartValuePipe } from '@ui-kit/pipes/cart-value.pipe';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { PurchaseAnalytics } from './purchase-analytics';

declare module '@services/foundation/navigation' {
  interface PageParams {
    ConfirmacionCompraV4Page: ConfirmacionNavParams;
  }
}

/**
 * Thanks the customer for a purchase, and shows the references that are needed to pay in cash. All the data comes from
 * the parameters.
 */
@Component({
  selector: 'page-confirmacion-compra-v4',
  imports: [
    IonContent,
    CartValuePipe,
    CashReferencesComponent,
    DateFormatPipe,
    IconComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './confirmacion-compra-v4.page.html',
})
export class ConfirmacionCompraV4Page implements OnInit {
  readonly params = input.required<ConfirmacionNavParams>();

  private readonly analytics = inject(PurchaseAnalytics);
  private readonly cards = inject(ClubCards);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly page = thisPage();
  private readonly stack = inject(PageStack);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly ways = inject(WaysToPay);
  protected readonly programmes = inject(PointsProgrammes);

  protected readonly chain = inject(ChainProvider);
  protected readonly order = computed(() => this.params().cartItem);
  protected readonly isPaid = computed(() => this.ways.isPaid(this.order()));
  protected readonly receipt = computed(() => this.ways.receiptOf(this.order()));

  constructor() {
    // The order is placed, so Back must not return to the payment pages.
    this.page.onBack(() => this.stack.popToRoot());
  }

  ngOnInit(): void {
    this.ionViewWillEnter();
    void this.cart.forget(this.order());
    // The purchase has changed the customer's points.
    void this.cards.readPerson().catch((error) => this.log.warn('ConfirmacionCompraV4Page', 'readPerson', error));
    void this.analytics
      .report(this.order())
      .catch((error) => this.log.warn('ConfirmacionCompraV4Page', 'analytics', error));
  }

  /** The app may have switched to the other chain, for example on a page that was opened from this one. */
  ionViewWillEnter(): void {
    this.chain.returnTo(this.order().storeUniqueID);
  }

  protected async onClickIrInicio(): Promise<void> {
    this.globalVars.reloadContent = true;
    await this.storeTabs.showHome({ direction: 'back' });
  }
}
