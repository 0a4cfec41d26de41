import { inject, Injectable, Injector } from '@angular/core';
import { DeepLinks } from '@platform/deep-links';
import type { UnfinishedPurchases } from './unfinished-purchases';

/** Like `UnfinishedPurchases`, for the first pages: it loads the code for payments only when it's needed. */
@Injectable({ providedIn: 'root' })
export class PurchaseNews {
  private readonly injector = inject(Injector);

  constructor() {
    // Aplazo may accept long after its page was left. Its link can even start the app.
    inject(DeepLinks).links.subscribe(async (link) => {
      if (link.includes('aplazo')) await (await this.load()).hear(link);
    });
  }

  async settle(...scope: Parameters<UnfinishedPurchases['settle']>): Promise<boolean> {
    return (await this.load()).settle(...scope);
  }

  private async load(): Promise<UnfinishedPurchases> {
    const { UnfinishedPurchases } = await import('./unfinished-purchases');
    return this.injector.get(UnfinishedPurchases);
  }
}
