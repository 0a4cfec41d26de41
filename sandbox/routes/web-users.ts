import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { pushMessages } from '../data/push-messages.ts';
import { topicAnswers } from '../topics.ts';
import { world } from '../world.ts';

interface Asked {
  Params: { user: string; kind: string; item: string };
  Body: { item_id: number | string; store_id?: string };
}

/** The web services' users with their favourites, the app's log, and the push service's list of messages. */
export function webUsers(server: FastifyInstance): void {
  const base = '/webapp/api/v1';

  topicAnswers['WEBAPP/USUARIOSV9/ALTA'] = ({ user_id, authorization_basic, foto_perfil }) => {
    const users = world().webUsers;
    const text = (value: unknown) => (typeof value === 'string' ? value : undefined);
    users.register(`${user_id}`, { credential: text(authorization_basic), photo: text(foto_perfil) });
    const photo = users.photo(`${user_id}`);
    // The photo of a social account is a URL, not Base64.
    const perfil = photo && !photo.startsWith('http') ? [{ base64: photo }] : [];
    return { header: 200, STATUS_CODE: 200, user_id, imagenes: { foto: { perfil } } };
  };

  const favourites = (request: FastifyRequest, reply: FastifyReply, answer: (kind: string) => unknown) => {
    const { user, kind } = request.params as Asked['Params'];
    if (!world().webUsers.owns(user, request.headers.authorization)) {
      return reply.code(401).send({ header: 401, message: 'Credencial no válida' });
    }
    return { header: 200, message: answer(kind) };
  };
  server.get<Asked>(`${base}/:user/favoritos/:kind`, async (request, reply) =>
    favourites(request, reply, (kind) => ({ favoritos: world().webUsers.favouritesOf(request.params.user, kind) })),
  );
  server.post<Asked>(`${base}/:user/favoritos/:kind`, async (request, reply) =>
    favourites(request, reply, (kind) => {
      const list = world().webUsers.favouritesOf(request.params.user, kind);
      const { item_id, store_id } = request.body;
      if (!list.some((one) => `${one.item_id}` === `${item_id}`)) list.push({ item_id, store_id });
      return 'Agregado';
    }),
  );
  server.delete<Asked>(`${base}/:user/favoritos/:kind/:item`, async (request, reply) =>
    favourites(request, reply, (kind) => {
      const list = world().webUsers.favouritesOf(request.params.user, kind);
      const place = list.findIndex(({ item_id }) => `${item_id}` === request.params.item);
      if (place >= 0) list.splice(place, 1);
      return 'Eliminado';
    }),
  );

  server.get(`${base}/config_log.json`, async () => ({ level: 'info', console: false }));
  server.post(`${base}/log`, async () => ({}));

  server.get<{ Querystring: { limit?: string; offset?: string } }>('/push/api/v1/notifications', async ({ query }) => {
    const [limit, offset] = [Number(query.limit) || 50, Number(query.offset) || 0];
    const all = pushMessages();
    return { total_count: all.length, offset, limit, notifications: all.slice(offset, offset + limit) };
  });
}
