import { computed, inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { ApiResourcesProvider } from '@services/api/resources';
import { chainOf, chains, mainChain } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { OpenCartProvider } from './open-cart';

/** The chain in which the customer is shopping, and how to switch to another. */
@Injectable({ providedIn: 'root' })
export class ChainProvider {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);

  /** Undefined until the customer has chosen a chain. */
  readonly current = computed(() => chainOf(this.globalVars.storeId));
  readonly emptyPicture = computed(() => (this.current() ?? mainChain).empty);

  /** Switches the whole app to the chain with this id. If there is no such chain, changes nothing and returns false. */
  switchTo(id: unknown): boolean {
    const chosen = chainOf(id);
    if (!chosen) return false;
    this.globalVars.storeId = this.commerce.storeId = this.api.storeId = chosen.storeId;
    this.globalVars.reloadContent = true;
    for (const chain of chains) document.body.classList.toggle(`chain-${chain.name}`, chain === chosen);
    return true;
  }

  /** Switches to the chain of something that the user opens, such as an order, and loads the cart of that chain. */
  follow(id: unknown): void {
    if (this.switchTo(id)) void this.cart.updateCountItems();
  }

  /**
   * Call this when a page of that chain becomes visible again, because pages on top of it may have switched to the
   * other chain.
   */
  returnTo(id: unknown): void {
    if (String(id) !== String(this.globalVars.storeId)) this.follow(id);
  }
}
