import { inject, Injectable, Injector } from '@angular/core';
import type { UnfinishedPurchases } from './unfinished-purchases';

/** Like `UnfinishedPurchases`, for the first pages: it loads the code for payments only when it's needed. */
@Injectable({ providedIn: 'root' })
export class PurchaseNews {
  private readonly injector = inject(Injector);

  async settle(...scope: Parameters<UnfinishedPurchases['settle']>): Promise<boolean> {
    const { UnfinishedPurchases } = await import('./unfinished-purchases');
    return this.injector.get(UnfinishedPurchases).settle(...scope);
  }
}
