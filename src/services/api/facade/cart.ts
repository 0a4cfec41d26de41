import {
  catchError,
  concatMap,
  defer,
  finalize,
  firstValueFrom,
  forkJoin,
  from,
  map,
  type Observable,
  of,
  retry,
  switchMap,
  throwError,
} from 'rxjs';
import type {
  AddToCartAnswer,
  EmptyCart,
  NewOrderItem,
  Order,
  OrderItem,
  OrderItemChange,
  StockRecord,
} from '../records/cart';
import type { StoreId } from '../records/store';
import { catalogueOperations } from './catalogue';
import type { ApiFrame } from './frame';

/** Ids of the calculations that the server repeats after the cart has changed: all of them. */
export const CALCULATION_USAGE_IDS = ['-1', '-2', '-3', '-4', '-5', '-6', '-7'];

/**
 * Adds the product data to each line of an order. A line stays without it if its product is no longer in the catalogue,
 * or if the product or its price can't be loaded now.
 */
export function withProducts(api: ApiFrame, order: Order, storeId?: StoreId | null): Observable<Order> {
  const lines = order.orderItem ?? [];
  const ids = lines.map((line) => line.productId);
  return catalogueOperations(api)
    .findProductsByIds(ids, storeId)
    .pipe(
      catchError(() => of(null)),
      map((answer) => {
        // Without `productoElectronico`, a product may have the wrong price, and the sums of the order would be wrong.
        const products = answer?.catalogEntryView?.filter((product) => product.productoElectronico !== undefined);
        const productOf = (line: OrderItem) => products?.find((product) => product.uniqueID === line.productId);
        return { ...order, orderItem: lines.map((line) => ({ ...line, catalogEntryView: productOf(line) })) };
      }),
    );
}

const piecesOf = (productId: string, lines: NewOrderItem[]) =>
  lines
    .filter((line) => line.productId === productId)
    .reduce((sum, { quantity }) => sum + Math.trunc(Number(quantity)), 0);

