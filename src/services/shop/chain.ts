import { computed, ElementRef, inject, Injectable } from '@angular/core';
import { ApiCommerceProvider } from '@services/api/commerce';
import { ApiResourcesProvider } from '@services/api/resources';
import { type Chain, chainOf, chains, mainChain } from '@services/foundation/chains';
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
  /** The chain of the store home. From there, the customer may visit pages of the other one. */
  chosen?: Chain;
  readonly emptyPicture = computed(() => (this.current() ?? mainChain).empty);

  /**
   * Switches the whole app to the chain with this id, which the customer has chosen. If there is no such chain, changes
   * nothing and returns false.
   */
  switchTo(id: unknown): boolean {
    if (!this.enter(id)) return false;
    this.chosen = this.current();
    return true;
  }
  private enter(id: unknown): boolean {
    const chosen = chainOf(id);
    if (!chosen) return false;
    this.globalVars.storeId = this.commerce.storeId = this.api.storeId = chosen.storeId;
    this.globalVars.reloadContent = true;
    for (const chain of chains) document.body.classList.toggle(`chain-${chain.name}`, chain === chosen);
    return true;
  }

  /** Switches to the chain of something that the user opens, such as an order, and loads the cart of that chain. */
  follow(id: unknown): void {
    if (this.enter(id)) void this.cart.updateCountItems();
  }

  /**
   * Call this when a page of that chain becomes visible again, because pages on top of it may have switched to the
   * other chain.
   */
  returnTo(id: unknown): void {
    if (String(id) !== String(this.globalVars.storeId)) this.follow(id);
  }
}

/**
 * Call this in a page's constructor. Whenever the customer comes back to the page, the app returns to the chain in which
 * the page was opened or, if they have chosen another since then, to that one.
 */
export function keepToChain(): void {
  const chain = inject(ChainProvider);
  const page = inject<ElementRef<Element>>(ElementRef).nativeElement;
  const { chosen } = chain;
  const opened = chain.current();
  page.addEventListener('ionViewWillEnter', () =>
    chain.returnTo((chain.chosen === chosen ? opened : chain.chosen)?.storeId),
  );
}
