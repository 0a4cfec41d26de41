import { Component, computed, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { OrderItem, OrderItemChange, SizeAttempts } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { catalogueReader, idsOnline } from '@services/shop/catalogue';
import { ChainProvider } from '@services/shop/chain';
import { OpenCartProvider } from '@services/shop/open-cart';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { OrderLineComponent } from '@ui-kit/components/order-line/order-line.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { CartValuePipe } from '@ui-kit/pipes/cart-value.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TextCasePipe } from '@ui-kit/pipes/text-case.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom, retry } from 'rxjs';

export interface EditarProductoNavParams {
  /** The line of the cart to change. */
  orderItem: OrderItem;
  /** Makes the cart read its lines again the next time it is shown. */
  popParams: (changed: boolean) => Promise<void>;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    EditarProductoPage: EditarProductoNavParams;
  }
}

interface Size {
  text: string;
  value: string;
  /** The id of the SKU with this size. */
  id: string;
  partNumber?: string;
}

/** Replaces the size of a product in the cart, or removes the line. */
@Component({
  selector: 'page-editar-producto',
  imports: [
    IonContent,
    ButtonSelectorDirective,
    CartValuePipe,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    OrderLineComponent,
    PageHeaderComponent,
    TextCasePipe,
    TranslatePipe,
  ],
  templateUrl: './editar-producto.page.html',
  styles: `
    .act.danger {
      justify-self: start;
      padding: 0;
      color: var(--bad);
    }
  `,
})
export class EditarProductoPage implements OnInit, OnDestroy {
  readonly params = input.required<EditarProductoNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly chain = inject(ChainProvider);
  private readonly catalogue = catalogueReader();
  private readonly page = thisPage();
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  /** The store of the cart. */
  private readonly storeId = inject(GlobalVarsProvider).storeId;
  private readonly attempts: SizeAttempts = { tried: [] };
  /** The change of size that has failed, although the server may have done a part of it. */
  private unfinished?: OrderItemChange;

  protected readonly line = computed(() => this.params().orderItem);
  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  /** The sizes in stock. */
  protected readonly sizes = signal<Size[]>([]);
  protected readonly chosen = signal<Size | null>(null);
  protected readonly choices = computed(() => ({
    title: 'Talla',
    items: this.sizes(),
    selectedValue: this.chosen()?.value,
  }));

  ngOnInit(): void {
    void this.load();
  }
  /** If both sizes are in the cart, the old one still has to go. */
  ngOnDestroy(): void {
    if (!this.unfinished) return;
    const finish = this.api.updateOrderItem([{ ...this.unfinished, ifAdded: true }], null, this.storeId);
    void this.cart.change(finish.pipe(retry({ count: 9, delay: 3000 })), this.storeId).catch(() => undefined);
  }
  ionViewWillEnter(): void {
    this.chain.returnTo(this.storeId);
  }
  ionViewDidEnter(): void {
    MPerformanceProvider.measure(PerformanceMeasures.EDITAR_PRODUCTO.INTERFAZ);
  }

  /** Loads the sizes in stock and selects the one in the cart. */
  protected async load(): Promise<void> {
    this.state.set('loading');
    try {
      const product = await this.product();
      const sizes = (product ? this.catalogue.getEntryAttr(product) : []).flatMap(({ value, id, partNumber }) =>
        id ? [{ text: value, value, id, partNumber }] : [],
      );
      const ids = sizes.map(({ id }) => id);
      const stock = ids.length
        ? await firstValueFrom(this.api.getInventoryAvailabilityByProductId(ids, this.storeId))
        : null;
      const online = idsOnline(stock);
      this.sizes.set(sizes.filter(({ id }) => online.includes(id)));
      this.chosen.set(this.sizes().find(({ id }) => id === this.line().productId) ?? null);
      this.state.set('shown');
    } catch {
      this.state.set('failed');
    }
  }

  /** The line already has the product, unless the search server was down when the cart was loaded. */
  private async product(): Promise<CatalogEntryView | undefined> {
    const { catalogEntryView, catalogEntryViewProductBean } = this.line();
    const id = catalogEntryView?.parentCatalogEntryID;
    if (catalogEntryViewProductBean || !id) return catalogEntryViewProductBean;
    const answer = await firstValueFrom(this.api.findProductsByIds([id], this.storeId));
    return answer.catalogEntryView?.[0];
  }

  protected choose(size: Size | null): void {
    if (size) this.chosen.set(this.sizes().find(({ id }) => id === size.id)!);
  }

  protected async guardarCambios(): Promise<void> {
    const [line, size] = [this.line(), this.chosen()];
    if (!this.sizes().length) return void this.page.back();
    if (!size) return void this.alerts.accept('', this.translate.instant('selecciona-una-talla'));

    MPerformanceProvider.start(PerformanceMeasures.EDITAR_PRODUCTO.EDITAR);
    if (!(await this.servers.ask(() => this.exchange(line, size)))) return;
    const af_content_type = line.breadCrumView;
    this.analytics.trackRemoveFromCart({ af_content_id: line.catalogEntryView?.uniqueID, af_content_type });
    this.analytics.trackAddToCart({
      af_content_id: [size.id],
      af_content_type,
      af_price: [line.orderItemPrice],
      af_quantity: [1],
    });
    await this.leave(PerformanceMeasures.EDITAR_PRODUCTO.EDITAR);
  }

  protected async eliminar(): Promise<void> {
    const question = ['confirmar-eliminar-producto', 'el-producto-se-va-borrar-del-carrito'];
    const [title, message] = question.map((key) => this.translate.instant(key));
    if ((await this.alerts.cancelOk(title, message)) !== SIMPLE_ALERT_OK) return;

    MPerformanceProvider.start(PerformanceMeasures.EDITAR_PRODUCTO.ELIMINAR);
    const { orderItemId, catalogEntryView, breadCrumView } = this.line();
    const removed = await this.servers.ask(async () => {
      await this.params().popParams(true);
      await this.cart.change(this.api.deleteOrderItem(orderItemId, null, this.storeId), this.storeId);
      return true;
    });
    if (!removed) return;
    this.analytics.trackRemoveFromCart({ af_content_id: catalogEntryView?.uniqueID, af_content_type: breadCrumView });
    await this.leave(PerformanceMeasures.EDITAR_PRODUCTO.ELIMINAR);
  }

  /** Replaces the size in the cart. After a failure the customer can save again, even if half of it was done. */
  private async exchange({ orderItemId, quantity }: OrderItem, { id, partNumber }: Size): Promise<true> {
    await this.params().popParams(true);
    const change = { productId: id, orderItemId, quantity, partNumber, attempts: this.attempts };
    this.unfinished = change;
    await this.cart.change(this.api.updateOrderItem([change], null, this.storeId), this.storeId);
    this.unfinished = undefined;
    return true;
  }

  private async leave(measure: string): Promise<void> {
    MPerformanceProvider.measure(measure);
    await this.page.back();
  }
}
