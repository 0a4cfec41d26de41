import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import { firstValueFrom } from 'rxjs';
import { GlobalVarsProvider } from '@services/foundation/global-vars';

/** The open cart of each store: the current store's on the screens, every store's kept on the phone. */
@Injectable({ providedIn: 'root' })
export class OpenCartProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly storage = inject(KeyValueStorage);

  /** Reads the store's cart anew; a failure, such as no cart at all, is answered as a value. */
  async updateCountItems(storeId = this.globalVars.storeId): Promise<unknown> {
    try {
      const cart = await firstValueFrom(this.api.getCart(true, storeId));
      // The shopper may have changed the chain meanwhile: this cart belongs to the one it was asked for.
      if (String(storeId) === String(this.globalVars.storeId)) this.globalVars.cartItem = cart;
      await this.storage.set(`cart-${storeId}`, cart);
      return cart;
    } catch (error) {
      return error;
    }
  }
}
