import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { Order, OrderItem } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { chains } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Purchases } from '@services/payments/purchases';
import { firstValueFrom } from 'rxjs';
import { OpenCartProvider } from './open-cart';

/** The carts that are on their way into an account. They stay on the phone until they have arrived. */
const RECORD = 'guest-carts';
/** After how many milliseconds to try again while the account's cart can't be read. */
const PAUSE = 5000;

interface GuestCart {
  storeId: StoreId;
  order: Order;
  /** The account's cart before anything was added. */
  before?: Order | null;
}

const piecesIn = (order: Order | null, { productId }: OrderItem) =>
  Number(order?.orderItem?.find((line) => line.productId === productId)?.quantity ?? 0);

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
  private nextTry?: ReturnType<typeof setTimeout>;

  /** Remembers what a guest can take along. Call this before the account's session begins. */
  async pack(): Promise<void> {
    if (this.globalVars.logged) return;
    const carts = await Promise.all(
      chains.map(async ({ storeId }) => {
        const order = await this.cart.known(storeId);
        // What may be paid already must not be paid again. `UnfinishedPurchases` tells the customer about it.
        const purchase = order && (await this.purchases.find(order.orderId));
        return order && (!purchase || purchase.state === 'open') ? [{ storeId, order }] : [];
      }),
    );
    await this.storage.set(RECORD, carts.flat());
  }

  /** The guest hasn't signed in after all. */
  async unpack(): Promise<void> {
    await this.storage.remove(RECORD);
  }

  /**
   * Adds what was packed to the carts of the current user, and tells them what couldn't be added. Call this after a
   * sign-in and, because the app may have been closed meanwhile, at each start.
   */
  async moveIn(): Promise<void> {
    clearTimeout(this.nextTry);
    const carts = (await this.storage.get<GuestCart[]>(RECORD)) ?? [];
    const waiting = new Set(carts);
    const save = () => this.storage.set(RECORD, [...waiting]);
    const names: string[] = [];
    const arrivals = carts.map(async (cart) => {
      names.push(...(await this.move(cart, save)));
      waiting.delete(cart);
      await save();
    });
    await Promise.allSettled(arrivals);
    if (waiting.size) this.nextTry = setTimeout(() => void this.moveIn(), PAUSE);
    if (names.length) void this.alerts.accept('Revisa tu carrito', `No pudimos pasar a tu cuenta: ${names.join(', ')}`);
  }

  /** Returns the names of the lines and codes that the account's cart doesn't take. Throws if it can't be read. */
  private async move(cart: GuestCart, save: () => Promise<void>): Promise<string[]> {
    const { storeId, order } = cart;
    const { orderItem: lines = [], promotionCode = [] } = order;
    const now = await this.cart.read(storeId);
    if (now?.orderId === order.orderId) return []; // the server has made it the account's cart
    if (cart.before === undefined) {
      cart.before = now;
      await save();
    }
    const left = await this.put(cart, now);
    const codes = left.length < lines.length ? promotionCode.map(({ code }) => code) : [];
    const apply = (promoCode: string) => firstValueFrom(this.api.applyPromotioncode({ promoCode }, storeId));
    await Promise.allSettled(codes.map(apply));
    const after = codes.length ? await this.cart.read(storeId).catch(() => null) : null;
    const lost = codes.filter((code) => after && !after.promotionCode?.some((each) => each.code === code));
    return [
      ...left.map(({ catalogEntryView, partNumber }) => catalogEntryView?.name ?? partNumber),
      ...lost.map((code) => `código ${code}`),
    ];
  }

  /**
   * Adds the lines that are missing in the account's cart. Returns those that it doesn't take. If the customer has
   * bought the cart of `before` since then, its lines don't belong in the new one.
   */
  private async put({ storeId, order, before = null }: GuestCart, now: Order | null): Promise<OrderItem[]> {
    const add = (wanted: OrderItem[]) =>
      this.cart.change(this.api.addOrderItem(wanted.map(newLine), null, storeId), storeId);
    const missingIn = (account: Order | null) =>
      (order.orderItem ?? []).flatMap((line) => {
        const own = account?.orderId === before?.orderId ? piecesIn(before, line) : 0;
        const pieces = own + Number(line.quantity) - piecesIn(account, line);
        return pieces > 0 ? { ...line, quantity: String(pieces) } : [];
      });
    const missing = missingIn(now);
    if (!missing.length) return [];
    try {
      await add(missing);
      return [];
    } catch {
      // Either the server refuses all lines because of one, or only the response got lost. So add only what is missing,
      // line by line.
      for (const line of missingIn(await this.cart.read(storeId))) await add([line]).catch(() => undefined);
      return missingIn(await this.cart.read(storeId));
    }
  }
}
