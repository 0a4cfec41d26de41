/*
 * Fills in the answers to the news, banner and interest topics, and registers the HTTP routes
 * beside them. A topic request arrives at one POST route, which hands the topic and its payload to
 * `answerTopic`. The interests that a user has chosen live in the world, and the three interest
 * topics share them through `chosen`.
 */
import type { FastifyInstance } from 'fastify';
import { articles, banners, fences, interests } from '../data/news.ts';
import { distance, shops } from '../data/physical-stores.ts';
import { answerTopic, topicAnswers } from '../topics.ts';
import { world } from '../world.ts';

/**
 * Spread into the answers or returned as it is, so no answer may change this shared object.
 */
const ok = { header: 200, STATUS_CODE: 200 };

/** The web services' news, banners, interests, geofences and pictures of the chains. */
export function news(server: FastifyInstance): void {
  const base = '/webapp/api/v1';

  topicAnswers['WEBAPP/NOTICIAS_CMS_APP/LISTADO'] = ({ ubicacion, limit, page: number }) => {
    // A missing, zero or unreadable limit becomes 20, and such a page number becomes 1. With limit
    // 10 and page 3, `start` is 20 and the articles at index 20 to 29 are returned. A page past
    // the end gives an empty list.
    const size = Number(limit) || 20;
    const start = ((Number(number) || 1) - 1) * size;
    const found = articles().filter((one) => !ubicacion || ubicacion === 'Global' || one.ubicacion === ubicacion);
    return { ...ok, data: { noticias: found.slice(start, start + size) } };
  };
  topicAnswers['WEBAPP/NOTICIAS_CMS_APP/NOTICIA'] = ({ noticia_id }) => {
    // Both ids are compared as text, so the payload may hold a number or a string.
    const found = articles().find(({ id }) => `${id}` === `${noticia_id}`);
    return found ? { ...ok, data: found } : { header: 404, data: null };
  };
  topicAnswers['WEBAPP/LISTADO_ATTRACTIONS'] = ({ ubicacion }) => ({
    ...ok,
    data: { attractions: banners(`${ubicacion}`) },
  });

  // Creates the set on first use, with interest 1 already chosen. A user who removes every
  // interest keeps an empty set, which `??=` doesn't replace, so interest 1 doesn't come back.
  const chosen = (userId: unknown) => (world().interests[`${userId}`] ??= new Set([1]));
  topicAnswers['WEBAPP/LISTADO_INTERESES_USUARIO'] = ({ user_id }) => ({
    ...ok,
    data: {
      intereses: interests
        .filter(({ id }) => chosen(user_id).has(id))
        .map(({ id, nombre }) => ({ interes_id: id, interes: nombre })),
    },
  });
  topicAnswers['WEBAPP/AGREGAR_INTERES'] = ({ user_id, interes_id }) => {
    // The set holds numbers, like the ids in `interests`. An id added as text would never match in
    // the list above.
    chosen(user_id).add(Number(interes_id));
    return ok;
  };
  topicAnswers['WEBAPP/ELIMINAR_INTERESES'] = ({ user_id, interes_id }) => {
    chosen(user_id).delete(Number(interes_id));
    return ok;
  };

  server.post<{ Body: { topic: string; payload: Record<string, unknown> } }>(
    `${base}/peticiones/webapp`,
    async ({ body }) => answerTopic(body.topic, body.payload),
  );
  server.get(`${base}/intereses`, async () => ({ ...ok, data: { intereses: interests } }));
  server.get(`${base}/configuraciones`, async () => ({
    data: {
      kz_logo: 'assets/img/quenforta-logo-blanco.svg',
      kzstreet_logo: 'assets/img/kzstreet-logo-blanco.svg',
      kz_1256: '/img/cadenas/quenforta.webp',
      kzstreet_1256: '/img/cadenas/kzstreet.webp',
    },
  }));
  // Only shops closer than 50, as `distance` measures it, become fences. The coordinates come from
  // the path as text and are converted first. Each shop must have at least one description, as its
  // name is taken from there.
  server.get<{ Params: { lat: string; lng: string } }>(`${base}/geofence/:lat/:lng`, async ({ params }) =>
    fences(
      shops
        .filter((shop) => distance(shop, Number(params.lat), Number(params.lng)) < 50)
        .map((shop) => ({
          name: shop.Description![0]!.displayStoreName,
          latitude: Number(shop.latitude),
          longitude: Number(shop.longitude),
        })),
    ),
  );
  server.post(`${base}/notificaciones/disponibilidad`, async () => ({ ...ok, message: 'Te avisaremos' }));
}