export function cartOperations(api: ApiFrame) {
  const { commerce } = api;

  /**
   * Returns the open order. An empty cart fails with status 404, or returns `EmptyCart` if `failWhenEmpty` is false.
   */
  function getCart(failWhenEmpty?: true, storeId?: StoreId | null, calculateFirst?: boolean): Observable<Order>;
  function getCart(
    failWhenEmpty: boolean,
    storeId?: StoreId | null,
    calculateFirst?: boolean,
  ): Observable<Order | EmptyCart>;
  function getCart(
    failWhenEmpty = true,
    storeId: StoreId | null = null,
    calculateFirst = false,
  ): Observable<Order | EmptyCart> {
    return api.checked(() =>
      (calculateFirst ? commerce.calculateOrder(CALCULATION_USAGE_IDS, storeId) : of(null)).pipe(
        switchMap(() => commerce.getCart(storeId)),
        // The server responds with 404 when the customer has never added anything to the cart.
        catchError((failure) => (failure?.status === 404 && !failWhenEmpty ? of(null) : throwError(() => failure))),
        switchMap((order): Observable<Order | EmptyCart> => {
          if (order?.orderItem?.length) return withProducts(api, order, storeId);
          return failWhenEmpty ? throwError(() => ({ status: 404 })) : of({ status: 204 });
        }),
      ),
    );
  }

  const recalculated = (storeId?: StoreId) =>
    commerce.calculateOrder(CALCULATION_USAGE_IDS, storeId).pipe(switchMap(() => getCart(false, storeId)));
  /** Adds the order id to a request if the page knows it. */
  const withOrderId = (orderId?: string | null) => (orderId ? { orderId: String(orderId) } : {});

  /** Returns the stock of one SKU. */
  function GetAvailability(partNumber: string, productId: string, storeId?: StoreId): Observable<StockRecord> {
    const parameters = { sku: partNumber };
    return api
      .answer(commerce._get<StockRecord | null>({ url: 'inventory/GetAvailability', storeId }, { parameters }))
      .pipe(
        map((stock) => {
          if (!stock) throw null;
          return { ...stock, productId };
        }),
      );
  }

  /** Returns the lines of the cart without product data. */
  const linesInCart = (storeId?: StoreId): Observable<OrderItem[]> =>
    commerce.getCart(storeId).pipe(
      map((order) => order?.orderItem ?? []),
      catchError((failure) => (failure?.status === 404 ? of([]) : throwError(() => failure))),
    );

  const stockIsChecked = () => api.translate.isActive('activo-validar-inventario-car-agregar-carrito');
  /** Fails with a message for the customer when the new lines, together with those in the cart, exceed the stock. */
  function checkStock(lines: NewOrderItem[], inCart: OrderItem[], storeId?: StoreId): Observable<unknown> {
    api.loader.setContent(api.translate.instant('validando-inventario'));
    return forkJoin(lines.map((line) => GetAvailability(line.partNumber ?? '', line.productId, storeId))).pipe(
      map((stocks) => {
        for (const [index, { productId, partNumber }] of lines.entries()) {
          const available = Math.trunc(Number(stocks[index].response?.[0]?.currentlyAvailable)) || 0;
          const wanted = piecesOf(productId, [...inCart, ...lines]);
          if (wanted > available) throw getMessageNotAvailable(available, wanted, partNumber || '-');
        }
      }),
    );
  }

  function getMessageNotAvailable(currentlyAvailable: number, quantity: number, partNumber: string): string {
    return api.translate.fill(api.translate.instant('API_BAD_INV_2'), { currentlyAvailable, quantity, partNumber });
  }

  const put = (orderItem: NewOrderItem[], orderId?: string | null, storeId?: StoreId) => {
    api.loader.setContent(api.translate.instant('agregando-al-carrito'));
    return commerce.addOrderItem({ orderItem, ...withOrderId(orderId) }, storeId);
  };
  const cartAfter = (responseAddCart: AddToCartAnswer, storeId?: StoreId): Observable<Order> =>
    recalculated(storeId).pipe(map((order) => ({ ...(order as Order), responseAddCart })));
  const add = (lines: NewOrderItem[], orderId?: string | null, storeId?: StoreId) =>
    put(lines, orderId, storeId).pipe(switchMap((answer) => cartAfter(answer, storeId)));

  /**
   * Removes a line. After a failed request the line may still be gone, if only the response was lost. So this checks
   * the cart, and fails only if the line is still there.
   */
  const takeOut = (orderItemId: string, orderId?: string | null): Observable<unknown> =>
    commerce.deleteOrderItem({ orderItemId, ...withOrderId(orderId) }).pipe(
      catchError((failure) =>
        linesInCart().pipe(
          map((lines) => {
            if (lines.some((line) => line.orderItemId === orderItemId)) throw failure;
          }),
        ),
      ),
    );

  /** Replaces a line. If adding the new line fails and the cart doesn't contain it, the old line is added back. */
  async function exchange(old: OrderItem, line: NewOrderItem, others: OrderItem[], orderId?: string | null) {
    await firstValueFrom(takeOut(old.orderItemId, orderId));
    const added = await firstValueFrom(put([line], orderId)).catch(async (refusal) => {
      const lines = await firstValueFrom(linesInCart().pipe(retry({ count: 3, delay: 500 })));
      if (piecesOf(line.productId, lines) > piecesOf(line.productId, others)) return {};
      const { productId, partNumber, quantity } = old;
      await firstValueFrom(add([{ productId, partNumber, quantity }], orderId)).catch(() => undefined);
      throw refusal;
    });
    return firstValueFrom(cartAfter(added));
  }

  /** Changes the quantity of a line or, with a `productId`, replaces it with another SKU (another size). */
  function _updateOrderItem(change: OrderItemChange, orderId?: string | null): Observable<Order | EmptyCart> {
    const { orderItemId, productId, partNumber, quantity } = change;
    return api.changing((): Observable<Order | EmptyCart> => {
      if (!productId) {
        return commerce
          .updateOrderItem({ orderItem: [{ orderItemId, quantity: String(quantity || 1) }], ...withOrderId(orderId) })
          .pipe(switchMap(() => getCart(false)));
      }
      return linesInCart().pipe(
        switchMap((lines) => {
          const old = lines.find((line) => line.orderItemId === orderItemId);
          if (!old) return throwError(() => ({ status: 404 }));
          const others = lines.filter((each) => each !== old);
          const line = { quantity: quantity || old.quantity, productId, partNumber };
          // The old line is deleted only after the stock check. `exchange` is a promise, so it runs to the end even if
          // the user leaves the page.
          const inStock = stockIsChecked() ? checkStock([line], others) : of(null);
          return inStock.pipe(switchMap(() => exchange(old, line, others, orderId)));
        }),
      );
    });
  }

  return {
    getCart,
    GetAvailability,
    getMessageNotAvailable,
    _updateOrderItem,

    /** Adds SKUs to the cart and returns the cart. `responseAddCart` is the server's response to the adding. */
    addOrderItem(lines: NewOrderItem[], orderId?: string | null, storeId?: StoreId): Observable<Order> {
      return api.changing(() => {
        if (!stockIsChecked()) return add(lines, orderId, storeId);
        return linesInCart(storeId).pipe(
          switchMap((inCart) => checkStock(lines, inCart, storeId)),
          switchMap(() => add(lines, orderId, storeId)),
        );
      });
    },
    /**
     * Changes lines one after the other and emits the cart after each change. If changing a size fails, the cart may
     * contain the old line or already the new one. So load the cart again instead of undoing the change.
     */
    updateOrderItem(changes: OrderItemChange[], orderId?: string | null): Observable<Order | EmptyCart> {
      return from(changes).pipe(concatMap((change) => _updateOrderItem(change, orderId)));
    },
    deleteOrderItem(orderItemId: string, orderId?: string | null): Observable<Order | EmptyCart> {
      return api.changing(() => takeOut(orderItemId, orderId).pipe(switchMap(() => recalculated())));
    },
    /** Returns the stock of a whole order, or null when the check is switched off in the dictionary. */
    GetAvailabilityByOrderId(orderId: string): Observable<StockRecord | null> {
      return defer(() => {
        api.loader.setContent(api.translate.instant('procesando-disponibilidad'));
        if (!api.translate.isActive('activo-validar-inventario-car-ver-carrito')) {
          return of(null);
        }
        return api
          .answer(commerce._get<StockRecord>({ url: 'inventory/GetAvailability' }, { parameters: { orderId } }))
          .pipe(finalize(() => api.loader.setContent('')));
      });
    },
  };
}
