import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { EmptyCart, Order } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { firstValueFrom } from 'rxjs';

/**
 * The open cart of each store: the current store's on the screens and in the badge, every store's kept on the phone.
 * Whatever the servers say of a cart comes in here.
 */
@Injectable({ providedIn: 'root' })
export class OpenCartProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storage = inject(KeyValueStorage);
  /** How often each store's cart has changed: a reading that began before a change tells of an older cart. */
  private readonly changes = new Map<string, number>();

  /** Takes over the cart that a change has left, under the store that it was asked for. */
  keep(cart: Order | EmptyCart | null, storeId: StoreId | undefined): Promise<void> {
    this.changes.set(String(storeId), this.changesOf(storeId) + 1);
    return this.write(cart, storeId);
  }

  /** Reads the store's cart anew; a failure, such as no cart at all, is answered as a value and changes nothing. */
  async updateCountItems(storeId = this.globalVars.storeId): Promise<unknown> {
    const before = this.changesOf(storeId);
    try {
      const cart = await firstValueFrom(this.api.getCart(true, storeId));
      if (this.changesOf(storeId) === before) await this.write(cart, storeId);
      return cart;
    } catch (error) {
      return error;
    }
  }

  private async write(cart: Order | EmptyCart | null, storeId: StoreId | undefined): Promise<void> {
    const order = cart && 'orderItem' in cart && cart.orderItem?.length ? cart : null;
    // The shopper may have changed the chain meanwhile.
    if (String(storeId) === String(this.globalVars.storeId)) this.globalVars.cartItem = order;
    if (order) await this.storage.set(`cart-${storeId}`, order);
    else await this.storage.remove(`cart-${storeId}`);
  }

  private changesOf(storeId: StoreId | undefined): number {
    return this.changes.get(String(storeId)) ?? 0;
  }
}
