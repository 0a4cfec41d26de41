import {
  catchError,
  concatMap,
  defer,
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
import { askAgain, isRefusal } from '../errors';
import type {
  AddToCartAnswer,
  ChangedCart,
  EmptyCart,
  NewOrderItem,
  Order,
  OrderItem,
  OrderItemChange,
  StockRecord,
} from '../records/cart';
import type { StoreId } from '../records/store';
import type { ApiFrame } from './frame';
import { productIdsOf, withProducts } from './order-products';

/** Ids of the calculations that the server repeats after the cart has changed: all of them. */
export const CALCULATION_USAGE_IDS = ['-1', '-2', '-3', '-4', '-5', '-6', '-7'];

/** Lines that may have been added to a cart, and what was in it before. */
interface Addition {
  lines: NewOrderItem[];
  before: OrderItem[];
}

type StockCheck = (lines: NewOrderItem[], inCart: OrderItem[]) => void;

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

  /** The server responds with 404 when the customer has never added anything to the cart. */
  const nullIfNone = <T>(request: Observable<T>) =>
    request.pipe(
      askAgain(),
      catchError((failure) => (failure?.status === 404 ? of(null) : throwError(() => failure))),
    );
  const calculate = (storeId: StoreId) => nullIfNone(commerce.calculateOrder(CALCULATION_USAGE_IDS, storeId));

  function read(storeId: StoreId): Observable<Order | EmptyCart> {
    const key = String(storeId);
    return withProducts(api, nullIfNone(commerce.getCart(storeId)), storeId, api.expectedProducts.get(key)).pipe(
      map((order) => {
        api.expectedProducts.set(key, productIdsOf(order));
        return order?.orderItem?.length ? order : { status: 204 };
      }),
    );
  }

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
    return api.checked(() =>
      (calculateFirst ? api.changing(() => calculate(storeId)) : of(null)).pipe(
        switchMap(() => read(storeId)),
        tap((cart) => {
          if (failWhenEmpty && !cart.orderItem) throw { status: 404 };
        }),
      ),
    );
  }

  /** For a change that has been made: returns the cart. If it can't be read now, the change counts all the same. */
  async function cartAfter(storeId: StoreId, calculateFirst = true): Promise<ChangedCart> {
    try {
      if (calculateFirst) await firstValueFrom(calculate(storeId));
      return await firstValueFrom(read(storeId));
    } catch {
      return { status: 0 };
    }
  }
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

  /** Returns the open order without product data. */
  const bareOrder = (storeId: StoreId) => firstValueFrom(nullIfNone(commerce.getCart(storeId)));
  const linesInCart = async (storeId: StoreId) => (await bareOrder(storeId))?.orderItem ?? [];

  /**
   * Asks for the stock of some SKUs. The returned function fails with a message for the customer when new lines, together
   * with those in the cart, exceed it, and also when it could not be loaded.
   */
  async function stockOf(skus: Omit<NewOrderItem, 'quantity'>[], storeId: StoreId): Promise<StockCheck> {
    if (!api.translate.isActive('activo-validar-inventario-car-agregar-carrito')) return () => undefined;
    api.loader.setContent(api.translate.instant('validando-inventario'));
    const asked = skus.map((sku) => firstValueFrom(GetAvailability(sku.partNumber ?? '', sku.productId, storeId)));
    const stocks = await Promise.all(asked).catch((failure) => ({ failure }));
    return (lines, inCart) => {
      if ('failure' in stocks) throw stocks.failure;
      for (const { productId, partNumber } of lines) {
        const stock = stocks.find((each) => each.productId === productId);
        const available = Math.trunc(Number(stock?.response?.[0]?.currentlyAvailable)) || 0;
        const wanted = piecesOf(productId, [...inCart, ...lines]);
        if (wanted > available) throw getMessageNotAvailable(available, wanted, partNumber || '-');
      }
    };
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
    { orderItemId, quantity, productId = '', partNumber, attempts = { tried: [] }, ifAdded }: OrderItemChange,
    storeId: StoreId,
    orderId?: string | null,
  ): Promise<void> {
    const sku = { productId, partNumber };
    const [inCart, checkStock] = await Promise.all([linesInCart(storeId), ifAdded ? null : stockOf([sku], storeId)]);
    const old = inCart.find((line) => line.orderItemId === orderItemId);
    // Unless we have sent a size, what is in the cart by now belongs to others.
    if (!attempts.tried.length) attempts.others = inCart.filter((line) => line !== old);
    const wanted = [...attempts.others!, { productId, quantity: quantity || old?.quantity || 1 }];
    api.expectedProducts.set(
      String(storeId),
      wanted.map((line) => line.productId),
    );
    const missing = piecesOf(productId, wanted) - piecesOf(productId, inCart);
    const unwanted = attempts.tried.filter((id) => id !== productId);
    let excess = inCart
      .filter((line) => line === old || unwanted.includes(line.productId))
      .map((line) => ({ line, left: piecesOf(line.productId, wanted) }))
      .filter(({ line, left }) => Number(line.quantity) > left);
    if (missing > 0 && checkStock) {
      if (!old && !excess.length) throw api.translate.instant('este-producto-ya-no-esta-en-tu-carrito');
      const lines = [{ ...sku, quantity: String(missing) }];
      checkStock(lines, inCart);
      attempts.tried.push(productId);
      await put(lines, inCart, storeId, orderId).catch((failure) => {
        if (isRefusal(failure)) attempts.tried.pop(); // The cart doesn't have it from us.
        throw failure;
      });
    } else if (missing > 0) excess = excess.filter(({ line }) => line !== old);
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
    /** The customer sees the cart, with what has been added. If they add it again, they want more of it. */
    cartIsSeen(storeId = api.storeId): void {
      unsettled.delete(keyOf(storeId));
    },
    GetAvailability,
    getMessageNotAvailable,
    _updateOrderItem,

    /**
     * Adds SKUs to the cart, which then has to be calculated and read. `responseAddCart` is the server's response to the
     * adding.
     */
    addOrderItem(lines: NewOrderItem[], orderId?: string | null, storeId = api.storeId): Observable<ChangedCart> {
      return api.changing(async () => {
        const [order, checkStock] = await Promise.all([bareOrder(storeId), stockOf(lines, storeId)]);
        const inCart = order?.orderItem ?? [];
        const earlier = unsettled.get(keyOf(storeId));
        unsettled.delete(keyOf(storeId));
        const isAgain = JSON.stringify(earlier?.lines) === JSON.stringify(lines);
        const isDone = earlier && isAgain && areAdded(earlier, inCart);
        if (!isDone) checkStock(lines, inCart);
        const responseAddCart = isDone ? {} : await put(lines, inCart, storeId, orderId);
        const orderItem = isDone ? inCart : [...inCart, ...(lines as OrderItem[])];
        api.expectedProducts.set(String(storeId), productIdsOf({ orderItem }));
        return { orderId: responseAddCart?.orderId, ...order, orderItem, status: 0, responseAddCart };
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
      if (!api.translate.isActive('activo-validar-inventario-car-ver-carrito')) return of(null);
      return api.answer(
        commerce._get<StockRecord>({ url: 'inventory/GetAvailability', storeId }, { parameters: { orderId } }),
      );
    },
  };
}
