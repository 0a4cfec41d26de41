import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { getErrorKeyCommerce } from '@services/api/errors';
import type { Order, OrderItem } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { LogPerfomanceProvider } from '@services/foundation/performance';
import { TranslateProvider } from '@services/foundation/translate';
import { Failures } from '@services/shop/failures';
import { ProductTrails } from '@services/shop/product-trails';
import { OpenCartProvider } from '@services/shop/open-cart';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { firstValueFrom, type Observable } from 'rxjs';

const TRACE = 'carga_carrito';

/** The open cart on its page: made ready for paying and read anew before it shows, and after each change. */
@Injectable()
export class CartContent {
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly productTrails = inject(ProductTrails);
  private readonly lifetime = inject(DestroyRef);
  private readonly performance = inject(LogPerfomanceProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  /** Whose cart in which store: one that was read for another doesn't show. */
  private readonly owner = computed(() => `${this.globalVars.storeId} ${this.globalVars.person?.userId}`);
  private readonly shownFor = signal<string | null>(null);
  private askedFor?: string;
  private readonly failed = signal(false);
  /** Of readings that overlap the latest counts. */
  private latest?: symbol;

  readonly order = this.cart.order;
  /** The products that the lines belong to, with all their sizes. */
  private readonly products = signal<CatalogEntryView[]>([]);
  /** The ways on which products were found, by their ids. */
  private readonly trails = signal<Record<string, string>>({});
  readonly lines = computed(() => (this.order()?.orderItem ?? []).map((line) => this.complete(line)));
  readonly view = computed(() => {
    if (this.shownFor() !== this.owner()) return this.failed() ? 'failed' : 'loading';
    return this.lines().length ? 'shown' : 'empty';
  });

  /** When the page is entered, what is another's, has failed or has been at the till is asked for anew. */
  outdated(): boolean {
    const wasAtTill = !!this.order()?.paymentInstruction?.length;
    return this.askedFor !== this.owner() || this.view() === 'failed' || wasAtTill;
  }

  /** Shows the cart as the servers have it. Where the page has nothing to show instead, it says itself that it failed. */
  async load(): Promise<void> {
    try {
      await this.read();
    } catch (failure) {
      this.failed.set(true);
      if (await this.sessionEnd.handle(failure, { stack: this.stack })) return;
      if (this.view() !== 'failed' || getErrorKeyCommerce(failure)) void this.failures.alert(failure);
    }
  }

  async remove({ orderItemId, catalogEntryView, breadCrumView }: OrderItem): Promise<void> {
    const removed = await this.change(() => this.cart.change(this.api.deleteOrderItem(orderItemId)));
    if (!removed || !catalogEntryView) return;
    this.analytics.trackRemoveFromCart({ af_content_id: catalogEntryView.uniqueID, af_content_type: breadCrumView });
  }

  /** Changes the cart behind the loader and shows what has become of it. False: it wasn't done, which was said. */
  async change(request: () => Promise<unknown>): Promise<boolean> {
    let done = false;
    await this.servers.ask(async () => {
      await request().catch((failure) => {
        // Perhaps only the answer was lost: the cart itself tells.
        void this.cart.updateCountItems();
        throw failure;
      });
      done = true;
      await this.read().catch((failure) => {
        if (getErrorKeyCommerce(failure)) throw failure;
        throw this.translate.instant('no-fue-posible-obtener-tu-carrito-favor-de-actualizar-contenido');
      });
    });
    // If the session ended meanwhile and the page still stands, it shows the new guest's cart.
    if (this.askedFor !== this.owner() && !this.lifetime.destroyed) void this.load();
    return done;
  }

  private async read(): Promise<void> {
    const reading = (this.latest = Symbol());
    const isLatest = () => this.latest === reading && !this.lifetime.destroyed;
    const owner = (this.askedFor = this.owner());
    this.failed.set(false);
    this.performance.startTrace(TRACE);
    try {
      const known = await this.cart.known();
      if (known) await this.makeReady(known.orderId);
      const order = known === null ? null : await this.cart.read(undefined, true);
      if (!isLatest()) return;
      this.shownFor.set(owner);
      if (order) void this.lookUp(order);
      this.performance.stopTrace(TRACE);
    } catch (failure) {
      if (isLatest()) throw failure;
    }
  }

  /** Takes off the order what an earlier way to the till has left on it, so that its prices are those of now. */
  private async makeReady(orderId: string): Promise<void> {
    const tryTo = (step: Observable<unknown>) => firstValueFrom(step).catch(() => undefined);
    await tryTo(this.api.GetAvailabilityByOrderId(orderId));
    await tryTo(this.api.deleteAllPaymentInstructions());
    if (!this.translate.isActive('activo-productos-electronicos')) return;
    await firstValueFrom(this.api.removeKzValeSegment(orderId));
    await tryTo(this.api.preCheckout(orderId));
  }

  /** Asks for what the lines themselves don't tell. They show without it too. */
  private async lookUp({ orderItem = [], grandTotal }: Order): Promise<void> {
    const ids = orderItem.flatMap(({ catalogEntryView }) => catalogEntryView?.parentCatalogEntryID ?? []);
    const [answer, trails] = await Promise.all([
      ids.length ? firstValueFrom(this.api.findProductsByIds(ids, this.globalVars.storeId)).catch(() => null) : null,
      this.productTrails.breadCrumbsByProduct().catch(() => ({})),
    ]);
    if (answer?.catalogEntryView) this.products.set(answer.catalogEntryView);
    this.trails.set(trails);
    const lines = orderItem.map((line) => this.complete(line));
    this.analytics.trackInitiatedCheckout({
      af_price: grandTotal,
      af_content_id: lines.map(({ catalogEntryView }) => catalogEntryView?.uniqueID ?? null),
      af_content_type: lines.map(({ breadCrumView }) => breadCrumView),
      af_quantity: lines.map(({ quantity }) => quantity),
    });
  }

  private complete(line: OrderItem): OrderItem {
    const id = line.catalogEntryView?.parentCatalogEntryID;
    const catalogEntryViewProductBean = this.products().find(({ uniqueID }) => uniqueID === id);
    const trail = id && this.trails()[id];
    return { ...line, catalogEntryViewProductBean, breadCrumView: trail || null };
  }
}
