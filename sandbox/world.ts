import type { FastifyRequest } from 'fastify';
import type { Wishlist } from '../src/services/api/records/wishlist.ts';
import { dictionary } from './data/dictionary.ts';
import { Carts } from './state/carts.ts';
import { People } from './state/people.ts';
import { WebUsers } from './state/web-users.ts';

/** All that the servers remember. A reset begins it anew from the sample data. */
export class World {
  dictionary: Record<string, string> = { ...dictionary };
  people = new People();
  carts = new Carts();
  webUsers = new WebUsers();
  /** Ids of the interests that each user chose. */
  interests: Record<string, Set<number>> = {};
  /** By chain and customer. */
  wishlists: Record<string, Wishlist[]> = {};
  /** For whatever needs an id of its own. */
  nextId = 5000001;
}

let current = new World();

export const world = (): World => current;
export const resetWorld = (): void => {
  current = new World();
};

/** The customer or guest that a call's headers name; without a valid session the call is refused. */
export const callerOf = (request: FastifyRequest): string => current.people.userIdOf(request.headers);
