import { computed, inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { ApiResourcesProvider } from '@services/api/resources';
import { chainOf, chains, mainChain } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { OpenCartProvider } from './open-cart';

/** The chain that the customer is in, and how to switch to another. */
@Injectable({ providedIn: 'root' })
export class ChainProvider {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);

  /** None until the customer has chosen one. */
  readonly current = computed(() => chainOf(this.globalVars.storeId));
  readonly emptyPicture = computed(() => (this.current() ?? mainChain).empty);

  /** Puts the whole app into that chain. Any other id changes nothing and answers false. */
  switchTo(id: unknown): boolean {
    const chosen = chainOf(id);
    if (!chosen) return false;
    this.globalVars.storeId = this.commerce.storeId = this.api.storeId = chosen.storeId;
    this.globalVars.reloadContent = true;
    for (const chain of chains) document.body.classList.toggle(`chain-${chain.name}`, chain === chosen);
    return true;
  }

  /** Switches to the chain of something that is opened, such as an order, and reads the cart of that chain. */
  follow(id: unknown): void {
    if (this.switchTo(id)) void this.cart.updateCountItems();
  }

  /** Back on a page of that chain: on pages over it the app may have gone to the other one. */
  returnTo(id: unknown): void {
    if (String(id) !== String(this.globalVars.storeId)) this.follow(id);
  }
}
