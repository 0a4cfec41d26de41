/*
 * Plays the bank's part in a card payment, with its state in `world().bankSessions`. A session
 * gets a card, either by PUT or from a saved token, and then `recommendation` sets its amount and
 * withdraws any earlier authorisation. The 3-D Secure page reads the payment back from the HTML
 * that `recommendation` produced, and its first button leads to the route that marks the session
 * as allowed. `isAllowed` finally compares that mark and the amount with a payment instruction, so
 * these steps must run in this order.
 */
import type { FastifyInstance } from 'fastify';
import type {
  PaymentInstruction,
  SessionUpdateRequest,
  TokenSessionRequest,
} from '../../src/services/api/records/payment.ts';
import { paymentPlans, REFUSED_SECURITY_CODE } from '../data/saved-cards.ts';
import { Refusal } from '../refusal.ts';
import { type BankSession, callerOf, world } from '../world.ts';
import { openCart } from './cart.ts';
import { backToApp, gatewayPage } from './gateway-page.ts';

type Query = Record<string, string | undefined>;

const sessionNotFound = () =>
  new Refusal('_ERR_BAD_RESPONSE_FROM_EXTERNAL_SYSTEM', 'Form Session not found or expired', 500);

/** The bank: its payment sessions, the saved cards, and the page on which a customer authorises a payment. */
export function bankCard(server: FastifyInstance): void {
  const store = '/wcs/resources/store/:store';
  const pages = '/webapp/pasarela/pagos/v1';
  // Stores the session under a new ID. The ID has to consist of word characters, such as
  // `SESSION57`, because the 3-D Secure page finds it with `\w+`.
  const begin = (session: BankSession) => {
    const id = `SESSION${world().nextId++}`;
    world().bankSessions.set(id, session);
    return id;
  };

  server.get(`${store}/paymentbanamex/paymentoptionsinquiry/:order`, async () => ({
    data: { paymentPlanOffer: paymentPlans },
  }));
  // The cards are those of the caller; the user in the URL isn't read.
  server.get(`${store}/paymentbanamex/token/:user`, async (request) => ({
    data: { cards: world().savedCards[callerOf(request)] ?? [] },
  }));

  // Payment with a new card. The app opens a session, puts the card into it, and then sets the amount.
  server.post('/webapp/api/v1/banamex/session', async () => ({ session: { id: begin({}) } }));
  server.put<{ Params: { id: string }; Body: BankSession }>('/bank/session/:id', async ({ params, body }) => {
    const session = world().bankSessions.get(params.id);
    if (!session) throw sessionNotFound();
    // Merges into the stored object, so fields that the body leaves out keep their values.
    Object.assign(session, body);
    return {};
  });
  server.put<{ Body: SessionUpdateRequest }>(`${store}/paymentbanamex`, async (request) => {
    const { sessionId, saveTokenCard } = request.body;
    const cart = openCart(request);
    const session = world().bankSessions.get(sessionId);
    // Covers both an unknown session and one that has no card yet, so the card must have been put
    // into the session before the amount is set.
    if (!session?.cardNumber) throw sessionNotFound();
    const cards = (world().savedCards[cart.userId] ??= []);
    const { cardNumber } = session;
    // A card number that the user has already saved isn't added again, so its first token remains
    // valid.
    if (saveTokenCard && !cards.some((card) => card.cardNumber === cardNumber)) {
      // The counter makes the token unique: 57 gives 9000000000000057. The sum stays below 2^53
      // (about 9.007e15), so it is exact as a number.
      cards.push({ cardNumber, token: `${9000000000000000 + world().nextId++}` });
    }
    return recommendation(sessionId, request.body);
  });
  // Payment with a saved card.
  server.post<{ Body: TokenSessionRequest }>(`${store}/paymentbanamex/createsessionwithtoken`, async (request) => {
    const { token, securityCode } = request.body;
    const card = world().savedCards[callerOf(request)]?.find((each) => each.token === token);
    if (!card) throw new Refusal('_ERR_INVALID_TOKEN', 'No encontramos esa tarjeta');
    // Called for its check alone: it throws when there is no open cart or the body names another
    // order, before a session is created.
    openCart(request);
    // This session starts with its card number, so the step that puts a card into it isn't needed.
    return recommendation(begin({ cardNumber: card.cardNumber, securityCode }), request.body);
  });

  server.get<{ Querystring: Query }>(`${pages}/banamex_3dsecure_v9`, async ({ query, host }, reply) => {
    // Reads the form that `recommendation` writes. The attribute names, their order and the single
    // spaces must stay the same in both places. If nothing matches, the three values are empty
    // strings and the page still opens.
    const [, id = '', total = '', card = ''] =
      /data-sesion="(\w+)" data-total="([\d.]+)" data-tarjeta="(\w+)"/.exec(query['html3dSecure'] ?? '') ?? [];
    // The in-app browser returns through an http page on this same host; otherwise the link opens
    // the app directly.
    const back = (status: string) =>
      query['browser'] === 'inAppBrowser'
        ? `http://${host}/callback?pasarela=banamexEvo&status=${status}`
        : `appkz://link?action=regresarApp&pasarela=banamexEvo&status=${status}`;
    // `URLSearchParams` encodes the return link. Without that, the `&` inside it would end the
    // `volver` parameter early and the status would be lost.
    const allow = new URLSearchParams({ sesion: id, volver: back('PROCEED') });
    return reply.type('text/html').send(
      gatewayPage('Tu banco', `¿Autorizas este pago de $${total} con tu tarjeta ${card}?`, [
        { label: 'Sí, autorizo', does: 'El pago sigue y el pedido se hace.', href: `${pages}/autorizar?${allow}` },
        { label: 'No lo reconozco', does: 'El banco rechaza el pago.', href: back('DO_NOT_PROCEED') },
        { label: 'Falla del banco', does: 'El banco no pudo preguntarte.', href: back('ERROR') },
        { label: 'Cerrar sin responder', does: 'Como quien cierra la ventana.' },
      ]),
    );
  });
  server.get<{ Querystring: Query }>(`${pages}/autorizar`, async ({ query }, reply) => {
    const session = world().bankSessions.get(query['sesion'] ?? '');
    // An unknown session is passed over and the return page is still sent.
    if (session) session.allowed = true;
    return reply.type('text/html').send(backToApp(query['volver'] ?? ''));
  });

  // The bank's own card form, which only the earlier payment page opens.
  server.post(`${store}/GetSessionAjax`, async (request) => {
    openCart(request);
    return { response: begin({}) };
  });
  server.get(`${pages}/banamex_v9`, async ({ host }, reply) =>
    reply.type('text/html').send(
      gatewayPage('Pago con tarjeta', 'Aquí escribirías los datos de tu tarjeta.', [
        { label: 'Pagar', does: 'El pago se hace.', href: `http://${host}/callback?status=complete` },
        { label: 'Cancelar', does: 'No se paga nada.', href: `http://${host}/cancel` },
        { label: 'Falla del banco', does: 'El pago no se pudo hacer.', href: `http://${host}/error` },
      ]),
    ),
  );
  // Gives the http return links built above a page to land on.
  for (const end of ['callback', 'cancel', 'error']) {
    server.get(`/${end}`, async (_request, reply) => reply.type('text/html').send('<title>Listo</title>'));
  }
}

