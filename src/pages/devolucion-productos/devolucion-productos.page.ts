import { Component, computed, inject, input, type OnInit, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import type { Order, OrderItem } from '@services/api/records/cart';
import { ApiCommerceProvider } from '@services/api/commerce';
import { failIfEmpty } from '@services/api/errors';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { ChainProvider } from '@services/shop/chain';
import { FeatureLink, FeatureLinksProvider } from '@services/shop/feature-links';
import { catalogueReader, idsOnline } from '@services/shop/catalogue';
import { Servers } from '@services/shop/servers';
import { FieldErrorComponent } from '@ui-kit/components/field-error/field-error.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ProductItemTrackingComponent } from '@ui-kit/components/product-item-tracking/product-item-tracking.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { CartValuePipe } from '@ui-kit/pipes/cart-value.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TextCasePipe } from '@ui-kit/pipes/text-case.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import { type Choice, choicesOf, LineToReturn } from './return-line';

export interface ReturnRequestNavParams {
  /** The order, with its products and which of them can be returned. */
  cartItem: Order;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DevolucionProductosPage: ReturnRequestNavParams;
  }
}

/** Asks which products of an order the customer wants to return, why, and whether to exchange them. */
@Component({
  selector: 'page-devolucion-productos',
  imports: [
    IonContent,
    ButtonSelectorDirective,
    CartValuePipe,
    FieldErrorComponent,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    ProductItemTrackingComponent,
    TextCasePipe,
    TranslatePipe,
  ],
  templateUrl: './devolucion-productos.page.html',
  styleUrl: './devolucion-productos.page.css',
})
export class DevolucionProductosPage implements OnInit {
  readonly params = input.required<ReturnRequestNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly chain = inject(ChainProvider);
  private readonly catalogue = catalogueReader();
  private readonly links = inject(FeatureLinksProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly content = viewChild.required(IonContent);

  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  protected readonly lines = signal<LineToReturn[]>([]);
  protected readonly kept = computed(() => this.linesWith('notReturnable'));
  protected readonly revisarCampos = computed(() => this.lines().some((line) => line.wrong()));
  private readonly policy = toSignal(this.links.read(), { initialValue: null });

  ngOnInit(): void {
    void this.load();
  }
  ionViewWillEnter(): void {
    this.chain.returnTo(this.params().cartItem.storeUniqueID);
  }

  /** Loads the reasons and the types of return, which are settings of the store. */
  protected async load(): Promise<void> {
    this.state.set('loading');
    try {
      const settings = await firstValueFrom(this.api.onlineStore());
      const options = (title: string, setting?: string) => ({
        title: this.translate.instant(title),
        items: choicesOf(setting),
      });
      const reasons = options('motivo-devolucion', settings?.wc_return_reason_product);
      const types = options('hacer-con-la-devolucion', settings?.wc_preferencia_devolucion);
      const exchange = this.translate.setting('id-devolucion-por-talla') ?? null;
      this.lines.set(this.linesWith('returnable').map((line) => new LineToReturn(line, exchange, reasons, types)));
      this.state.set('shown');
    } catch {
      this.state.set('failed');
    }
  }

  private linesWith(count: 'returnable' | 'notReturnable'): OrderItem[] {
    const { orderItem = [], refund } = this.params().cartItem;
    return orderItem.filter(({ orderItemId }) => Number(refund?.returnItemsQty?.[orderItemId]?.[count]) === 1);
  }

  protected async onClickProducto(line: LineToReturn, card: HTMLElement): Promise<void> {
    line.toggle();
    await wait(250); // until its fields have opened
    card.scrollIntoView({ behavior: 'smooth', block: 'start' });
  }

  protected chooseReason(line: LineToReturn, reason: Choice | null): void {
    line.reason.set(reason);
    this.check();
  }
  protected async chooseType(line: LineToReturn, type: Choice | null, fields: HTMLElement): Promise<void> {
    line.type.set(type);
    if (!line.isExchange()) line.size.set(null);
    this.check();
    if (!line.isExchange()) return;
    await this.readSizes(line);
    if (line.sizes()?.length) fields.scrollIntoView({ behavior: 'smooth', block: 'center' });
  }
  protected chooseSize(line: LineToReturn, size: string | undefined): void {
    line.size.set(size ?? null);
    this.check();
  }
  protected sizeOptions(line: LineToReturn) {
    const title = this.translate.instant('selecciona-una-nueva-talla');
    const items = (line.sizes() ?? []).map((size) => ({ text: size, value: size }));
    return { title, items, selectedValue: line.size() ?? undefined };
  }

  /**
   * Loads the sizes that the product can be exchanged for. If there are none, the customer has to choose another type
   * of return.
   */
  private async readSizes(line: LineToReturn): Promise<void> {
    const sizes = await this.servers.ask(() => this.otherSizes(line.line).catch(() => null), {
      content: this.translate.instant('procesando-disponibilidad'),
    });
    if (sizes === undefined) return;
    line.sizes.set(sizes);
    if (sizes) return;
    line.clearType();
    const [title, text] = ['ha-ocurrido-algo-inesperado', 'no-fue-posible-recuperar-las-tallas'];
    void this.alerts.accept(this.translate.instant(title), this.translate.instant(text));
  }

  /** Returns the other sizes in stock, or null when the product comes in no other size. */
  private async otherSizes({ catalogEntryView }: OrderItem): Promise<string[] | null> {
    const { catalogEntryView: found } = await firstValueFrom(
      this.api.findProductById(catalogEntryView?.parentCatalogEntryID ?? ''),
    );
    const sizes = (found?.[0] ? this.catalogue.getEntryAttr(found[0]) : []).filter(
      ({ id }) => id && id !== catalogEntryView?.uniqueID,
    );
    if (!sizes.length) return null;

    const ids = sizes.map(({ id }) => id!);
    const online = idsOnline(await firstValueFrom(this.api.getInventoryAvailabilityByProductId(ids)));
    const stock = await Promise.all(
      sizes
        .filter(({ id }) => online.includes(id!))
        .map(async ({ id, partNumber, value }) => {
          const { response } = await firstValueFrom(this.api.GetAvailability(partNumber!, id!));
          return response?.[0]?.buyable === true ? [value] : [];
        }),
    );
    return stock.flat();
  }

  /** Marks the fields that are missing in the chosen lines. */
  private check(): void {
    for (const line of this.lines()) if (line.selected()) line.checked.set(true);
  }

  protected async requestReturn(): Promise<void> {
    const chosen = this.lines().filter((line) => line.selected());
    if (!chosen.length) {
      return void this.alerts.accept('', this.translate.instant('selecciona-al-menos-un-producto'));
    }
    this.check();
    if (this.revisarCampos()) return void this.content().scrollToBottom(300);

    const { data } = await this.navigation.openModal('MensajeConfirmacionDevolucionPage', undefined, { sheet: 'auto' });
    if (data?.action !== 'confirm') return;
    const { orderId } = this.params().cartItem;
    const lines = chosen.map((line) => line.toRequest());
    const sent = await this.servers.ask(async () => {
      const saved = this.api.saveByOrderIdStatusRefund(orderId, lines).pipe(failIfEmpty());
      await firstValueFrom(saved).catch(async (failure) => {
        // Perhaps the return was saved and only the response got lost, so ask the servers for it.
        const known = await firstValueFrom(this.commerce.findByOrderIdStatusRefund(orderId)).catch(() => null);
        const returned = known?.data?.returnedItems ?? {};
        if (!lines.every(({ orderItemId }) => orderItemId in returned)) throw failure;
      });
      return true;
    });
    if (sent) await this.stack.push('DevolucionProductosDetallesPage', { orderId }, { replace: true });
  }

  protected openPoliticas(): void {
    void this.links.open(FeatureLink.RETURNS, this.policy());
  }
}
