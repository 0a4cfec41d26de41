/*
 * Gathers the route modules into one function, so that the server needs just this one to answer
 * their requests. The modules are called one after another, in alphabetical order, with the same
 * Fastify instance, and nothing is awaited between them. `news`, `search` and `storeCredit` also
 * fill the shared `topicAnswers` table during their call, so topic requests can find those answers
 * only after this function has run.
 */
import type { FastifyInstance } from 'fastify';
import { addresses } from './addresses.ts';
import { bankCard } from './bank-card.ts';
import { cart } from './cart.ts';
import { catalogue } from './catalogue.ts';
import { club } from './club.ts';
import { content } from './content.ts';
import { coupons } from './coupons.ts';
import { gateways } from './gateways.ts';
import { map } from './map.ts';
import { news } from './news.ts';
import { orders } from './orders.ts';
import { pagesOfTheSite } from './pages.ts';
import { payments } from './payments.ts';
import { people } from './people.ts';
import { search } from './search.ts';
import { social } from './social.ts';
import { storeCredit } from './store-credit.ts';
import { stores } from './stores.ts';
import { webUsers } from './web-users.ts';
import { wishlists } from './wishlists.ts';

/** Registers the routes of all files in this folder. */
export async function routes(server: FastifyInstance): Promise<void> {
  addresses(server);
  bankCard(server);
  cart(server);
  catalogue(server);
  club(server);
  content(server);
  coupons(server);
  gateways(server);
  map(server);
  news(server);
  orders(server);
  pagesOfTheSite(server);
  payments(server);
  people(server);
  search(server);
  social(server);
  storeCredit(server);
  stores(server);
  webUsers(server);
  wishlists(server);
}
