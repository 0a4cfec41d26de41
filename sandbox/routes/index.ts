import type { FastifyInstance } from 'fastify';
import { addresses } from './addresses.ts';
import { cart } from './cart.ts';
import { catalogue } from './catalogue.ts';
import { content } from './content.ts';
import { map } from './map.ts';
import { news } from './news.ts';
import { pagesOfTheSite } from './pages.ts';
import { people } from './people.ts';
import { search } from './search.ts';
import { stores } from './stores.ts';
import { webUsers } from './web-users.ts';
import { wishlists } from './wishlists.ts';

/** One file for each domain's routes; a new one is registered here. */
export async function routes(server: FastifyInstance): Promise<void> {
  addresses(server);
  cart(server);
  catalogue(server);
  content(server);
  map(server);
  news(server);
  pagesOfTheSite(server);
  people(server);
  search(server);
  stores(server);
  webUsers(server);
  wishlists(server);
}
