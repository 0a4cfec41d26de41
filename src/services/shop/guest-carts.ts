import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { isRefusal } from '@services/api/errors';
import type { Order, OrderItem, PromotionCode } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { chains } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { StoredPerson } from '@services/foundation/stored-person';
import { Purchases } from '@services/payments/purchases';
import { firstValueFrom, from, timeout, TimeoutError } from 'rxjs';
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
}

const piecesIn = (order: Order | null, { productId }: OrderItem) =>
  Number(order?.orderItem?.find((line) => line.productId === productId)?.quantity ?? 0);

/** Those of the lines that haven't arrived since the account's cart was as in `before`. */
const missingLines = (lines: OrderItem[], before: Order | null, now: Order | null) =>
  lines.flatMap((line) => {
    // If the customer has bought the cart of `before` since then, its lines don't belong in the new one.
    const own = now?.orderId === before?.orderId ? piecesIn(before, line) : 0;
    const pieces = own + Number(line.quantity) - piecesIn(now, line);
    return pieces > 0 ? { ...line, quantity: String(pieces) } : [];
  });

const newLine = ({ productId, quantity, partNumber }: OrderItem) => ({ productId, quantity, partNumber });

/** When guests sign in, the lines and codes of their carts go into the carts of their account. */
@Injectable({ providedIn: 'root' })
export class GuestCarts {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly purchases = inject(Purchases);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);
  private nextTry?: ReturnType<typeof setTimeout>;

  /** Remembers what a guest can take along. Call this before the account's session begins. */
  async pack(): Promise<void> {
    if (this.globalVars.logged) return;
    const carts = await Promise.all(
      chains.map(async ({ storeId }) => {
        const order = await this.cart.latest(storeId).catch(() => this.cart.known(storeId));
        // What may be paid already must not be paid again. `UnfinishedPurchases` tells the customer about it.
        const purchase = order && (await this.purchases.find(order.orderId));
        return order && (!purchase || purchase.state === 'open') ? [{ storeId, order }] : [];
      }),
    );
    await this.storage.set(RECORD, carts.flat());
  }

  /** Forgets what was packed: the guest hasn't signed in after all, or somebody else starts to use the app. */
  async unpack(): Promise<void> {
    await this.storage.remove(RECORD);
  }

  /**
   * Adds what was packed to the carts of the current user, and tells them what couldn't be added. Call this after a
   * sign-in and, because the app may have been closed meanwhile, at each start.
   */
  async moveIn(): Promise<void> {
    clearTimeout(this.nextTry);
    const isSameUser = this.storedPerson.session.remember();
    const waiting = new Set((await this.storage.get<GuestCart[]>(RECORD)) ?? []);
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
      const { orderItem = [] } = order;
      order.orderItem = cart.before === undefined ? orderItem : missingLines(orderItem, cart.before, now);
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
      const request = this.api.addOrderItem(lines.map(newLine), null, storeId);
      return compare((await tryTo(this.cart.change(request, storeId))) ?? (await this.cart.read(storeId)));
    };

    const wanted = await compare(await this.cart.read(storeId));
    if (cart.before?.orderId === order.orderId) return []; // the server has made it the account's cart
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
      ...order.orderItem!.map(({ catalogEntryView, partNumber }) => catalogEntryView?.name ?? partNumber),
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
