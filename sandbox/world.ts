import type { FastifyRequest } from 'fastify';
import type { Wishlist } from '../src/services/api/records/wishlist.ts';
import { wallets } from './data/coupons.ts';
import { dictionary } from './data/dictionary.ts';
import { favouriteProducts } from './data/favourites.ts';
import { savedCards } from './data/saved-cards.ts';
import { Carts } from './state/carts.ts';
import { Club } from './state/club.ts';
import { Orders } from './state/orders.ts';
import { People } from './state/people.ts';
import { WebUsers } from './state/web-users.ts';

/** A card payment at the bank, from the first request on. */
export interface BankSession {
  cardNumber?: string;
  securityCode?: string;
  amount?: number;
  /** The customer has said yes on the bank's page. */
  allowed?: boolean;
}

/** All that the servers remember. A reset begins it anew from the sample data. */
export class World {
  dictionary: Record<string, string> = { ...dictionary };
  people = new People();
  carts = new Carts();
  orders = new Orders(this.people);
  club = new Club();
  savedCards = structuredClone(savedCards);
  bankSessions = new Map<string, BankSession>();
  /** Coupon codes by customer. */
  wallets: Record<string, string[]> = structuredClone(wallets);
  /** What the app set up for a payment page, by its id. */
  gatewayConfigurations = new Map<string, object>();
  /** What was paid to store cards, by their holders' names. */
  paidOff: Record<string, number> = {};
  webUsers = new WebUsers();
  /** Ids of the interests that each user chose. */
  interests: Record<string, Set<number>> = {};
  /** By chain and customer. */
  wishlists: Record<string, Wishlist[]> = structuredClone(favouriteProducts);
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
