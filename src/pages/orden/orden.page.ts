import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Order, Shipment } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { PageStack } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { keepToChain } from '@services/shop/chain';
import { PointsProgrammes } from '@services/shop/points-programmes';
import { SessionEnd } from '@services/shop/session-end';
import { CashReferencesComponent } from '@ui-kit/components/cash-references/cash-references.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { OrderDiscountsComponent } from '@ui-kit/components/order-discounts/order-discounts.component';
import { OrderLineComponent } from '@ui-kit/components/order-line/order-line.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ProductItemTrackingComponent } from '@ui-kit/components/product-item-tracking/product-item-tracking.component';
import { CartValuePipe } from '@ui-kit/pipes/cart-value.pipe';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TextCasePipe } from '@ui-kit/pipes/text-case.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import type { Subscription } from 'rxjs';
import { parcelsOf } from './parcels';
import { StateOrderTrackingComponent } from './state-order-tracking.component';

export interface OrdenNavParams {
  /** The order from the history. Only its id is used, to load the complete order. */
  order: Pick<Order, 'orderId'>;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    OrdenPage: OrdenNavParams;
  }
}

/** The message for each code of the returns service. */
const RETURNS: Record<number, string> = {
  0: 'message-devoluciones-no-disponible',
  1: 'message-devoluciones',
  2: 'message-devoluciones-en-proceso',
};

/** Shows a placed order: its products, the delivery, the costs, and a button to return products. */
@Component({
  selector: 'page-orden',
  imports: [
    IonContent,
    CartValuePipe,
    CashReferencesComponent,
    DateFormatPipe,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    OrderDiscountsComponent,
    OrderLineComponent,
    PageHeaderComponent,
    ProductItemTrackingComponent,
    StateOrderTrackingComponent,
    TextCasePipe,
    TranslatePipe,
  ],
  templateUrl: './orden.page.html',
  styles: `
    .parcel > * + * {
      margin-top: var(--s4);
    }
    .guide {
      display: flex;
      flex-wrap: wrap;
      align-items: end;
      justify-content: space-between;
      gap: var(--s3);
    }
    .guide dl {
      flex: 1 1 6rem;
      display: block;
    }
    .guide .link {
      margin: -11px 0;
    }
    .parcel > * + product-item-tracking {
      padding-top: var(--s4);
      border-top: 1px solid var(--line);
    }
    .returns .btn {
      margin-top: var(--s4);
    }
    .bone {
      height: 90px;
    }
  `,
})
export class OrdenPage {
  readonly params = input.required<OrdenNavParams>();

  private readonly api = inject(ApiResourcesProvider);
  protected readonly openLink = inject(OpenLinkProvider);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  /** Members have points, so the page shows them how many were used. */
  protected readonly member = inject(PointsProgrammes).member;

  protected readonly isTracked = this.translate.isActive('activo-tracking-pedidos');
  protected readonly canReturn = this.translate.isActive('activo-devoluciones-pedidos');

  protected readonly cartItem = signal<Order | null>(null);
  private readonly loading = signal(true);
  /** The state of whatever hasn't been loaded yet: the whole order, or only its delivery or its return. */
  protected readonly missing = computed(() => (this.loading() ? 'loading' : 'failed'));
  protected readonly parcels = computed(() => parcelsOf(this.cartItem()!));
  /** What the customer can do about a return. Null if that isn't known, or not which products can be returned. */
  protected readonly returns = computed(() => {
    const refund = this.cartItem()?.refund;
    const code = Number(refund?.codeDevolution ?? 0);
    if (refund === undefined || (code === 1 && !refund?.returnItemsQty)) return null;
    return { code, message: RETURNS[code] };
  });

  private request?: Subscription;

  constructor() {
    keepToChain();
    inject(DestroyRef).onDestroy(() => this.request?.unsubscribe());
  }

  /** Loads the order every time, because the customer may have requested a return in the meantime. */
  ionViewWillEnter(): void {
    this.cartItem.set(null);
    this.load();
  }

  protected load(): void {
    this.request?.unsubscribe();
    this.loading.set(true);
    this.request = this.api.findByOrderId(this.params().order.orderId).subscribe({
      next: (order) => {
        if (!order?.orderItem?.length) return this.fail(order);
        this.cartItem.set(order);
        this.loading.set(false);
      },
      error: (failure) => this.fail(failure),
    });
  }

  private fail(failure: unknown): void {
    this.loading.set(false);
    void this.sessionEnd.handle(failure, { any401: true });
  }

  /** The address of the courier's page about a parcel. Null if there is none. */
  protected trackingPage({ courier, guide_number }: Shipment): string | null {
    const address = guide_number && this.translate.setting(`url-courier-track-${courier}`);
    return address ? address.replace('{guide_number}', () => encodeURIComponent(guide_number)) : null;
  }

  protected requestReturn(): void {
    void this.stack.push('DevolucionProductosPage', { cartItem: this.cartItem()! });
  }
  protected detallesDevolucion(): void {
    const { orderId } = this.cartItem()!;
    void this.stack.push('DevolucionProductosDetallesPage', { orderId });
  }
}
