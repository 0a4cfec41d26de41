import { computed, inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ChainLists } from '@services/shop/chain-lists';
import { newestFirst, OrderHistory } from '@services/shop/order-history';
import { firstValueFrom } from 'rxjs';

const MOST = 3;

/** The newest orders of both chains together. */
@Injectable()
export class LatestOrders extends ChainLists<Order> {
  private readonly history = inject(OrderHistory);
  readonly list = computed(() => newestFirst(this.entries().map(({ entry }) => entry)).slice(0, MOST));
  readonly state = computed(() => {
    if (this.list().length) return 'shown';
    if (this.loading()) return 'loading';
    return this.missing().length ? 'failed' : 'empty';
  });
  readonly missingState = computed(() => (this.loading() ? 'loading' : 'failed'));

  protected read(storeId: string): Promise<Order[]> {
    return firstValueFrom(this.history.page(storeId, 1, MOST));
  }
}
