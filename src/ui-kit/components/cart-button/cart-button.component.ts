import { Component, computed, inject } from '@angular/core';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { getCountItems, wait } from '@services/foundation/values';
import { PurchaseNews } from '@services/payments/purchase-news';
import { OpenCartProvider } from '@services/shop/open-cart';
import { CountBadgeComponent } from '../count-badge/count-badge.component';
import { IconComponent } from '../icon/icon.component';

/** How long, in milliseconds, the customer waits here for the servers. */
const PATIENCE = 3000;

/**
 * The header button that opens the cart, with the number of pieces in it. Hidden while online sales are switched off.
 */
@Component({
  selector: 'cart-button',
  imports: [CountBadgeComponent, IconComponent],
  template: `@if (sellsOnline()) {
    <button
      class="tap"
      [attr.aria-label]="'Carrito, ' + count() + (count() === 1 ? ' artículo' : ' artículos')"
      (click)="open()"
    >
      <app-icon name="cart" />
      <count-badge [count]="count()" />
    </button>
  }`,
})
export class CartButtonComponent {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly purchaseNews = inject(PurchaseNews);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  protected readonly sellsOnline = computed(() => this.globalVars.ventaEnLinea === '1');
  protected readonly count = computed(() => getCountItems(this.cart.order()));

  protected async open(): Promise<void> {
    if (!(await this.isEmpty())) {
      await this.stack.push('CarritoV4Page');
      return;
    }
    // Perhaps it's empty because the order was placed, and the customer doesn't know it yet.
    if (await this.purchaseNews.settle()) {
      void this.alerts.accept('', this.translate.instant('hay-un-pequeño-incoveniente-tu-carrito-esta-vacio'));
    }
  }

  /**
   * Another phone may have added something, so only the servers know. If they are slow or can't be reached, the cart page
   * goes on asking.
   */
  private async isEmpty(): Promise<boolean> {
    if (this.count()) return false;
    void this.loader.createAndPresent();
    const isAsked = this.cart.updateCountItems().then(() => true);
    const isAnswered = await Promise.race([isAsked, wait(PATIENCE).then(() => false)]);
    await this.loader.dismiss();
    return isAnswered && (await this.cart.known()) === null;
  }
}
