/*
 * Serves the pretend payment page of Aplazo and answers the requests for the electronic voucher.
 * The Aplazo page passes its whole query string on to the accept link, so the accept route learns
 * the order and the return links from there and nothing has to be stored in between. Accepting
 * runs `placeOrder`, the same function that the checkout uses. Gateway configurations go into one
 * map of the world under a new UUID, and the voucher's GET route reads them back by that UUID.
 */
import type { FastifyInstance } from 'fastify';
import { Refusal } from '../refusal.ts';
import { orderView } from '../state/carts.ts';
import { world } from '../world.ts';
import { backToApp, gatewayPage } from './gateway-page.ts';
import { placeOrder } from './payments.ts';

type Query = Record<string, string | undefined>;

/** Returns the address if it is a link into the app. Any other is replaced by a link that only returns to the app. */
const appLink = (address = '') => (address.startsWith('appkz://') ? address : 'appkz://link?action=regresarApp');

/** Aplazo's payment page, and the requests for the electronic voucher. */
export function gateways(server: FastifyInstance): void {
  const base = '/webapp/api/v1';
  // A function and not a constant, so that each request asks `world()` for the map again.
  const configurations = () => world().gatewayConfigurations;
  const keep = (configuration: object) => {
    const uuid = crypto.randomUUID();
    configurations().set(uuid, configuration);
    return { uuid };
  };

  server.post<{ Body: Record<string, unknown> }>(`${base}/banamex/config`, async ({ body }) => keep(body));

  // Aplazo itself places the order when the customer accepts the payment plan.
  server.get<{ Querystring: Query }>('/webapp/pasarela/aplazo', async ({ query }, reply) =>
    reply.type('text/html').send(
      gatewayPage('Aplazo', '5 pagos quincenales, sin tarjeta.', [
        {
          label: 'Aceptar el plan',
          does: 'Aplazo hace el pedido.',
          href: `/webapp/pasarela/aplazo/aceptar?${new URLSearchParams(query as Record<string, string>)}`,
        },
        { label: 'Cancelar y volver', does: 'No se paga nada.', href: appLink(query['cartUrl']) },
        { label: 'Aplazo falla', does: 'No se paga nada.', href: appLink(query['errorUrl']) },
        { label: 'Cerrar sin responder', does: 'Como quien cierra la ventana.' },
      ]),
    ),
  );
  server.get<{ Querystring: Query }>('/webapp/pasarela/aplazo/aceptar', async ({ query }, reply) => {
    const cart = world().carts.findById(query['pedido'] ?? '');
    // The success link stands unless `placeOrder` throws. `placeOrder` removes the cart once the
    // order is placed, so a page loaded twice finds no cart the second time, places nothing and
    // still leads to the success link.
    let link = query['successUrl'];
    try {
      if (cart) placeOrder(cart);
    } catch {
      link = query['errorUrl'];
    }
    return reply.type('text/html').send(backToApp(appLink(link)));
  });

  // The electronic voucher.
  server.post<{ Body: { orderId: string; userId: string } }>(`${base}/kzvaleelectronico/procesar`, async ({ body }) => {
    const cart = world().carts.findById(`${body.orderId}`);
    // A missing cart gives undefined here, which differs from the user id sent, so an unknown
    // order and another customer's cart get the same refusal. Past this line `cart` is known to
    // exist.
    if (cart?.userId !== body.userId) throw new Refusal('_ERR_ORDER_NOT_OPEN', 'El pedido ya no está abierto');
    return { header: 200, total: orderView(cart).grandTotal };
  });
  server.post<{ Body: Record<string, unknown> }>(`${base}/kzvaleelectronico/config`, async ({ body }) => keep(body));
  server.get<{ Querystring: Query }>(`${base}/kzvaleelectronico/config`, async ({ query }, reply) => {
    const configuration = configurations().get(query['uuid'] ?? '');
    return configuration ?? reply.code(404).send({ error: 'No existe' });
  });
  server.put(`${base}/kzvaleelectronico/log`, async () => ({ header: 200 }));
  server.post('/webapp/api/v2/kzvaleelectronico/pago', async () => ({ header: 200 }));
}
