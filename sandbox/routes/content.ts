import type { FastifyInstance } from 'fastify';
import { world } from '../world.ts';

/** The web services: dictionary, menus, versions, log. */
export function content(server: FastifyInstance): void {
  server.get('/webapp/api/v1/diccionarios', async ({ host }) => ({
    data: { diccionarios: dictionaryFor(`http://${host}`) },
  }));
}

/** The dictionary with the sandbox's own address in its texts. */
export const dictionaryFor = (origin: string): Record<string, string> =>
  Object.fromEntries(
    Object.entries(world().dictionary).map(([key, text]) => [key, text.replaceAll('{origin}', origin)]),
  );
