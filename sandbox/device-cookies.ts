import type { FastifyInstance } from 'fastify';

/** The pretend phone's cookie jar sends and takes its cookies in headers of its own. */
export function deviceCookies(server: FastifyInstance): void {
  server.addHook('onRequest', async (request) => {
    const cookies = request.headers['x-device-cookie'];
    if (typeof cookies === 'string') request.headers.cookie = cookies;
  });
  server.addHook('onSend', async (_request, reply) => {
    const cookies = reply.getHeader('set-cookie');
    if (!cookies) return;
    const pairs = [cookies].flat().map((cookie) => String(cookie).split(';')[0]);
    reply.removeHeader('set-cookie').header('X-Device-Set-Cookie', pairs.join('; '));
  });
}
