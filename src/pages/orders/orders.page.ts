import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Order } from '@services/api/records/cart';
import { PageStack } from '@services/foundation/navigation';
import { chains } from '@services/foundation/chains';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { newestFirst, OrderHistory } from '@services/shop/order-history';
import { SessionEnd } from '@services/shop/session-end';
import { BlockNoticiasComponent } from '@ui-kit/components/block-noticias/block-noticias.component';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { PagedList } from '@ui-kit/paged-list';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { forkJoin, map, tap } from 'rxjs';

/** The number of orders that each chain adds to a page of the list. */
const PAGE_SIZE = 10;

/** Lists all orders of the customer, from both chains, newest first. */
@Component({
  selector: 'page-orders',
  imports: [
    IonContent,
    BlockNoticiasComponent,
    ListEndComponent,
    PageHeaderComponent,
    PullRefreshComponent,
    TranslatePipe,
  ],
  template: `<page-header [title]="'historial-de-pedidos' | translate" />
    <ion-content>
      <ion-refresher [reload]="reload" />
      <div class="page">
        @if (sorted().length) {
          <block-noticias [items]="sorted()" (itemEventClick)="open($event)" />
        }
        <list-end [list]="orders" empty="no-tienes-pedidos-todavia" hint="los-pedidos-de-app-kz-apareceran-aqui">
          <ul class="card entries" aria-hidden="true">
            @for (row of [1, 2, 3]; track row) {
              <li><i class="bone"></i><i class="bone"></i></li>
            }
          </ul>
        </list-end>
      </div>
    </ion-content>`,
})
export class OrdersPage {
  private readonly chain = inject(ChainProvider);
  private readonly history = inject(OrderHistory);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);

  protected readonly orders = new PagedList<Order>((page) =>
    forkJoin(chains.map(({ storeId }) => this.history.page(storeId, page, PAGE_SIZE))).pipe(
      map((found) => ({
        items: found.flat(),
        last: found.every(({ length }) => length < PAGE_SIZE),
      })),
      tap({ error: (failure) => void this.sessionEnd.handle(failure, { any401: true }) }),
    ),
  );
  /** The next page can hold orders that are newer than some in this one, if the other chain has fewer. */
  protected readonly sorted = computed(() => newestFirst(this.orders.items()));
  protected readonly reload = () => this.orders.restart({ keep: true });

  constructor() {
    keepToChain();
    void this.orders.restart();
  }

  /** Opens the order, and switches the whole app to its chain. */
  protected open(order: Order): void {
    void this.stack.push('OrdenPage', { order }, { opening: () => this.chain.follow(order.storeUniqueID) });
  }
}
