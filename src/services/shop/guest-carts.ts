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
import { firstValueFrom } from 'rxjs';
import { OpenCartProvider } from './open-cart';

/** The carts that are on their way into an account. They stay on the phone until they have arrived. */
const RECORD = 'guest-carts';
/** After how many milliseconds to try again what got no answer. */
const PAUSE = 5000;

interface GuestCart {
  storeId: StoreId;
  /** The guest's cart, with the lines and codes that are still on their way. */
  order: Order;
  /** The account's cart before the last try. */
  before?: Order | null;
  /** The account's cart has taken at least one line, so that the codes can follow. */
  taken?: boolean;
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
        const order = await this.cart.latest(storeId);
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
   * Adds what was packed to the carts of the current user, and tells them what couldn't be added. What got no answer is
   * tried again. Call this after a sign-in and, because the app may have been closed meanwhile, at each start.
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
      if (await this.move(cart, save, refused)) waiting.delete(cart);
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
   * Adds what is left in a cart. Returns whether that is done. Fails if the account's cart can't be read. `refused` gets
   * the names of the lines and codes that the account's cart doesn't take.
   */
  private async move(cart: GuestCart, save: () => Promise<void>, refused: string[]): Promise<boolean> {
    const { storeId, order, before } = cart;
    const now = await this.cart.read(storeId);
    if (now?.orderId === order.orderId) return true; // the server has made it the account's cart
    const sent = order.orderItem ?? [];
    order.orderItem = before === undefined ? sent : missingLines(sent, before, now);
    cart.taken ||= order.orderItem.length < sent.length;
    cart.before = now;
    await save();

    const add = async (lines: OrderItem[]) => {
      const request = this.api.addOrderItem(lines.map(newLine), null, storeId);
      const outcome = await this.outcomeOf(this.cart.change(request, storeId));
      if (outcome === 'unknown' || (outcome === 'refused' && lines.length > 1)) return outcome;
      if (outcome === 'refused') refused.push(lines[0].catalogEntryView?.name ?? lines[0].partNumber);
      else cart.taken = true;
      order.orderItem = order.orderItem?.filter((line) => !lines.includes(line));
      await save();
      return outcome;
    };
    // All together at first. The server may refuse them because of one, so what is left then is added line by line.
    if (before === undefined && (await add(sent)) === 'unknown') return false;
    for (const line of order.orderItem) await add([line]);
    if (cart.taken) await this.applyCodes(cart, refused);
    return !order.orderItem.length && !(cart.taken && order.promotionCode?.length);
  }

  private async applyCodes({ storeId, order }: GuestCart, refused: string[]): Promise<void> {
    const codes = order.promotionCode ?? [];
    if (!codes.length) return;
    const apply = ({ code }: PromotionCode) =>
      this.outcomeOf(firstValueFrom(this.api.applyPromotioncode({ promoCode: code }, storeId)));
    const outcomes = await Promise.all(codes.map(apply));
    const after = await this.cart.read(storeId);
    const isMissing = ({ code }: PromotionCode) => !after?.promotionCode?.some((each) => each.code === code);
    order.promotionCode = codes.filter((code, index) => isMissing(code) && outcomes[index] === 'unknown');
    const lost = codes.filter((code, index) => isMissing(code) && outcomes[index] !== 'unknown');
    refused.push(...lost.map(({ code }) => `código ${code}`));
  }

  /** Only what is refused can't be tried again. A text says why the app itself refuses something, or that it is offline. */
  private async outcomeOf(change: Promise<unknown>): Promise<'taken' | 'refused' | 'unknown'> {
    try {
      await change;
      return 'taken';
    } catch (failure) {
      const isText = typeof failure === 'string' && failure !== this.api.commerce.errorNotConnected;
      return isText || isRefusal(failure) ? 'refused' : 'unknown';
    }
  }
}
