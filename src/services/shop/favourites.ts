import { inject, Injectable } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import type { Wishlist, WishlistItem, WishlistsAnswer } from '@services/api/records/wishlist';
import { ApiResourcesProvider } from '@services/api/resources';
import { chainOf } from '@services/foundation/chains';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom } from 'rxjs';

type Sku = Pick<CatalogEntryView, 'uniqueID' | 'partNumber'>;

/** Whether the item of a wish list is this size of a product. */
export const isFavourite = ({ productId, partNumber }: WishlistItem, sku: Sku): boolean =>
  (!!productId && productId === sku.uniqueID) || (!!partNumber && partNumber === sku.partNumber);

/**
 * The favourite products of a chain. They are in the customer's wish list whose name is the dictionary's
 * `wishlist-app`.
 */
@Injectable({ providedIn: 'root' })
export class FavouritesProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly translate = inject(TranslateProvider);

  /** Returns the list, or null if the customer has none yet. */
  async read(storeId: StoreId): Promise<Wishlist | null> {
    const answer = await firstValueFrom(this.api.findWishlist(storeId)).catch((failure) => {
      if (failure?.status === 404) return null;
      throw failure;
    });
    return this.named(answer);
  }

  /** Adds this size and returns the list. */
  async add(sku: Sku, storeId: StoreId): Promise<Wishlist | null> {
    const list = await this.read(storeId);
    if (list?.item?.some((item) => isFavourite(item, sku))) return list;
    const byId = chainOf(storeId)?.favouritesBy === 'productId';
    const key = byId ? { productId: sku.uniqueID } : { partNumber: sku.partNumber };
    const item = [{ ...key, quantityRequested: '1' }];
    const change = list
      ? this.api.updateWishlist(list.externalIdentifier, item, storeId)
      : this.api.createWishlist({ descriptionName: this.name(), item }, storeId);
    return this.named(await firstValueFrom(change));
  }

  /** Removes this size and returns the list. */
  async remove(sku: Sku, storeId: StoreId): Promise<Wishlist | null> {
    const list = await this.read(storeId);
    const gone = list?.item?.filter((item) => isFavourite(item, sku)).map((item) => item.giftListItemID);
    if (!list || !gone?.length) return list;
    return this.named(await firstValueFrom(this.api.deleteWishlist(list.externalIdentifier, gone, storeId)));
  }

  private name(): string {
    return this.translate.instant('wishlist-app');
  }
  private named(answer: WishlistsAnswer | null): Wishlist | null {
    return answer?.GiftList?.find(({ descriptionName }) => descriptionName === this.name()) ?? null;
  }
}
