import type { FastifyInstance } from 'fastify';
import { socialAccounts } from '../../src/platform/social-accounts.ts';

/** The social network's record of who has signed in with it on the pretend phone. */
export function social(server: FastifyInstance): void {
  server.get<{ Querystring: { access_token?: string } }>('/graph/v13.0/me', async ({ query }, reply) => {
    const account = socialAccounts.find(({ id }) => query.access_token === `sandbox-${id}`);
    return account ?? reply.code(400).send({ error: { message: 'Invalid OAuth access token.' } });
  });
  server.get('/graph/:id/picture', (_request, reply) => reply.sendFile('noticias/musica.webp'));
}
