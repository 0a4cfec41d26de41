import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { isRefusal } from '@services/api/errors';
import type { Order, OrderItem, PromotionCode } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { chains } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { wait } from '@services/foundation/values';
import { Purchases } from '@services/payments/purchases';
import { firstValueFrom, from, timeout, TimeoutError } from 'rxjs';
import { catalogueReader } from './catalogue';
import { OpenCartProvider } from './open-cart';

/** The carts that are on their way into an account. They stay on the phone until they have arrived. */
const RECORD = 'guest-carts';
/** After how many milliseconds to try again while the server fails. */
const PAUSE = 5000;
/** How long, in milliseconds, the customer waits before we say what hasn't arrived. */
const LONGEST_WAIT = 15_000;

interface GuestCart {
  storeId: StoreId;
  /** The guest's cart, with the lines and codes that are still on their way. */
  order: Order;
  /** The account's cart, as it was when `order` was last compared with it. */
  before?: Order | null;
  /** When we first tried to add something to it. */
  since?: number;
  /** When lines were sent, as long as the server hasn't answered. */
  sent?: number;
}

const piecesIn = (order: Order | null | undefined, { productId }: OrderItem) =>
  Number(order?.orderItem?.find((line) => line.productId === productId)?.quantity ?? 0);

/** Those of the guest's lines that aren't in the account's cart yet, which is `now`. */
function missingLines({ order, before }: GuestCart, now: Order | null): OrderItem[] {
  // At first, all lines are missing. Unless this is still the guest's cart: the app was closed before they were signed in,
  // or the server has made it the account's cart.
  const earlier = before === undefined && now?.orderId !== order.orderId ? now : before;
  return (order.orderItem ?? []).flatMap((line) => {
    // If the customer has bought the earlier cart since then, its lines don't belong in the new one.
    const own = now?.orderId === earlier?.orderId ? piecesIn(earlier, line) : 0;
    const pieces = own + Number(line.quantity) - piecesIn(now, line);
    return pieces > 0 ? { ...line, quantity: String(pieces) } : [];
  });
}

/** The guest's cart with the lines and codes that were still on their way into it. */
function join(cart: Order, late: Order): Order {
  const { orderItem = [], promotionCode = [] } = cart;
  const lines = orderItem.map((line) => ({ ...line, quantity: String(Number(line.quantity) + piecesIn(late, line)) }));
  const isNew = ({ code }: PromotionCode) => !promotionCode.some((each) => each.code === code);
  return {
    ...cart,
    orderItem: [...lines, ...(late.orderItem ?? []).filter((line) => !piecesIn(cart, line))],
    promotionCode: [...promotionCode, ...(late.promotionCode ?? []).filter(isNew)],
  };
}

const newLine = ({ productId, quantity, partNumber }: OrderItem) => ({ productId, quantity, partNumber });

/** When guests sign in, the lines and codes of their carts go into the carts of their account. */
@Injectable({ providedIn: 'root' })
export class GuestCarts {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly nameOf = catalogueReader().nameWithSize;
  private readonly purchases = inject(Purchases);
  private readonly storage = inject(KeyValueStorage);
  private nextTry?: ReturnType<typeof setTimeout>;
  /** Who the carts go to: changes when somebody else starts to use the app. */
  private readonly user = new Latest();
  private moving?: Promise<void>;

  /**
   * Remembers what a guest can take along. Call this before the account's session begins. If the guest doesn't sign in
   * after all, call the returned function.
   */
  async pack(): Promise<() => Promise<void>> {
    const moving = this.moving;
    this.stop();
    // A request that still waits for another would otherwise be sent for the account, and its lines arrive twice.
    await Promise.race([Promise.allSettled([moving]), wait(LONGEST_WAIT)]);
    const waiting = await this.waiting();
    for (const cart of waiting) delete cart.sent;
    if (!this.globalVars.logged) {
      const carts = chains.map(({ storeId }) => this.cartOf(storeId, waiting));
      await this.storage.set(RECORD, (await Promise.all(carts)).flat());
    }
    return async () => {
      this.stop();
      await this.storage.set(RECORD, waiting);
      void this.moveIn();
    };
  }

  /** Forgets what was packed, because somebody else starts to use the app. */
  async forget(): Promise<void> {
    this.stop();
    await this.storage.remove(RECORD);
  }

  /**
   * Adds what was packed to the carts of the current user, and tells them what couldn't be added. Call this after a
   * sign-in and, because the app may have been closed meanwhile, at each start.
   */
  moveIn(): Promise<void> {
    const moving = (this.moving ??= this.moveAll());
    return moving.finally(() => {
      if (this.moving === moving) this.moving = undefined;
    });
  }

  private stop(): void {
    clearTimeout(this.nextTry);
    this.user.change();
    this.moving = undefined;
  }

  private async waiting(): Promise<GuestCart[]> {
    return (await this.storage.get<GuestCart[]>(RECORD)) ?? [];
  }

