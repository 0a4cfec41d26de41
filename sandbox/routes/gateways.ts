import type { FastifyInstance } from 'fastify';
import { Refusal } from '../refusal.ts';
import { orderView } from '../state/carts.ts';
import { world } from '../world.ts';
import { html } from './pages.ts';
import { placeOrder } from './payments.ts';

type Query = Record<string, string | undefined>;

const escape = (text = '') => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
/** The app opened the page in a window: a link of its own scheme is handed to it there. */
const returns = `<script>
for (const link of document.querySelectorAll('a[href^="appkz:"]')) {
  link.onclick = () => {
    if (!window.opener?.device) return true;
    window.opener.device.openLink(link.href);
    window.close();
    return false;
  };
}
document.querySelector('a[data-now]')?.click();
</script>`;
const choices = (title: string, text: string, links: Record<string, string>, now = false) =>
  html(
    title,
    `<h1>${title}</h1><p>${text}</p>${Object.entries(links)
      .map(([label, href]) => `<a class="boton" ${now ? 'data-now ' : ''}href="${escape(href)}">${label}</a>`)
      .join('')}${returns}`,
  );
/** The app's own links; a return to anywhere else is not offered. */
const appLink = (address = '') => (address.startsWith('appkz://') ? address : 'appkz://link?action=regresarApp');

/** Payment pages outside the app, and the web services behind them. */
export function gateways(server: FastifyInstance): void {
  const base = '/webapp/api/v1';
  const configurations = () => world().gatewayConfigurations;
  const keep = (configuration: object) => {
    const uuid = crypto.randomUUID();
    configurations().set(uuid, configuration);
    return { uuid };
  };

  server.post<{ Body: Record<string, unknown> }>(`${base}/banamex/config`, async ({ body }) => keep(body));

  // Aplazo places the order itself when the plan is accepted.
  server.get<{ Querystring: Query }>('/webapp/pasarela/aplazo', async ({ query }, reply) =>
    reply.type('text/html').send(
      choices('Aplazo', '5 pagos quincenales, sin tarjeta.', {
        'Aceptar el plan': `/webapp/pasarela/aplazo/aceptar?${new URLSearchParams(query as Record<string, string>)}`,
        'Cancelar y volver': appLink(query['cartUrl']),
      }),
    ),
  );
  server.get<{ Querystring: Query }>('/webapp/pasarela/aplazo/aceptar', async ({ query }, reply) => {
    const cart = world().carts.findById(query['pedido'] ?? '');
    let link = query['successUrl'];
    try {
      if (cart) placeOrder(cart);
    } catch {
      link = query['errorUrl'];
    }
    return reply.type('text/html').send(choices('Aplazo', 'Listo.', { 'Volver a la app': appLink(link) }, true));
  });

  // The electronic voucher.
  server.post<{ Body: { orderId: string } }>(`${base}/kzvaleelectronico/procesar`, async ({ body }) => {
    const cart = world().carts.findById(`${body.orderId}`);
    if (!cart) throw new Refusal('_ERR_ORDER_NOT_OPEN', 'El pedido ya no está abierto');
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
