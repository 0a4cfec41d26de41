import {
  catchError,
  concat,
  concatMap,
  defer,
  finalize,
  forkJoin,
  from,
  map,
  type Observable,
  of,
  retry,
  switchMap,
  tap,
  throwError,
  toArray,
} from 'rxjs';
import { isRefusal } from '../errors';
import type {
  AddToCartAnswer,
  CartAttempts,
  ChangedCart,
  EmptyCart,
  NewOrderItem,
  Order,
  OrderItem,
  OrderItemChange,
  StockRecord,
  UnreadCart,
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

type Attempts = Required<CartAttempts>;

const piecesOf = (productId: string, lines: NewOrderItem[]) =>
  lines
    .filter((line) => line.productId === productId)
    .reduce((sum, { quantity }) => sum + Math.trunc(Number(quantity)), 0);

export function cartOperations(api: ApiFrame) {
  const { commerce } = api;
  /**
   * By cart: what was added last, if the customer has only learned that something failed. Then the next try looks first
   * whether it is in the cart.
   */
  const unsettled = new Map<string, Attempts>();
  const keyOf = (storeId: StoreId) => `${storeId} ${api.globalVars.person?.userId}`;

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
    store: StoreId | null = null,
    calculateFirst = false,
  ): Observable<Order | EmptyCart> {
    const storeId = store ?? api.storeId;
    return api.checked(() => {
      const key = keyOf(storeId);
      const earlier = unsettled.get(key);
      return (calculateFirst ? commerce.calculateOrder(CALCULATION_USAGE_IDS, storeId) : of(null)).pipe(
        switchMap(() => commerce.getCart(storeId)),
        // The server responds with 404 when the customer has never added anything to the cart.
        catchError((failure) => (failure?.status === 404 && !failWhenEmpty ? of(null) : throwError(() => failure))),
        tap(() => {
          // It is calculated for the cart page. There the customer sees what has been added, and may want more of it.
          if (calculateFirst && unsettled.get(key) === earlier) unsettled.delete(key);
        }),
        switchMap((order): Observable<Order | EmptyCart> => {
          if (order?.orderItem?.length) return withProducts(api, order, storeId);
          return failWhenEmpty ? throwError(() => ({ status: 404 })) : of({ status: 204 });
        }),
      );
    });
  }

  /** Returns the cart after a change. If it can't be read now, the change counts all the same. */
  const cartAfter = (storeId: StoreId, calculateFirst = true): Observable<ChangedCart> =>
    getCart(false, storeId, calculateFirst).pipe(catchError(() => of<UnreadCart>({ status: 0 })));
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
  const linesInCart = (storeId: StoreId): Observable<OrderItem[]> =>
    commerce.getCart(storeId).pipe(
      map((order) => order?.orderItem ?? []),
      catchError((failure) => (failure?.status === 404 ? of([]) : throwError(() => failure))),
    );

  /** Fails with a message for the customer when the new lines, together with those in the cart, exceed the stock. */
  function checkStock(lines: NewOrderItem[], inCart: OrderItem[], storeId: StoreId): Observable<unknown> {
    if (!api.translate.isActive('activo-validar-inventario-car-agregar-carrito')) return of(null);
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

  /** Whether an earlier try has added these lines. */
  function areAdded(lines: NewOrderItem[], inCart: OrderItem[], { tries, before }: Attempts): boolean {
    if (!tries.some((earlier) => JSON.stringify(earlier) === JSON.stringify(lines))) return false;
    const all = [...before, ...lines];
    return lines.every(({ productId }) => piecesOf(productId, inCart) >= piecesOf(productId, all));
  }

  /** Adds lines to the cart, which contains `inCart`, unless an earlier try has done so. */
  function put(
    lines: NewOrderItem[],
    inCart: OrderItem[],
    attempts: Attempts,
    storeId: StoreId,
    orderId?: string | null,
  ): Observable<AddToCartAnswer> {
    if (areAdded(lines, inCart, attempts)) return of({});
    return checkStock(lines, inCart, storeId).pipe(
      switchMap(() => {
        api.loader.setContent(api.translate.instant('agregando-al-carrito'));
        attempts.tries.push(lines);
        return commerce.addOrderItem({ orderItem: lines, ...withOrderId(orderId) }, storeId).pipe(
          catchError((failure) => {
            if (isRefusal(failure)) {
              attempts.tries.pop();
              throw failure;
            }
            // Perhaps the lines were added, and only the answer got lost.
            return linesInCart(storeId).pipe(
              catchError(() => of(inCart)),
              map((now) => {
                if (!areAdded(lines, now, attempts)) throw failure;
                return {};
              }),
            );
          }),
        );
      }),
    );
  }

  /**
   * Removes a line. After a failed request the line may still be gone, if only the response was lost. So this checks
   * the cart, and fails only if the line is still there.
   */
  const takeOut = (orderItemId: string, storeId: StoreId, orderId?: string | null): Observable<unknown> =>
    commerce.deleteOrderItem({ orderItemId, ...withOrderId(orderId) }, storeId).pipe(
      catchError((failure) =>
        linesInCart(storeId).pipe(
          map((lines) => {
            if (lines.some((line) => line.orderItemId === orderItemId)) throw failure;
          }),
        ),
      ),
    );

  /** Changes the quantity of a line or, with a `productId`, replaces it with another SKU (another size). */
  function _updateOrderItem(
    change: OrderItemChange,
    orderId?: string | null,
    storeId = api.storeId,
  ): Observable<ChangedCart> {
    const { orderItemId, productId, partNumber, quantity } = change;
    const setQuantity = (pieces = quantity || 1, id = orderItemId) =>
      commerce.updateOrderItem(
        { orderItem: [{ orderItemId: id, quantity: String(pieces) }], ...withOrderId(orderId) },
        storeId,
      );
    /** Leaves the lines with the given pieces in the cart. */
    const reduce = (lines: { id: string; pieces?: number }[]) =>
      concat(
        ...lines.map(({ id, pieces }) =>
          defer(() => (pieces ? setQuantity(pieces, id) : takeOut(id, storeId, orderId))).pipe(
            retry({ count: 2, delay: 500 }),
          ),
        ),
      ).pipe(
        toArray(),
        catchError((failure) => {
          throw isRefusal(failure) ? failure : api.translate.instant('la-talla-anterior-sigue-en-tu-carrito');
        }),
      );
    const replace = (sku: string) => (inCart: OrderItem[]) => {
      const old = inCart.find((line) => line.orderItemId === orderItemId);
      const others = inCart.filter((line) => line !== old);
      const { attempts: earlier = { tries: [] }, ifAdded } = change;
      const attempts = Object.assign(earlier, { before: earlier.before ?? others });
      // Earlier tries may have added sizes that the customer doesn't want any more.
      const unwanted = others
        .filter(({ productId }) => productId !== sku && piecesOf(productId, attempts.tries.flat()))
        .map((line) => ({
          id: line.orderItemId,
          pieces: piecesOf(line.productId, attempts.before),
          now: Number(line.quantity),
        }))
        .filter(({ pieces, now }) => now > pieces);
      if (old?.productId === sku) {
        return setQuantity(quantity || old.quantity).pipe(switchMap(() => reduce(unwanted)));
      }
      const line = { quantity: quantity || old?.quantity || 1, productId: sku, partNumber };
      const isAdded = areAdded([line], others, attempts);
      if (ifAdded && !isAdded) return reduce(unwanted);
      if (!old && !unwanted.length && !isAdded) {
        return throwError(() => api.translate.instant('este-producto-ya-no-esta-en-tu-carrito'));
      }
      // The old line goes last, so that the product stays in the cart whatever happens in between.
      return put([line], others, attempts, storeId, orderId).pipe(
        switchMap(() => reduce([...unwanted, { id: orderItemId }])),
      );
    };
    return api.changing(() =>
      (productId ? linesInCart(storeId).pipe(switchMap(replace(productId))) : setQuantity()).pipe(
        switchMap(() => cartAfter(storeId, !!productId)),
      ),
    );
  }

  return {
    getCart,
    GetAvailability,
    getMessageNotAvailable,
    _updateOrderItem,

    /** Adds SKUs to the cart and returns the cart. `responseAddCart` is the server's response to the adding. */
    addOrderItem(lines: NewOrderItem[], orderId?: string | null, storeId = api.storeId): Observable<ChangedCart> {
      const key = keyOf(storeId);
      return api.changing(() =>
        linesInCart(storeId).pipe(
          switchMap((inCart) => {
            const earlier = unsettled.get(key);
            const attempts = earlier && areAdded(lines, inCart, earlier) ? earlier : { tries: [], before: inCart };
            unsettled.set(key, attempts);
            return put(lines, inCart, attempts, storeId, orderId);
          }),
          tap(() => unsettled.delete(key)),
          switchMap((responseAddCart) =>
            cartAfter(storeId).pipe(map((cart): ChangedCart => ({ ...cart, responseAddCart }))),
          ),
        ),
      );
    },
    /** Changes lines one after the other and emits the cart after each change. */
    updateOrderItem(
      changes: OrderItemChange[],
      orderId?: string | null,
      storeId = api.storeId,
    ): Observable<ChangedCart> {
      return from(changes).pipe(concatMap((change) => _updateOrderItem(change, orderId, storeId)));
    },
    deleteOrderItem(orderItemId: string, orderId?: string | null, storeId = api.storeId): Observable<ChangedCart> {
      return api.changing(() => takeOut(orderItemId, storeId, orderId).pipe(switchMap(() => cartAfter(storeId))));
    },
    /** Returns the stock of a whole order, or null when the check is switched off in the dictionary. */
    GetAvailabilityByOrderId(orderId: string, storeId?: StoreId): Observable<StockRecord | null> {
      return defer(() => {
        api.loader.setContent(api.translate.instant('procesando-disponibilidad'));
        if (!api.translate.isActive('activo-validar-inventario-car-ver-carrito')) {
          return of(null);
        }
        return api
          .answer(
            commerce._get<StockRecord>({ url: 'inventory/GetAvailability', storeId }, { parameters: { orderId } }),
          )
          .pipe(finalize(() => api.loader.setContent('')));
      });
    },
  };
}