  /** What the guest has in the cart of a store, with what is still on its way into it. */
  private async cartOf(storeId: StoreId, waiting: GuestCart[]): Promise<GuestCart[]> {
    const order = (await this.cart.latest(storeId).catch(() => this.cart.known(storeId))) ?? null;
    // What may be paid already must not be paid again. `UnfinishedPurchases` tells the customer about it.
    const purchase = order && (await this.purchases.find(order.orderId));
    const own = !purchase || purchase.state === 'open' ? order : null;
    const cart = waiting.find((each) => each.storeId === storeId);
    const late = cart && { ...cart.order, orderItem: missingLines(cart, order) };
    const all = own && late ? join(own, late) : (own ?? late);
    return all?.orderItem?.length ? [{ storeId, order: all }] : [];
  }

  private async moveAll(): Promise<void> {
    clearTimeout(this.nextTry);
    const isSameUser = this.user.remember();
    const waiting = new Set(await this.waiting());
    if (!waiting.size) return;
    const save = async () => {
      if (!isSameUser()) throw new Error('The session has ended');
      this.cart.expected.set([...waiting].map(({ storeId }) => String(storeId)));
      await this.storage.set(RECORD, [...waiting]);
    };
    await save();
    const refused: string[] = [];
    const arrivals = [...waiting].map(async (cart) => {
      const names = await this.move(cart, save);
      if (names) waiting.delete(cart);
      refused.push(...(names ?? []));
      await save();
    });
    await Promise.allSettled(arrivals);
    if (!isSameUser()) return;
    if (waiting.size) this.nextTry = setTimeout(() => void this.moveIn(), PAUSE);
    if (refused.length) {
      void this.alerts.accept('Revisa tu carrito', `No pudimos pasar a tu cuenta: ${refused.join(', ')}`);
    }
  }

  /**
   * Adds what is left in a cart. Returns the names of the lines and codes that the account's cart doesn't take, or null if
   * they must be tried again. Fails if the account's cart can't be read.
   */
  private async move(cart: GuestCart, save: () => Promise<void>): Promise<string[] | null> {
    const { storeId, order } = cart;
    const { promotionCode = [] } = order;
    /** Leaves only the lines that haven't arrived yet. */
    const compare = async (now: Order | null) => {
      order.orderItem = missingLines(cart, now);
      cart.before = now;
      await save();
      return order.orderItem;
    };
    let mayHelp = false;
    let isSilent = false;
    const tryTo = <T>(change: Promise<T>) =>
      firstValueFrom(from(change).pipe(timeout(LONGEST_WAIT))).catch((failure) => {
        mayHelp ||= !this.isFinal(failure);
        isSilent ||= failure instanceof TimeoutError; // the server may still do it, so it must not be asked again
        return null;
      });
    const add = async (lines: OrderItem[]) => {
      if (isSilent || !lines.length) return lines;
      cart.sent = Date.now();
      await save();
      const request = this.api.addOrderItem(lines.map(newLine), null, storeId);
      const changed = await tryTo(this.cart.change(request, storeId));
      delete cart.sent;
      await save();
      return compare(changed ?? (await this.cart.read(storeId)));
    };

    // The app was closed before the server answered, which may still do it.
    if (cart.sent) await wait(cart.sent + LONGEST_WAIT - Date.now());
    const wanted = await compare(await this.cart.read(storeId));
    cart.since ??= Date.now();
    // The server may refuse all lines because of one, or only the response got lost. So add what is missing then line by
    // line.
    for (const line of await add(wanted)) await add([line]);
    const isMissing = ({ code }: PromotionCode) => !cart.before?.promotionCode?.some((each) => each.code === code);
    if (cart.before?.orderItem?.length && promotionCode.some(isMissing)) {
      const apply = ({ code }: PromotionCode) =>
        firstValueFrom(this.api.applyPromotioncode({ promoCode: code }, storeId));
      await Promise.all(promotionCode.filter(isMissing).map((code) => tryTo(apply(code))));
      await compare(await this.cart.read(storeId));
    }

    const names = [
      ...order.orderItem!.map(({ catalogEntryView: entry, partNumber }) => (entry && this.nameOf(entry)) ?? partNumber),
      ...promotionCode.filter(isMissing).map(({ code }) => `código ${code}`),
    ];
    if (names.length && isSilent) {
      const text = `Todavía no llegan a tu cuenta: ${names.join(', ')}. Revisa tu carrito antes de pagar.`;
      void this.alerts.accept('', text);
      return [];
    }
    return names.length && mayHelp && Date.now() - cart.since < LONGEST_WAIT ? null : names;
  }

  /** Only what is refused can't be tried again. A text says why the app itself refuses something, or that it is offline. */
  private isFinal(failure: unknown): boolean {
    const isText = typeof failure === 'string' && failure !== this.api.commerce.errorNotConnected;
    return isText || isRefusal(failure);
  }
}
