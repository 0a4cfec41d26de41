import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { map, type Observable, timeout } from 'rxjs';

const timeOf = ({ lastUpdateDate }: Order) => Date.parse(lastUpdateDate ?? '') || 0;

/** Sorts the orders by date. Orders with the same date keep their sequence. */
export const newestFirst = (orders: readonly Order[]) => [...orders].sort((one, other) => timeOf(other) - timeOf(one));

/** The orders that the customer has placed in a chain. */
@Injectable({ providedIn: 'root' })
export class OrderHistory {
  private readonly api = inject(ApiResourcesProvider);
  private readonly longestWait = inject(AppConfigProvider).env.time.outRequest;

  page(storeId: StoreId, pageNumber: number, pageSize: number): Observable<Order[]> {
    return this.api.findOrderHistory({ pageNumber, pageSize }, storeId).pipe(
      timeout(this.longestWait),
      map((answer) => answer?.Order ?? []),
    );
  }
}
