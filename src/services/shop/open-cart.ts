import { computed, inject, Injectable, signal } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { EmptyCart, Order } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { chains } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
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
  /** The carts that have been loaded so far, by store id. */
  private readonly orders = signal<Record<string, Order | null>>({});
  /** The open cart of the store that the customer is in. Null: it's empty, or hasn't been read yet. */
  readonly order = computed(() => this.orders()[String(this.globalVars.storeId)] ?? null);
  /** How often each store's cart has changed: a reading that began before a change tells of an older cart. */
  private readonly changes = new Map<string, number>();
  /** The stores whose cart could not be read the last time. */
  private readonly unread = new Set<string>();

  /** Takes over the cart that a change has left, under the store that it was asked for. */
  keep(cart: Order | EmptyCart | null, storeId: StoreId | undefined): Promise<void> {
    this.changes.set(String(storeId), this.changesOf(storeId) + 1);
    return this.write(cart, storeId);
  }

  /** The order is placed: it is no cart any more. One that was begun since stays. */
  async forget(order: Order): Promise<void> {
    const storeId = order.storeUniqueID ?? this.globalVars.storeId;
    if ((await this.known(storeId))?.orderId === order.orderId) await this.keep(null, storeId);
  }

  /** Empties every chain's cart on the phone, for when somebody else begins to use the app. */
  async forgetAll(): Promise<void> {
    await Promise.all(chains.map(({ storeId }) => this.keep(null, storeId)));
  }

  /** Asks for a change and takes over the cart that it leaves. */
  async change(request: Observable<Order | EmptyCart>): Promise<void> {
    const { storeId } = this.globalVars;
    await this.keep(await firstValueFrom(request), storeId);
  }

  /** What the phone knows of the store's cart. Null: it's empty. Undefined: nobody could ask for it yet. */
  async known(storeId = this.globalVars.storeId): Promise<Order | null | undefined> {
    const order = await this.storage.get<Order>(`cart-${storeId}`);
    return order ?? (this.unread.has(String(storeId)) ? undefined : null);
  }

  /** Reads the store's cart anew, its prices calculated afresh if asked for. Null: it's empty. */
  async read(storeId = this.globalVars.storeId, calculate = false): Promise<Order | null> {
    const before = this.changesOf(storeId);
    try {
      const cart = await firstValueFrom(this.api.getCart(false, storeId, calculate));
      if (this.changesOf(storeId) === before) await this.write(cart, storeId);
      return filled(cart);
    } catch (failure) {
      if (this.changesOf(storeId) === before) this.unread.add(String(storeId));
      throw failure;
    }
  }

  /** Reads the store's cart for the badge. While that fails the badge counts what the phone knows. */
  async updateCountItems(storeId = this.globalVars.storeId): Promise<unknown> {
    const before = this.changesOf(storeId);
    return this.read(storeId).catch(async (failure) => {
      const order = await this.known(storeId);
      if (order && this.changesOf(storeId) === before) this.show(order, storeId);
      return failure;
    });
  }

  private async write(cart: Order | EmptyCart | null, storeId: StoreId | undefined): Promise<void> {
    const order = filled(cart);
    this.unread.delete(String(storeId));
    this.show(order, storeId);
    const key = `cart-${storeId}`;
    const kept = order ? this.storage.set(key, withoutPaymentData(order)) : this.storage.remove(key);
    await kept.catch(() => undefined); // the servers have it all the same
  }

  private show(order: Order | null, storeId: StoreId | undefined): void {
    this.orders.update((orders) => ({ ...orders, [String(storeId)]: order }));
  }

  private changesOf(storeId: StoreId | undefined): number {
    return this.changes.get(String(storeId)) ?? 0;
  }
}

/** What a payment line says of a card is for the servers alone. */
function withoutPaymentData({ paymentInstruction, ...order }: Order): Order {
  return { ...order, paymentInstruction: paymentInstruction?.map(({ protocolData: _, ...line }) => line) };
}

/** The cart if there is something in it. */
function filled(cart: Order | EmptyCart | null): Order | null {
  return cart?.orderItem?.length ? cart : null;
}
