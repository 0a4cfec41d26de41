import { inject } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { thisPage } from '@services/foundation/this-page';
import { ChainProvider } from './chain';

/**
 * For pages of the checkout. Call the returned function each time the page becomes visible. If pages on top of it have
 * switched to the other chain, it switches back to the chain of the order. If a guest has signed in, they now have
 * another cart, so it leaves the page and returns false.
 */
export function keepToOwnOrder(): (order: Order | null) => boolean {
  const chain = inject(ChainProvider);
  const globalVars = inject(GlobalVarsProvider);
  const page = thisPage();
  const { logged } = globalVars;
  return (order) => {
    const isOwn = globalVars.logged === logged;
    if (isOwn) chain.returnTo(order?.storeUniqueID);
    else void page.back();
    return isOwn;
  };
}
