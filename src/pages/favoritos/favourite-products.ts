import { computed, inject, Injectable, signal } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { type ChainChoice, ChainProvider } from '@services/shop/chain';
import { FavouritesProvider } from '@services/shop/favourites';
import { firstValueFrom } from 'rxjs';

export interface FavouriteProduct {
  chain: ChainChoice;
  entry: CatalogEntryView;
}

/** The favourite products of both chains, the main chain's first. One chain that can't be had hides nothing of the other. */
@Injectable()
export class FavouriteProducts {
  private readonly api = inject(ApiResourcesProvider);
  private readonly chains = inject(ChainProvider);
  private readonly favourites = inject(FavouritesProvider);

  /** By store id; null when they could not be had. */
  private readonly found = signal<Record<string, CatalogEntryView[] | null> | null>(null);

  readonly list = computed<FavouriteProduct[]>(() =>
    this.chains.choices().flatMap((chain) => (this.found()?.[chain.storeId] ?? []).map((entry) => ({ chain, entry }))),
  );
  readonly missing = computed(() => this.chains.choices().filter(({ storeId }) => this.found()?.[storeId] === null));
  readonly state = computed(() => {
    if (!this.found()) return 'loading';
    if (this.missing().length) return this.missing().length === this.chains.choices().length ? 'failed' : 'shown';
    return this.list().length ? 'shown' : 'empty';
  });

  /** Loads what isn't there yet, or everything anew. Answers the failures. */
  async load(anew = false): Promise<unknown[]> {
    const before = anew ? null : this.found();
    const failures: unknown[] = [];
    const answers = this.chains.choices().map(async ({ storeId }) => {
      const entries = before?.[storeId] ?? (await this.read(storeId).catch((failure) => void failures.push(failure)));
      return [storeId, entries ?? null] as const;
    });
    this.found.set(Object.fromEntries(await Promise.all(answers)));
    return failures;
  }

  /** Takes it off the customer's list; `drop` then takes it from the screen. */
  async remove({ chain, entry }: FavouriteProduct): Promise<true> {
    await this.favourites.remove(entry, chain.storeId);
    return true;
  }
  drop({ chain: { storeId }, entry }: FavouriteProduct): void {
    this.found.update((found) => ({
      ...found,
      [storeId]: (found?.[storeId] ?? []).filter((other) => other !== entry),
    }));
  }

  private async read(storeId: string): Promise<CatalogEntryView[]> {
    const list = await this.favourites.read(storeId);
    const ids = new Set(list?.item?.flatMap(({ productId }) => productId || []));
    if (!ids.size) return [];
    const answer = await firstValueFrom(this.api.findProductsByIds([...ids], storeId)).catch((failure) => {
      if (failure?.status === 404) return null;
      throw failure;
    });
    return answer?.catalogEntryView ?? [];
  }
}
