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

/** A card payment at the bank. Its fields are filled in one after the other. */
export interface BankSession {
  cardNumber?: string;
  securityCode?: string;
  amount?: number;
  /** True once the customer has authorised the payment on the bank's page. */
  allowed?: boolean;
}

/** Everything that the sandbox's servers store. A reset replaces it with a new one from the sample data. */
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
  /** Data that the app sends before it opens a payment page, by the id that it gets for them. */
  gatewayConfigurations = new Map<string, object>();
  /** Pesos paid off on store cards, by the card holder's name. */
  paidOff: Record<string, number> = {};
  webUsers = new WebUsers();
  /** Ids of the chosen interests, by user. */
  interests: Record<string, Set<number>> = {};
  /** The key is "<chain> <customer>". */
  wishlists: Record<string, Wishlist[]> = structuredClone(favouriteProducts);
  /** The next free id, for records of any kind. */
  nextId = 5000001;
}

let current = new World();

export const world = (): World => current;
export const resetWorld = (): void => {
  current = new World();
};

/** The user id of the customer or guest who sent the request. Throws a `Refusal` without a valid session. */
export const callerOf = (request: FastifyRequest): string => current.people.userIdOf(request.headers);
