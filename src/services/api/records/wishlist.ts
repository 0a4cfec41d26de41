import type { CatalogEntryView } from './catalogue';

/** The main chain identifies an item by `productId`, the second chain by `partNumber`. */
export interface NewWishlistItem {
  productId?: string;
  partNumber?: string;
  quantityRequested: string;
}

export interface WishlistItem extends NewWishlistItem {
  giftListItemID: string;
  /** Added by the facade. */
  catalogEntryView?: CatalogEntryView;
}

export interface Wishlist {
  /** The id used in requests. */
  externalIdentifier: string;
  descriptionName: string;
  storeName?: string;
  item?: WishlistItem[];
}

export interface WishlistsAnswer {
  GiftList?: Wishlist[];
}

export interface NewWishlist {
  descriptionName: string;
  item: NewWishlistItem[];
}
