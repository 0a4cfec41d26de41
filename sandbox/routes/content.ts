import type { FastifyInstance } from 'fastify';
import type { MenuItem } from '../../src/services/api/records/content.ts';
import { AppConstants } from '../../src/services/foundation/constants.ts';
import { appVersion } from '../data/app-version.ts';
import { topicAnswers } from '../topics.ts';
import { world } from '../world.ts';

/** The same menu that is built into the app. */
const menus: MenuItem[] = JSON.parse(AppConstants.DEFAULT_MENU_JSON);

/** The web services' dictionary, menu, app versions, position updates, and landing pages of QR codes. */
export function content(server: FastifyInstance): void {
  const base = '/webapp/api/v1';
  server.get(`${base}/diccionario`, async ({ host }) => ({
    data: { diccionarios: dictionaryFor(`http://${host}`) },
  }));
  server.get(`${base}/menus`, async () => ({ data: { menus } }));
  server.get(`${base}/versiones/:app`, async () => ({ data: ['4.1.0', appVersion] }));
  topicAnswers['WEBAPP/CMS_APP_UPDATE_LOCATION'] = () => ({ header: 200, STATUS_CODE: 200 });

  // Only QR codes that contain "promo" have a landing page.
  server.get<{ Querystring: { token?: string } }>('/qr/index.php/api/token_landing/:user/', async ({ host, query }) =>
    /promo/i.test(query.token ?? '') ? { error: 0, url: `http://${host}/webapp/paginas/promo` } : { error: 1 },
  );
}

/** The dictionary, with `{origin}` replaced by the sandbox's own address. */
export const dictionaryFor = (origin: string): Record<string, string> =>
  Object.fromEntries(
    Object.entries(world().dictionary).map(([key, text]) => [key, text.replaceAll('{origin}', origin)]),
  );
