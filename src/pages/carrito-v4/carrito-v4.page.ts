import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { OrderItem } from '@services/api/records/cart';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { getCountItems } from '@services/foundation/values';
import { hideBtnWhatsapp } from '@services/shop/chat-button';
import { UnfinishedPurchases } from '@services/payments/unfinished-purchases';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { OrderDiscountsComponent } from '@ui-kit/components/order-discounts/order-discounts.component';
import { OrderLineComponent } from '@ui-kit/components/order-line/order-line.component';
import { OrderTotalsComponent } from '@ui-kit/components/order-totals/order-totals.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PointsEarnedComponent } from '@ui-kit/components/points-earned/points-earned.component';
import { ProductFeaturesComponent } from '@ui-kit/components/product-features/product-features.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { CartValuePipe, isAvailable } from '@ui-kit/pipes/cart-value.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { CartContent } from './cart-content';
import { HandOver } from './hand-over';
import { PromotionCodeComponent } from './promotion-code.component';

/** The shopping cart. */
@Component({
  selector: 'page-carrito-v4',
  imports: [
    IonContent,
    CartValuePipe,
    IconComponent,
    LoadStateComponent,
    OrderDiscountsComponent,
    OrderLineComponent,
    OrderTotalsComponent,
    PageHeaderComponent,
    PointsEarnedComponent,
    ProductFeaturesComponent,
    PromotionCodeComponent,
    PullRefreshComponent,
    TranslatePipe,
  ],
  providers: [CartContent, HandOver],
  templateUrl: './carrito-v4.page.html',
  styleUrl: './carrito-v4.page.css',
})
export class CarritoV4Page {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly unfinished = inject(UnfinishedPurchases);
  protected readonly content = inject(CartContent);
  protected readonly handOver = inject(HandOver);
  protected readonly points = inject(PointsProgrammes);

  protected readonly title = computed(
    () => `${this.translate.instant('tu-carrito')}\u00a0(${getCountItems(this.content.order())})`,
  );
  protected readonly reload = () => this.content.load();
  /** Whether a line was changed on the page for editing it. */
  private changed = false;

  ionViewWillEnter(): void {
    hideBtnWhatsapp();
    this.content.isInView.set(true);
    if (this.changed || this.content.outdated()) void this.content.load();
    this.changed = false;
    this.points.onEarlierPage.set(false); // From here, the way leads to the current payment page.
    void this.points.readCard();
    void this.unfinished.settle();
  }

  ionViewWillLeave(): void {
    this.content.isInView.set(false);
  }

  /** Electronics have no sizes to choose from, and a product that isn't available can't be exchanged. */
  protected canEdit(line: OrderItem): boolean {
    return isAvailable(line) && !line.catalogEntryView?.productoElectronico;
  }

  /** There are no longer as many pieces as the line has. */
  protected isSoldOut({ orderItemInventoryStatus: status }: OrderItem): boolean {
    return !!status && status !== 'Available';
  }

  protected async eliminar(line: OrderItem): Promise<void> {
    const question = ['confirmar-eliminar-producto', 'el-producto-se-va-borrar-del-carrito'];
    const [title, message] = question.map((key) => this.translate.instant(key));
    if ((await this.alerts.cancelOk(title, message)) === SIMPLE_ALERT_OK) await this.content.remove(line);
  }

  protected async editar(orderItem: OrderItem): Promise<void> {
    await this.stack.push('EditarProductoPage', {
      orderItem,
      popParams: async (changed) => void (this.changed = changed),
    });
  }
}
