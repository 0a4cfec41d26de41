import compress from '@fastify/compress';
import formbody from '@fastify/formbody';
import serveStatic from '@fastify/static';
import Fastify, { type FastifyInstance } from 'fastify';
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { broker } from './broker.ts';
import { controls } from './controls.ts';
import { deviceCookies } from './device-cookies.ts';
import { Refusal } from './refusal.ts';
import { routes } from './routes/index.ts';

/** The first parts of all paths that the sandbox serves, such as "/wcs". `npm run dev` forwards them to it. */
export const served = new Set(['/mqtt']);

/** Plays every server that the app talks to, and serves the built app. */
export async function buildServer(appFolder = ''): Promise<FastifyInstance> {
  const server = Fastify({ logger: false, bodyLimit: 20 * 1024 * 1024, routerOptions: { maxParamLength: 500 } });
  server.addHook('onRoute', ({ url }) => void served.add(`/${url.split('/')[1]}`));
  await server.register(compress);
  await server.register(formbody);
  // Phones send the JSON content type even without a body, for example to remove a favourite. Fastify's own parser
  // refuses that.
  const json = server.getDefaultJsonParser('error', 'error');
  server.addContentTypeParser('application/json', { parseAs: 'string' }, (request, body, done) =>
    body ? json(request, body as string, done) : done(null, undefined),
  );

  server.setErrorHandler((error, _request, reply) => {
    if (!(error instanceof Refusal)) throw error;
    return reply.code(error.statusCode).send(error.answer);
  });
  controls(server);
  deviceCookies(server);
  await server.register(routes);
  broker(server);

  await server.register(serveStatic, { root: resolve('sandbox/public'), prefix: '/img/', maxAge: '1d' });
  if (existsSync(appFolder)) {
    await server.register(serveStatic, {
      root: resolve(appFolder),
      decorateReply: false,
      preCompressed: true,
      // Files with a hash in their name never change. All others, such as index.html, are checked for changes.
      setHeaders: (reply, path) =>
        void reply.header(
          'Cache-Control',
          /(-[\w-]{8}\.(css|js)|\.woff2)(\.br)?$/.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
        ),
    });
  }
  return server;
}
