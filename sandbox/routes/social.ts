import type { FastifyInstance } from 'fastify';

/** The social network's record of who signs in with it: nobody whom the shop knows yet. */
export function social(server: FastifyInstance): void {
  server.get('/graph/v13.0/me', async () => ({
    id: '102030405060',
    first_name: 'Sofía',
    last_name: 'Nava Cruz',
    email: 'sofia@social.example',
  }));
  server.get('/graph/:id/picture', (_request, reply) => reply.sendFile('noticias/musica.webp'));
}
