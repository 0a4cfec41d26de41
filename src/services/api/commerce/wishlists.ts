/*
 * Reads, creates and changes the customer's wishlists. Reading needs no list id, but adding or
 * removing items does, so a caller gets the id from `findWishlist` first.
 */
import type { Observable } from 'rxjs';
import type { StoreId } from '../records/store';
import type { NewWishlist, NewWishlistItem, WishlistsAnswer } from '../records/wishlist';
import { type CommerceClient, path } from './client';

export function wishlistsResources(client: CommerceClient) {
  return {
    findWishlist(storeId?: StoreId | null): Observable<WishlistsAnswer | null> {
      return client._get({ url: 'wishlist/@self', storeId, auth: 'id' });
    },
    createWishlist(body: NewWishlist, storeId?: StoreId | null): Observable<unknown> {
      return client._post({ url: 'wishlist', storeId, auth: 'id' }, { body });
    },
    /** Adds items to a list. */
    updateWishlist(
      { wishlistId, ...body }: { wishlistId: string; item: NewWishlistItem[] },
      storeId?: StoreId | null,
    ): Observable<unknown> {
      // Destructuring has taken `wishlistId` out of `body`, so the id appears only in the URL and
      // just `item` is sent.
      return client._put({ url: path`wishlist/${wishlistId}?addItem=true`, storeId, auth: 'id' }, { body });
    },
    /** Removes one item from a list. */
    deleteWishlist(wishlistId: string, itemId: string, storeId?: StoreId | null): Observable<unknown> {
      // The URL names the list and only the `itemId` parameter names the item, so it must not be
      // dropped.
      return client._delete({ url: path`wishlist/${wishlistId}`, storeId, auth: 'id' }, { parameters: { itemId } });
    },
  };
}
