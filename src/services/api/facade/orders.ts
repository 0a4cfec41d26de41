import { catchError, forkJoin, map, type Observable, of, switchMap, throwError } from 'rxjs';
import type { Order, OrderHistoryAnswer } from '../records/cart';
import type { StoreId } from '../records/store';
import type { ApiFrame } from './frame';
import { withProducts } from './order-products';
import { withSentProducts } from './sent-products';

export function ordersOperations(api: ApiFrame) {
  const { commerce } = api;

  /** Null stands for "there is none", and undefined for "can't be loaded now". */
  const partOf = <T>(request: Observable<T | null | undefined>) =>
    request.pipe(
      map((part) => part ?? null),
      catchError((failure) => of(failure?.status === 404 ? null : undefined)),
    );
  const tracking = (order: Order) =>
    order.x_field3 ? partOf(commerce.tracking(order.orderId).pipe(map((answer) => answer?.response))) : of(null);
  const refund = (orderId: string) =>
    partOf(commerce.findByOrderIdStatusRefund(orderId).pipe(map((answer) => answer?.data)));

  return {
    /** Returns one page of the orders placed in a store. */
    findOrderHistory(
      { pageNumber = 1, pageSize = 3 }: { pageNumber?: number; pageSize?: number } = {},
      storeId?: StoreId | null,
    ): Observable<OrderHistoryAnswer> {
      return api.answer(commerce.findOrderHistory(pageNumber, pageSize, storeId));
    },

    /**
     * Returns a placed order with its tracking, its return and the product data of each line. Each of these may be
     * missing. If the order itself can't be loaded, the error is emitted as a normal value, so check for `orderItem`.
     */
    findByOrderId(orderId: string, respectReturnsSwitch = false): Observable<Order> {
      return api.checked(() =>
        commerce.findByOrderId(orderId).pipe(
          map((order) => ({ order, failure: null })),
          catchError((failure) => of({ order: null, failure })),
          switchMap(({ order, failure }) => {
            if (failure) return of(failure as Order);
            if (!order?.orderItem?.length) return throwError(() => ({ status: 404 }));
            const size = api.translate.setting('identifier-attr-talla') ?? 'Talla';
            const returns = !respectReturnsSwitch || api.translate.isActive('activo-devoluciones-pedidos');
            return forkJoin({
              tracking: tracking(order),
              refund: returns ? refund(orderId) : of(null),
              products: withProducts(api, of(order)),
            }).pipe(map(({ products, ...rest }) => withSentProducts({ ...products, ...rest }, size)));
          }),
        ),
      );
    },
  };
}
