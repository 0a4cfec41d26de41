/*
 * Answers with small web pages that are built as strings when the module loads and kept in a table
 * by name. A request only picks its page from the table, so a later change to `contentSlots`
 * doesn't reach the pages already built.
 */
import type { FastifyInstance } from 'fastify';
import { contentSlots } from '../data/content-slots.ts';

/**
 * Title and body go into the markup as they are, so callers must pass valid HTML. `titled` wraps
 * plain text in a heading and a paragraph first.
 */
const html = (title: string, body: string): string =>
  `<!doctype html><html lang="es"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>body{font:16px/1.5 system-ui;margin:32px 22px;color:#12152b;max-width:40em}
a.boton{display:block;margin:12px 0;padding:15px;border-radius:99px;background:#1f4fd8;color:#fff;text-align:center;text-decoration:none}
a.boton+a.boton{background:#e9ecf5;color:#12152b}</style>${body}`;
const titled = (title: string, text: string) => html(title, `<h1>${title}</h1><p>${text}</p>`);

/** Pages of the chains' web site that the app opens. */
const pages: Record<string, string> = {
  ayuda: titled('Centro de ayuda', 'Aquí estarían las preguntas frecuentes de la tienda.'),
  promo: titled('20% en tu siguiente compra', 'Muestra esta página en la caja de tu tienda.'),
  encuesta: titled('¿Qué talla buscas?', 'Aquí estaría la encuesta de tallas. Te escribiríamos cuando llegue la tuya.'),
  club: titled('Mis datos de club kz', 'Aquí se completarían los datos de la cuenta del club.'),
  guia: titled('Rutas del Norte', 'Tu paquete va en camino. Lo entregamos de 9:00 a 19:00.'),
  privacidad: html('Aviso de privacidad', contentSlots['AvisoPrivacidad_Espot']!),
  terminos: html('Términos y condiciones', contentSlots['TerminosCondiciones_Espot']!),
};

export function pagesOfTheSite(server: FastifyInstance): void {
  // `hasOwn` keeps out names that every object inherits: without it, "constructor" would find a
  // function and not a page.
  const answer = (name: string) => (Object.hasOwn(pages, name) ? pages[name] : undefined);
  // The second path accepts more parts after the name and ignores them: `/webapp/paginas/guia/123`
  // gives the same page as `/webapp/paginas/guia`.
  for (const path of ['/webapp/paginas/:name', '/webapp/paginas/:name/*']) {
    server.get<{ Params: { name: string } }>(path, async ({ params }, reply) => {
      const page = answer(params.name);
      return page ? reply.type('text/html').send(page) : reply.code(404).send();
    });
  }
}
