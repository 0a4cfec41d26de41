import {
  catchError,
  concatMap,
  defer,
  finalize,
  firstValueFrom,
  from,
  map,
  type Observable,
  of,
  retry,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { isRefusal } from '../errors';
import type {
  AddToCartAnswer,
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

/** Lines that may have been added to a cart, and what was in it before. */
interface Addition {
  lines: NewOrderItem[];
  before: OrderItem[];
}

const piecesOf = (productId: string, lines: NewOrderItem[]) =>
  lines
    .filter((line) => line.productId === productId)
    .reduce((sum, { quantity }) => sum + Math.trunc(Number(quantity)), 0);

/** Whether the lines have arrived in the cart, which now contains `inCart`. */
const areAdded = ({ lines, before }: Addition, inCart: OrderItem[]) =>
  lines.every(({ productId }) => piecesOf(productId, inCart) >= piecesOf(productId, [...before, ...lines]));

export function cartOperations(api: ApiFrame) {
  const { commerce } = api;
  /** By cart: the last addition, if nobody knows whether it has arrived. The next try looks first. */
  const unsettled = new Map<string, Addition>();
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
          // The customer sees a calculated cart, with what has been added. If they add it again, they want more of it.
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
  const cartAfter = (storeId: StoreId, calculateFirst = true): Promise<ChangedCart> =>
    firstValueFrom(getCart(false, storeId, calculateFirst)).catch((): UnreadCart => ({ status: 0 }));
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
  async function linesInCart(storeId: StoreId): Promise<OrderItem[]> {
    const order = await firstValueFrom(commerce.getCart(storeId)).catch((failure) => {
      if (failure?.status !== 404) throw failure;
    });
    return order?.orderItem ?? [];
  }

  /** Fails with a message for the customer when the new lines, together with those in the cart, exceed the stock. */
  async function checkStock(lines: NewOrderItem[], inCart: OrderItem[], storeId: StoreId): Promise<void> {
    if (!api.translate.isActive('activo-validar-inventario-car-agregar-carrito')) return;
    api.loader.setContent(api.translate.instant('validando-inventario'));
    const stocks = await Promise.all(
      lines.map((line) => firstValueFrom(GetAvailability(line.partNumber ?? '', line.productId, storeId))),
    );
    for (const [index, { productId, partNumber }] of lines.entries()) {
      const available = Math.trunc(Number(stocks[index].response?.[0]?.currentlyAvailable)) || 0;
      const wanted = piecesOf(productId, [...inCart, ...lines]);
      if (wanted > available) throw getMessageNotAvailable(available, wanted, partNumber || '-');
    }
  }

  function getMessageNotAvailable(currentlyAvailable: number, quantity: number, partNumber: string): string {
    return api.translate.fill(api.translate.instant('API_BAD_INV_2'), { currentlyAvailable, quantity, partNumber });
  }

  /** Adds lines to the cart, which contains `inCart`. */
  async function put(
    lines: NewOrderItem[],
    inCart: OrderItem[],
    storeId: StoreId,
    orderId?: string | null,
  ): Promise<AddToCartAnswer> {
    await checkStock(lines, inCart, storeId);
    api.loader.setContent(api.translate.instant('agregando-al-carrito'));
    try {
      return await firstValueFrom(commerce.addOrderItem({ orderItem: lines, ...withOrderId(orderId) }, storeId));
    } catch (failure) {
      if (isRefusal(failure)) throw failure;
      // Perhaps the lines were added, and only the answer got lost.
      const addition = { lines, before: inCart };
      const now = await linesInCart(storeId).catch(() => null);
      if (now && areAdded(addition, now)) return {};
      unsettled.set(keyOf(storeId), addition);
      throw failure;
    }
  }

  /**
   * Removes a line. After a failed request the line may still be gone, if only the response was lost. So this checks
   * the cart, and fails only if the line is still there.
   */
  async function takeOut(orderItemId: string, storeId: StoreId, orderId?: string | null): Promise<void> {
    try {
      await firstValueFrom(commerce.deleteOrderItem({ orderItemId, ...withOrderId(orderId) }, storeId));
    } catch (failure) {
      const lines = await linesInCart(storeId);
      if (lines.some((line) => line.orderItemId === orderItemId)) throw failure;
    }
  }

  const setQuantity = (orderItemId: string, pieces: string | number, storeId: StoreId, orderId?: string | null) => {
    const orderItem = [{ orderItemId, quantity: String(pieces) }];
    return firstValueFrom(commerce.updateOrderItem({ orderItem, ...withOrderId(orderId) }, storeId));
  };

  /**
   * Replaces a line with another size of its product. Afterwards the cart holds this size, and its other lines as they
   * were before the first try. Each try looks itself what is still missing, and what is too much.
   */
  async function replace(
    { orderItemId, quantity, productId = '', partNumber, sizes = [], attempts = {}, ifAdded }: OrderItemChange,
    storeId: StoreId,
    orderId?: string | null,
  ): Promise<void> {
    const inCart = await linesInCart(storeId);
    const old = inCart.find((line) => line.orderItemId === orderItemId);
    attempts.others ??= inCart.filter((line) => line !== old);
    const wanted = [...attempts.others, { productId, quantity: quantity || old?.quantity || 1 }];
    const missing = piecesOf(productId, wanted) - piecesOf(productId, inCart);
    let excess = inCart
      .filter((line) => line === old || sizes.includes(line.productId))
      .map((line) => ({ line, left: piecesOf(line.productId, wanted) }))
      .filter(({ line, left }) => Number(line.quantity) > left);
    if (missing > 0 && ifAdded) excess = excess.filter(({ line }) => line !== old);
    else if (missing > 0) {
      if (!old && !excess.length) throw api.translate.instant('este-producto-ya-no-esta-en-tu-carrito');
      await put([{ quantity: String(missing), productId, partNumber }], inCart, storeId, orderId);
    }
    // The old size goes last, so that the product stays in the cart whatever happens in between.
    excess.sort((one, other) => Number(one.line === old) - Number(other.line === old));
    for (const { line, left } of excess) {
      const id = line.orderItemId;
      const reduce = () => (left ? setQuantity(id, left, storeId, orderId) : takeOut(id, storeId, orderId));
      await firstValueFrom(defer(reduce).pipe(retry({ count: 2, delay: 500 }))).catch((failure) => {
        throw isRefusal(failure) ? failure : api.translate.instant('la-talla-anterior-sigue-en-tu-carrito');
      });
    }
  }

  /** Changes the quantity of a line or, with a `productId`, replaces it with another SKU (another size). */
  function _updateOrderItem(
    change: OrderItemChange,
    orderId?: string | null,
    storeId = api.storeId,
  ): Observable<ChangedCart> {
    return api.changing(async () => {
      if (change.productId) await replace(change, storeId, orderId);
      else await setQuantity(change.orderItemId, change.quantity || 1, storeId, orderId);
      return cartAfter(storeId, !!change.productId);
    });
  }

  return {
    getCart,
    GetAvailability,
    getMessageNotAvailable,
    _updateOrderItem,

    /** Adds SKUs to the cart and returns the cart. `responseAddCart` is the server's response to the adding. */
    addOrderItem(lines: NewOrderItem[], orderId?: string | null, storeId = api.storeId): Observable<ChangedCart> {
      return api.changing(async () => {
        const inCart = await linesInCart(storeId);
        const earlier = unsettled.get(keyOf(storeId));
        unsettled.delete(keyOf(storeId));
        const isAgain = JSON.stringify(earlier?.lines) === JSON.stringify(lines);
        const isDone = earlier && isAgain && areAdded(earlier, inCart);
        const responseAddCart = isDone ? {} : await put(lines, inCart, storeId, orderId);
        return { ...(await cartAfter(storeId)), responseAddCart };
      });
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
      return api.changing(async () => {
        await takeOut(orderItemId, storeId, orderId);
        return cartAfter(storeId);
      });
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
