import { computed, DestroyRef, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { askAgain, getErrorKeyCommerce, isRefusal } from '@services/api/errors';
import type { ChangedCart, Order, OrderItem } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { OrderGate } from '@services/foundation/order-gate';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { LogPerfomanceProvider } from '@services/foundation/performance';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { contentOf, isBeingPlaced } from '@services/payments/purchase-ending';
import { Purchases } from '@services/payments/purchases';
import { UnfinishedPurchases } from '@services/payments/unfinished-purchases';
import { Failures } from '@services/shop/failures';
import { ProductTrails } from '@services/shop/product-trails';
import { OpenCartProvider } from '@services/shop/open-cart';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { firstValueFrom, type Observable, timeout, TimeoutError } from 'rxjs';

const TRACE = 'carga_carrito';
/** How long, in milliseconds, the cart of somebody who has just signed in may fail before we say so, and how often we ask. */
const PATIENCE = 15_000;
const PAUSE = 2000;
/** How long we wait at most for a step that can be left out. */
const LONGEST_STEP = 12_000;

/**
 * The content of the cart page. Before the cart is shown, and after each change, it is prepared for payment and loaded
 * again.
 */
@Injectable()
export class CartContent {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly failures = inject(Failures);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly productTrails = inject(ProductTrails);
  private readonly lifetime = inject(DestroyRef);
  private readonly performance = inject(LogPerfomanceProvider);
  private readonly purchases = inject(Purchases);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly translate = inject(TranslateProvider);
  private readonly unfinished = inject(UnfinishedPurchases);

  /** The user and the store that the cart belongs to. A cart that was loaded for another user or store isn't shown. */
  private readonly owner = computed(() => `${this.globalVars.storeId} ${this.globalVars.person?.userId}`);
  private readonly shownFor = signal<string | null>(null);
  private requestedFor?: string;
  private readonly failed = signal(false);
  private readonly latest = new Latest();

  readonly order = this.cart.order;
  /** The products that the lines belong to, with all their sizes. */
  private readonly products = signal<CatalogEntryView[]>([]);
  /** How the user found the products, by product id. */
  private readonly trails = signal<Record<string, string>>({});
  readonly lines = computed(() => (this.order()?.orderItem ?? []).map((line) => this.complete(line)));
  /** What the customer had as a guest is still on its way. Without it, the order would not be the one they want to pay. */
  private readonly isExpecting = computed(() => this.cart.expected().includes(String(this.globalVars.storeId)));
  readonly view = computed(() => {
    const isLoaded = this.shownFor() === this.owner();
    if (!isLoaded && this.failed()) return 'failed';
    // What is known from before stands there at once, while the cart is loaded again.
    const isKnown = isLoaded || (this.order() && this.cart.isRead());
    if (!isKnown || this.isExpecting()) return 'loading';
    return this.lines().length ? 'shown' : 'empty';
  });
  readonly isInView = signal(false);
  private readonly isPrepared = signal(false);
  /** The cart is prepared for payment, and has the sums of now. */
  private readonly isReady = computed(() => this.isPrepared() && this.cart.isRead());
  private reading?: Promise<void>;

  constructor() {
    effect(() => {
      if (this.isExpecting()) return;
      untracked(() => {
        if (this.failed()) void this.load();
      });
    });
    effect(() => {
      if (this.isInView() && this.view() === 'shown' && this.cart.isRead()) this.api.cartIsSeen();
    });
  }

  /**
   * Whether the cart must be loaded again when the page is entered. This is the case if it belongs to another user or
   * store, if it has changed, if the page shows none, or if the user has been in the checkout.
   */
  outdated(): boolean {
    const wasInCheckout = !!this.order()?.paymentInstruction?.length;
    return this.requestedFor !== this.owner() || !this.cart.isRead() || this.view() !== 'shown' || wasInCheckout;
  }

  /**
   * Loads the cart and shows it. What was shown before stays meanwhile, unless the cart has changed since then. If the
   * cart can't be loaded, the page shows its error state. If it still shows a cart, or if the server gave a reason, an
   * alert appears too.
   */
  async load(until = Date.now() + PATIENCE): Promise<void> {
    if (!this.cart.isRead()) this.shownFor.set(null);
    try {
      await this.read();
    } catch (failure) {
      if (this.isExpecting() && Date.now() < until) {
        await wait(PAUSE);
        return this.load(until);
      }
      this.failed.set(true);
      if (await this.sessionEnd.handle(failure)) return;
      if (this.shownFor() === this.owner() || getErrorKeyCommerce(failure)) void this.failures.alert(failure);
    }
  }

  async remove({ orderItemId, catalogEntryView, breadCrumView }: OrderItem): Promise<void> {
    const removed = await this.change(this.api.deleteOrderItem(orderItemId));
    if (!removed || !catalogEntryView) return;
    this.analytics.trackRemoveFromCart({ af_content_id: catalogEntryView.uniqueID, af_content_type: breadCrumView });
  }

  /**
   * Changes the cart and shows the result. Returns false if the change failed. The user has then been told. The
   * preparation for payment follows while they look at the cart.
   */
  async change(request: Observable<ChangedCart>): Promise<boolean> {
    let changed = false;
    await this.servers.ask(
      async () => {
        await this.cart.change(request);
        changed = true;
        await this.cart.latest().catch((failure) => {
          if (getErrorKeyCommerce(failure)) throw failure;
          throw this.translate.instant('no-fue-posible-obtener-tu-carrito-favor-de-actualizar-contenido');
        });
      },
      { content: this.translate.instant('actualizando-carrito') },
    );
    if (this.lifetime.destroyed) return changed;
    // If the session has ended in the meantime and the page is still open, show the cart of the new guest. Nor may the
    // page wait for a cart that nobody could read.
    const isWaiting = this.view() === 'loading' || this.view() === 'failed';
    if (this.requestedFor !== this.owner() || isWaiting) void this.load();
    // If this fails, `prepared` tries again.
    else if (changed) void this.read().catch(() => undefined);
    // The change may have worked although the response was lost.
    else void this.cart.updateCountItems();
    return changed;
  }

  /**
   * Waits until the cart is ready to be paid. Returns false if that isn't possible, or if it isn't the one that the user
   * has seen, because another phone has changed it: they then read so.
   */
  async prepared(): Promise<boolean> {
    const seen = this.order();
    const isSeen = (order: Order | null) => !!seen && !!order && contentOf(order) === contentOf(seen);
    /** Guests whose session has ended can still sign in, and take along what they have seen. */
    const ofGuest = (failure: unknown) => {
      if (this.globalVars.logged || !isRefusal(failure)) throw failure;
      return seen;
    };
    const now = await this.servers.ask(
      async () => {
        // What another phone has changed must be prepared, too, or a request of this one that has arrived late.
        if (this.isReady() && !isSeen(await this.cart.read().catch(ofGuest))) this.isPrepared.set(false);
        while (!this.isReady() && !this.lifetime.destroyed) await (this.reading ?? this.read());
        return this.order();
      },
      { content: this.translate.instant('actualizando-carrito') },
    );
    if (!this.isReady() || !now) return false;
    if (isSeen(now)) return true;
    void this.alerts.accept('', 'Tu carrito cambió. Revísalo antes de pagar.');
    return false;
  }

  private read(): Promise<void> {
    const reading = this.prepare().finally(() => {
      if (this.reading === reading) this.reading = undefined;
    });
    return (this.reading = reading);
  }

  private async prepare(): Promise<void> {
    const counts = this.latest.ask();
    const since = Date.now();
    const owner = (this.requestedFor = this.owner());
    const { storeId } = this.globalVars;
    this.failed.set(false);
    this.isPrepared.set(false);
    this.performance.startTrace(TRACE);
    try {
      const latest = await this.cart.latest(storeId).catch((failure) => {
        if (failure instanceof TimeoutError) throw failure; // it has been asked for twice
      });
      // Another phone may have added something to a cart that is empty here.
      const known = latest ?? (await this.cart.read(storeId));
      if (known) await this.makeReady(known.orderId, storeId);
      const order = known && (await this.cart.read(storeId, true));
      // Perhaps it's empty because the order was placed, and the customer doesn't know it yet.
      if (!order) await this.unfinished.settle({ since });
      if (!counts() || this.lifetime.destroyed) return;
      this.shownFor.set(owner);
      this.isPrepared.set(true);
      if (order) void this.lookUp(order);
    } catch (failure) {
      if (counts() && !this.lifetime.destroyed) throw failure;
    } finally {
      if (counts()) this.performance.stopTrace(TRACE);
    }
  }

  /**
   * Removes what an earlier checkout has left on the order, such as payment lines, so that its prices are up to date.
   */
  private async makeReady(orderId: string, storeId: StoreId | undefined): Promise<void> {
    const tryTo = (step: Observable<unknown>) =>
      firstValueFrom(step.pipe(timeout(LONGEST_STEP))).catch(() => undefined);
    void tryTo(this.api.GetAvailabilityByOrderId(orderId, storeId));
    await this.gate.pass(async () => {
      if ((await this.cart.known(storeId))?.orderId !== orderId) return; // it was bought in the meantime
      const purchase = await this.purchases.find(orderId);
      if (purchase && isBeingPlaced(purchase)) return; // without its payment lines, that would fail
      await tryTo(this.api.deleteAllPaymentInstructions(storeId));
      if (!this.translate.isActive('activo-productos-electronicos')) return;
      await firstValueFrom(this.api.removeKzValeSegment(orderId, storeId).pipe(askAgain()));
      await tryTo(this.api.preCheckout(orderId, storeId));
    });
  }

  /** Loads product data that the lines don't contain. If that fails, the lines are shown without it. */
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
