/*
 * Answers map requests from local data, with no outside map service. The search and the position
 * request belong together: the search gives each city its place in `cities`, counted from 1, as
 * `place_id`, and the position request turns that number back into an index.
 */
import type { FastifyInstance } from 'fastify';
import { fold } from '../data/catalogue/search.ts';
import { tile } from '../data/city/plan.ts';
import { cities } from '../data/physical-stores.ts';

interface Asked {
  Params: { z: string; x: string; y: string };
  Querystring: { text?: string; id?: string };
}

/** The map service: its tiles, a search for cities by the start of their name, and a city's position. */
export function map(server: FastifyInstance): void {
  // `parseInt` reads just the leading digits of the last part of the path, so "12.svg" gives 12
  // where `Number` would give NaN.
  server.get<Asked>('/map/tiles/:z/:x/:y', async ({ params }, reply) =>
    reply
      .type('image/svg+xml')
      .header('Cache-Control', 'public, max-age=86400')
      .send(tile(Number(params.x), parseInt(params.y, 10), Number(params.z))),
  );
  server.get<Asked>('/map/places', async ({ query }) => {
    const typed = fold(query.text ?? '').trim();
    // The check of `typed` is needed because every string starts with the empty one: without it,
    // an empty search would return cities.
    const found = cities.flatMap(({ description }, index) =>
      typed && fold(description).startsWith(typed) ? { description, place_id: `${index + 1}` } : [],
    );
    return { status: found.length ? 'OK' : 'ZERO_RESULTS', predictions: found.slice(0, 5) };
  });
  server.get<Asked>('/map/place', async ({ query }) => {
    // The id "3" reads index 2. A missing or unknown id finds no city and gives an empty list.
    const city = cities[Number(query.id) - 1];
    return { results: city ? [{ location: { lat: city.lat, lng: city.lng } }] : [] };
  });
}
