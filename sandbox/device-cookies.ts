import type { FastifyInstance } from 'fastify';

/**
 * The pretend phone keeps its cookies itself, as a real one does. Browsers don't let a page send or read the standard
 * cookie headers, so it uses `X-Device-Cookie` and `X-Device-Set-Cookie`.
 */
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
