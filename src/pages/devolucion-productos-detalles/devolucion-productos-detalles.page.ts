import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Sharing } from '@platform/sharing';
import type { Order } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { TranslateProvider } from '@services/foundation/translate';
import { keepToChain } from '@services/shop/chain';
import { FeatureLink, FeatureLinksProvider } from '@services/shop/feature-links';
import { piecesOf } from '@services/shop/order-sums';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ProductItemTrackingComponent } from '@ui-kit/components/product-item-tracking/product-item-tracking.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';

export interface ReturnDetailsNavParams {
  orderId: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DevolucionProductosDetallesPage: ReturnDetailsNavParams;
  }
}

/** Shows a requested return: its products, and the label to send them with. */
@Component({
  selector: 'page-devolucion-productos-detalles',
  imports: [
    IonContent,
    IconComponent,
    LoadStateComponent,
    PageHeaderComponent,
    ProductItemTrackingComponent,
    TranslatePipe,
  ],
  templateUrl: './devolucion-productos-detalles.page.html',
  styleUrl: './devolucion-productos-detalles.page.css',
})
export class DevolucionProductosDetallesPage implements OnInit {
  readonly params = input.required<ReturnDetailsNavParams>();

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly links = inject(FeatureLinksProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly sharing = inject(Sharing);
  private readonly translate = inject(TranslateProvider);

  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  protected readonly cartItem = signal<Order | null>(null);
  protected readonly refund = computed(() => this.cartItem()?.refund);
  private readonly returnedItems = computed(() => this.refund()?.returnedItems ?? {});
  protected readonly returned = computed(() =>
    Object.entries(this.returnedItems()).flatMap(([id, request]) => {
      const line = this.cartItem()?.orderItem?.find(({ orderItemId }) => orderItemId === id);
      return line ? [{ line: piecesOf(line, 1), request }] : [];
    }),
  );
  /** Each request returns one piece of a line. */
  protected readonly kept = computed(() =>
    (this.cartItem()?.orderItem ?? []).flatMap((line) => {
      if (!(line.orderItemId in this.returnedItems())) return line;
      return +line.quantity > 1 ? piecesOf(line, +line.quantity - 1, 1) : [];
    }),
  );
  private readonly policy = toSignal(this.links.read(), { initialValue: null });

  constructor() {
    keepToChain();
  }
  ngOnInit(): void {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    try {
      // `findByOrderId` can return the error as if it were the order.
      const order = await firstValueFrom(this.api.findByOrderId(this.params().orderId, true));
      if (!order?.orderItem || !order.refund) throw order;
      this.cartItem.set(order);
      this.state.set('shown');
    } catch (failure) {
      this.state.set('failed');
      await this.sessionEnd.handle(failure);
    }
  }

  /** Sends the e-mail with the instructions again. */
  protected async requestReturn(): Promise<void> {
    const resend = this.api.resendInstructionsRefund(this.params().orderId);
    const sent = await this.servers.ask(async () => {
      const answer = await firstValueFrom(resend).catch(() => null);
      return answer?.response?.sent === true;
    });
    if (sent === undefined) return;
    const text = `${sent ? '' : 'error-'}instrucciones-enviadas-correctamente`;
    void this.alerts.accept('', this.translate.instant(text));
  }

  protected async descargarGuia(): Promise<void> {
    const label = await fetch(`data:application/pdf;base64,${this.refund()?.pdf}`);
    const file = new File([await label.blob()], `${this.params().orderId}.pdf`, { type: 'application/pdf' });
    // Sharing fails when the user closes the sheet.
    await this.sharing.share({ files: [file] }).catch(() => undefined);
  }

  protected openPoliticas(): void {
    void this.links.open(FeatureLink.RETURNS, this.policy());
  }
}
