import { computed, inject, Injectable, signal } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { isRefusal } from '@services/api/errors';
import type { ChangedCart, Order } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { chains } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { StoredPerson } from '@services/foundation/stored-person';
import { OrderWishes } from '@services/payments/order-wishes';
import { firstValueFrom, type Observable } from 'rxjs';

/**
 * The open cart of each store, in memory and on the phone. Only this class changes it: pass it every cart that the servers
 * return.
 */
@Injectable({ providedIn: 'root' })
export class OpenCartProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);
  private readonly wishes = inject(OrderWishes);
  /** The carts that have been loaded so far, by store id. */
  private readonly orders = signal<Record<string, Order | null>>({});
  /** The open cart of the store that the customer is in. Null: it's empty, or hasn't been read yet. */
  readonly order = computed(() => this.orders()[String(this.globalVars.storeId)] ?? null);
  /** When each store's cart has changed. */
  private readonly changes = new Map<string, Latest>();
  /** The stores whose cart has changed since it was read, or could not be read yet. */
  private readonly unread = signal<readonly string[]>([]);
  /** Whether `order` is what is in the cart, as far as the phone knows. */
  readonly isRead = computed(() => !this.unread().includes(String(this.globalVars.storeId)));
  /** The requests for each store's cart that are on their way. */
  private readonly readings = new Map<string, { calculate: boolean; cart: Promise<Order | null> }>();
  /** The stores in whose cart something will still arrive that the customer had as a guest. */
  readonly expected = signal<readonly string[]>([]);

  /** Stores the cart that a change has returned. `storeId` is the store to which the request was sent. */
  async keep(cart: ChangedCart | null, storeId: StoreId | undefined): Promise<void> {
    this.outdate(storeId);
    if (!isUnread(cart)) return this.write(cart, storeId);
    // Until it is read, the phone has only its lines, or the cart from before the change.
    const stored = filled(cart) && this.write(cart, storeId);
    this.mark(storeId, true); // at once, so that no page shows lines without their products
    await stored;
    void this.updateCountItems(storeId);
  }

  /** Removes the cart whose order has been placed. If the customer has started a new cart since then, it stays. */
  async forget(order: Order): Promise<void> {
    const storeId = order.storeUniqueID ?? this.globalVars.storeId;
    if ((await this.known(storeId))?.orderId === order.orderId) await this.keep(null, storeId);
  }

  /** Removes the carts of all chains from the phone, because another user starts to use the app. */
  async forgetAll(): Promise<void> {
    this.expected.set([]);
    await Promise.all(chains.map(({ storeId }) => this.keep(null, storeId)));
  }

  /** Sends a request that changes the cart, and stores the cart that it returns. Null: it's empty, or must be read first. */
  async change(request: Observable<ChangedCart>, storeId = this.globalVars.storeId): Promise<Order | null> {
    const isSameUser = this.storedPerson.session.remember();
    const cart = await firstValueFrom(request).catch((failure) => {
      this.outdate(storeId);
      // Unless the server or the app says why, it may have worked, and only the response was lost.
      if (!isRefusal(failure) && typeof failure !== 'string') this.mark(storeId, true);
      throw failure;
    });
    if (isSameUser()) await this.keep(cart, storeId);
    return isUnread(cart) ? null : filled(cart);
  }

  /** Returns the store's cart as it is stored on the phone. Null: it's empty. Undefined: it could not be loaded yet. */
  async known(storeId = this.globalVars.storeId): Promise<Order | null | undefined> {
    const order = await this.storage.get<Order>(`cart-${storeId}`);
    const isComplete = !this.unread().includes(String(storeId)) && !this.expected().includes(String(storeId));
    return order ?? (isComplete ? null : undefined);
  }

  /** Like `known`, but first reads a cart that has changed or could not be read. Fails if that isn't possible now. */
  async latest(storeId = this.globalVars.storeId): Promise<Order | null | undefined> {
    if (this.unread().includes(String(storeId))) await this.read(storeId);
    return this.known(storeId);
  }

  /**
   * Loads the store's cart from the server, which recalculates the prices if `calculate` is set or the cart has changed.
   * Null: it's empty. Who asks while such a request is on its way gets its answer.
   */
  async read(storeId = this.globalVars.storeId, calculate = false): Promise<Order | null> {
    const key = String(storeId);
    calculate ||= this.unread().includes(key);
    const running = this.readings.get(key);
    if (running && (running.calculate || !calculate)) return running.cart;
    const cart = this.request(storeId, calculate);
    const reading = { calculate, cart };
    this.readings.set(key, reading);
    try {
      return await cart;
    } finally {
      if (this.readings.get(key) === reading) this.readings.delete(key);
    }
  }

  /** Whoever asks for the cart from now on must not get an answer from before. */
  private outdate(storeId: StoreId | undefined): void {
    this.changesOf(storeId).change();
    this.readings.delete(String(storeId));
  }

  private async request(storeId: StoreId | undefined, calculate: boolean): Promise<Order | null> {
    const counts = this.changesOf(storeId).ask();
    try {
      const cart = await firstValueFrom(this.api.getCart(false, storeId, calculate));
      // If the cart has changed, or somebody has asked again in the meantime, only the next answer counts.
      if (!counts()) return this.read(storeId, calculate);
      await this.write(cart, storeId);
      return filled(cart);
    } catch (failure) {
      // A guest who had none when the session ended still has none: nobody else can fill it.
      if (!this.globalVars.logged && isRefusal(failure) && (await this.known(storeId)) === null) return null;
      // A cart that was read before is still what we know.
      if (counts() && !this.orders()[String(storeId)]) this.mark(storeId, true);
      throw failure;
    }
  }

  /** Loads the store's cart for the badge. If that fails, the badge shows the cart that is stored on the phone. */
  async updateCountItems(storeId = this.globalVars.storeId): Promise<void> {
    try {
      await this.read(storeId);
    } catch {
      const order = await this.known(storeId);
      if (order && !(String(storeId) in this.orders())) this.show(order, storeId);
    }
  }

  private async write(cart: ChangedCart | null, storeId: StoreId | undefined): Promise<void> {
    const order = filled(cart);
    // The servers say that it's empty. With null, only the phone forgets it.
    const emptied = cart && !order && this.orders()[String(storeId)];
    if (emptied) this.wishes.forget(emptied.orderId);
    this.mark(storeId, false);
    this.show(order, storeId);
    const key = `cart-${storeId}`;
    await (order ? this.storage.set(key, withoutPaymentData(order)) : this.storage.remove(key));
  }

  private mark(storeId: StoreId | undefined, isUnread: boolean): void {
    const others = this.unread().filter((other) => other !== String(storeId));
    this.unread.set(isUnread ? [...others, String(storeId)] : others);
  }

  private show(order: Order | null, storeId: StoreId | undefined): void {
    this.orders.update((orders) => ({ ...orders, [String(storeId)]: order }));
  }

  private changesOf(storeId: StoreId | undefined): Latest {
    const changes = this.changes.get(String(storeId)) ?? new Latest();
    this.changes.set(String(storeId), changes);
    return changes;
  }
}

/** The card data in the payment lines must not be stored on the phone. */
function withoutPaymentData({ paymentInstruction, ...order }: Order): Order {
  return { ...order, paymentInstruction: paymentInstruction?.map(({ protocolData: _, ...line }) => line) };
}

/** Returns the cart, or null if it's empty. */
function filled(cart: ChangedCart | null): Order | null {
  return cart?.orderItem?.length ? (cart as Order) : null;
}

const isUnread = (cart: ChangedCart | null) => !!cart && 'status' in cart && cart.status === 0;
