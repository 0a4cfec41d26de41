import type { FastifyInstance } from 'fastify';
import { content } from './content.ts';
import { search } from './search.ts';

/** One file for each domain's routes; a new one is registered here. */
export async function routes(server: FastifyInstance): Promise<void> {
  content(server);
  search(server);
}
