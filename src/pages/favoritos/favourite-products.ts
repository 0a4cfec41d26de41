import { computed, inject, Injectable } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { type Chain, chains } from '@services/foundation/chains';
import { ChainLists } from '@services/shop/chain-lists';
import { FavouritesProvider } from '@services/shop/favourites';
import { firstValueFrom } from 'rxjs';

export interface FavouriteProduct {
  chain: Chain;
  entry: CatalogEntryView;
}

/** The favourite products of both chains. */
@Injectable()
export class FavouriteProducts extends ChainLists<CatalogEntryView> {
  private readonly api = inject(ApiResourcesProvider);
  private readonly favourites = inject(FavouritesProvider);
  readonly list = this.entries;
  readonly state = computed(() => {
    if (this.list().length) return 'shown';
    if (this.loading()) return 'loading';
    if (this.missing().length === chains.length) return 'failed';
    return this.missing().length ? 'shown' : 'empty';
  });

  /** Removes the product from the customer's favourites. Call `drop` afterwards to remove it from the screen. */
  async remove({ chain, entry }: FavouriteProduct): Promise<true> {
    await this.favourites.remove(entry, chain.storeId);
    return true;
  }

  protected async read(storeId: string): Promise<CatalogEntryView[]> {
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
