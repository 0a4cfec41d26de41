import { computed, inject, Injectable, signal } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { ChainProvider } from '@services/shop/chain';
import { newestFirst, OrderHistory } from '@services/shop/order-history';
import { firstValueFrom } from 'rxjs';

const MOST = 3;

/** The newest orders of both chains together. One chain that can't be had hides nothing of the other. */
@Injectable()
export class LatestOrders {
  private readonly chains = inject(ChainProvider);
  private readonly history = inject(OrderHistory);

  /** By store id; null when they could not be had. */
  private readonly found = signal<Record<string, Order[] | null>>({});
  private readonly loading = signal(true);
  private latest = 0;

  readonly list = computed(() =>
    newestFirst(this.chains.choices().flatMap(({ storeId }) => this.found()[storeId] ?? [])).slice(0, MOST),
  );
  /** The chains whose orders are missing from the list. */
  readonly missing = computed(() => this.chains.choices().filter(({ storeId }) => this.found()[storeId] === null));
  readonly state = computed(() => {
    if (this.list().length) return 'shown';
    if (this.loading()) return 'loading';
    return this.missing().length ? 'failed' : 'empty';
  });
  readonly missingState = computed(() => (this.loading() ? 'loading' : 'failed'));

  /** Loads what isn't there yet, or everything anew. Answers the failures. */
  async load(anew = false): Promise<unknown[]> {
    const mine = ++this.latest;
    const before = anew ? {} : this.found();
    const failures: unknown[] = [];
    this.loading.set(true);
    const answers = this.chains.choices().map(async ({ storeId }) => {
      const orders =
        before[storeId] ??
        (await firstValueFrom(this.history.page(storeId, 1, MOST)).catch((failure) => void failures.push(failure)));
      return [storeId, orders ?? null] as const;
    });
    const found = Object.fromEntries(await Promise.all(answers));
    if (mine !== this.latest) return [];
    this.found.set(found);
    this.loading.set(false);
    return failures;
  }
}
