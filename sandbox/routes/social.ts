import type { FastifyInstance } from 'fastify';
import { socialAccounts } from '../../src/platform/social-accounts.ts';
import { socialAccount } from '../data/posts.ts';

/** The social network: the accounts that can sign in on the pretend phone, and the posts of the shops' accounts. */
export function social(server: FastifyInstance): void {
  server.get<{ Querystring: { access_token?: string } }>('/graph/v13.0/me', async ({ query }, reply) => {
    const account = socialAccounts.find(({ id }) => query.access_token === `sandbox-${id}`);
    return account ?? reply.code(400).send({ error: { message: 'Invalid OAuth access token.' } });
  });
  // The posts of another account. Its name is in `fields`, as "username(…)".
  server.get<{ Querystring: { fields?: string; access_token?: string } }>('/graph/:id', async (request, reply) => {
    const { fields = '', access_token } = request.query;
    const [, username = ''] = /username\(([\w.]+)\)/.exec(fields) ?? [];
    const [, after = ''] = /after\((\w+)\)/.exec(fields) ?? [];
    const account = access_token === 'sandbox' && socialAccount(username, after, `http://${request.host}`);
    return account ? { business_discovery: account } : reply.code(400).send({ error: { message: 'Invalid request.' } });
  });
  server.get('/graph/:id/picture', (_request, reply) => reply.sendFile('noticias/musica.webp'));
}
