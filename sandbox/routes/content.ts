import type { FastifyInstance } from 'fastify';
import { world } from '../world.ts';

/** The web services: dictionary, menus, versions, news, banners, log. */
export function content(server: FastifyInstance): void {
  server.get('/webapp/api/v1/diccionarios', async () => ({ data: { diccionarios: world().dictionary } }));
}
