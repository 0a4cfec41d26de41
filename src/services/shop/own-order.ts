import { inject } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { thisPage } from '@services/foundation/this-page';
import { ChainProvider } from './chain';

/**
 * For a page on the way to the till, each time it comes into view. On pages over it the app may have gone to the other
 * chain: it comes back to that of the order. Or a guest has signed in, who has another cart now: then the page goes.
 */
export function keepToOwnOrder(): (order: Order | null) => void {
  const chain = inject(ChainProvider);
  const globalVars = inject(GlobalVarsProvider);
  const page = thisPage();
  const { logged } = globalVars;
  return (order) => {
    if (globalVars.logged === logged) chain.returnTo(order?.storeUniqueID);
    else void page.back();
  };
}
