import type { Wishlist } from '../src/services/api/records/wishlist.ts';
import { dictionary } from './data/dictionary.ts';

/** All that the servers remember. A reset begins it anew from the sample data. */
export class World {
  dictionary: Record<string, string> = { ...dictionary };
  /** Ids of the interests that each user chose. */
  interests: Record<string, Set<number>> = {};
  /** By chain and customer. */
  wishlists: Record<string, Wishlist[]> = {};
  /** For whatever needs an id of its own. */
  nextId = 5000001;
  /** Ends every open session; its next call fails with the key. */
  expireSessions(_errorKey: string): void {}
}

let current = new World();

export const world = (): World => current;
export const resetWorld = (): void => {
  current = new World();
};
