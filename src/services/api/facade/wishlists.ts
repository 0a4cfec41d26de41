/*
 * Reads and changes wishlists, and adds catalogue products to the items of a list chosen by name.
 * Each change waits for its own request and then reloads through `findWishlist`, so callers get
 * the server's new state in the form that a read returns. A failed change skips the reload.
 */
import { catchError, forkJoin, map, type Observable, of, switchMap, throwError } from 'rxjs';
import type { StoreId } from '../records/store';
import type { NewWishlist, NewWishlistItem, Wishlist, WishlistsAnswer } from '../records/wishlist';
import { catalogueOperations } from './catalogue';
import type { ApiFrame } from './frame';

export function wishlistsOperations(api: ApiFrame) {
  const { commerce } = api;
  const { findProductsByIds } = catalogueOperations(api);

  /** Returns all lists or, with `listName`, only that list with its products. Fails with null when it is missing. */
  function findWishlist(storeId?: StoreId | null, listName?: string | null): Observable<WishlistsAnswer | null> {
    return api.checked(() =>
      commerce.findWishlist(storeId).pipe(
        switchMap((answer) => {
          if (!listName) return of(answer);
          const list = answer?.GiftList?.find((each) => each.descriptionName === listName);
          return list ? withProducts(list, answer!, storeId) : throwError(() => null);
        }),
      ),
    );
  }

  function withProducts(
    list: Wishlist,
    answer: WishlistsAnswer,
    storeId?: StoreId | null,
  ): Observable<WishlistsAnswer> {
    const items = list.item ?? [];
    // `|| []` drops missing and empty ids: "10", undefined and "" give just ["10"]. Items with
    // only a part number add nothing here, but can still match a product below.
    const ids = items.flatMap((item) => item.productId || []);
    if (!ids.length) return of(answer);
    // A failed product request is reduced to null, the same failure as for a missing list.
    return findProductsByIds(ids, storeId).pipe(
      catchError(() => throwError(() => null)),
      map((found) => ({
        ...answer,
        GiftList: [
          {
            ...list,
            item: items.map((item) => {
              const product = found.catalogEntryView?.find(
                (each) => each.uniqueID === item.productId || each.partNumber === item.partNumber,
              );
              // An item matched by part number takes over the product's id. Items without a match
              // stay in the list unchanged.
              return product ? { ...item, catalogEntryView: product, productId: product.uniqueID } : item;
            }),
          },
        ],
      })),
    );
  }

  return {
    findWishlist,
    createWishlist(
      list: NewWishlist,
      storeId?: StoreId | null,
      listName?: string | null,
    ): Observable<WishlistsAnswer | null> {
      return api.checked(() =>
        commerce.createWishlist(list, storeId).pipe(switchMap(() => findWishlist(storeId, listName))),
      );
    },
    /** Adds items to a list. */
    updateWishlist(
      wishlistId: string,
      item: NewWishlistItem[],
      storeId?: StoreId | null,
      listName?: string | null,
    ): Observable<WishlistsAnswer | null> {
      return api.checked(() =>
        commerce.updateWishlist({ wishlistId, item }, storeId).pipe(switchMap(() => findWishlist(storeId, listName))),
      );
    },
    /** Removes items from a list. */
    deleteWishlist(
      wishlistId: string,
      itemIds: string[],
      storeId?: StoreId | null,
      listName?: string | null,
    ): Observable<WishlistsAnswer | null> {
      // `forkJoin` waits until the removals have all completed, so two ids cause two deletions but
      // one reload. If one fails, there is no reload, though others may have succeeded. It needs
      // at least one id: with an empty array it completes without emitting a value.
      return api.checked(() =>
        forkJoin(itemIds.map((itemId) => commerce.deleteWishlist(wishlistId, itemId, storeId))).pipe(
          switchMap(() => findWishlist(storeId, listName)),
        ),
      );
    },
  };
}