/** Sets the amount. Returns whether the payment may go on, and the HTML that leads to the bank's page. */
function recommendation(sessionId: string, { amount }: { amount: string | number }) {
  // The session must exist. One caller has just looked it up and the other has just created it.
  const session = world().bankSessions.get(sessionId)!;
  session.amount = Number(amount);
  // Setting an amount cancels an earlier authorisation, so a customer who approved one total has
  // to approve again after it changes.
  session.allowed = false;
  const { cardNumber, securityCode } = session;
  return {
    data: {
      gatewayRecommendation: securityCode === REFUSED_SECURITY_CODE ? 'DO_NOT_PROCEED' : 'PROCEED',
      redirect: `<form data-sesion="${sessionId}" data-total="${session.amount.toFixed(2)}" data-tarjeta="${cardNumber}"></form>`,
      sessionId,
    },
  };
}

/** True when the customer has authorised a payment of exactly this amount. */
export function isAllowed({ piAmount, protocolData }: PaymentInstruction): boolean {
  const id = protocolData?.find(({ name }) => name === 'sessionid')?.value ?? '';
  const session = world().bankSessions.get(id);
  // Both amounts are compared as numbers, so "349.50" matches 349.5. An amount that isn't a number
  // becomes NaN, which equals nothing, and the payment isn't allowed.
  return !!session?.allowed && session.amount === Number(piAmount);
}
