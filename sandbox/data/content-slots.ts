/*
 * Builds a table from slot name to ready HTML, once, when the module is loaded. Some slots are
 * fixed text; the others are generated from `clubLevels`, three for each level: its benefits, its
 * coupons and a summary of both for reaching it. Coupon texts come from `promotions` by code, so a
 * new level needs just an entry in `clubLevels` whose codes exist there.
 */
import { promotions } from './promotions.ts';

/**
 * The style rule travels with the sections and hides them all at first. Whatever shows one has to
 * override `display`, and can find it by its id.
 */
const features = `
<style>.politica{display:none}.politica h2{margin-top:0}</style>
<section class="politica" id="modal_entregas"><h2>Envío gratis desde $299</h2>
<p>Enviamos sin costo a toda la República Mexicana en compras desde $299; si es menos, el envío cuesta $79. Tu pedido llega de 5 a 7 días hábiles después de confirmarse el pago.</p>
<ul><li>Te avisamos por correo cuando sale del almacén.</li><li>Si no te encuentran, la paquetería hace dos intentos más.</li></ul></section>
<section class="politica" id="modal_cambios"><h2>Cambios y devoluciones</h2>
<p>Tienes 30 días hábiles para cambiarlo o devolverlo, sin costo.</p>
<ol><li>Pide la devolución desde tus pedidos.</li><li>Empaca el producto sin uso, con sus etiquetas.</li><li>Entrégalo a la paquetería o en cualquier tienda.</li></ol></section>
<section class="politica" id="modal_formas"><h2>Formas de pago</h2>
<ul><li>Tarjeta de crédito o débito, con meses sin intereses.</li><li>Efectivo en tiendas de conveniencia.</li><li>Tarjeta kzcard y vales.</li></ul></section>`;

/** Benefits and coupon codes of each level of the club. */
export const clubLevels: Record<string, { benefits: string[]; coupons: string[] }> = {
  FAN: { benefits: ['3% de tus compras en puntos', 'Envío gratis todo el año'], coupons: ['FAN1'] },
  ELITE: {
    benefits: ['5% de tus compras en puntos', 'Preventa de ediciones limitadas'],
    coupons: ['ELITE1', 'ELITE2'],
  },
  VIP: {
    benefits: ['8% de tus compras en puntos', 'Cambios en tienda sin fila'],
    coupons: ['VIP1', 'VIP2'],
  },
};
/**
 * Lines go into the HTML as they are, so markup in them takes effect.
 */
const bullets = (lines: string[]) => `<ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>`;

/**
 * A code without an entry in `promotions` throws here, and since the slots are built on loading,
 * the whole module then fails to load.
 */
const worthOf = (code: string) => promotions[code]!.description;

/** A coupon that turns over when it is tapped. Its code is on the back. */
const coupon = (code: string) => {
  // Splits at the first space: '10% en calzado' would give '10%' in bold and 'en calzado' after
  // it. A description without a space doesn't match and throws.
  const [, worth, rest] = /^(\S+) (.*)$/.exec(worthOf(code))!;
  // Serves as the button's id and as the argument of its click handler, so a code should appear
  // once on a page.
  const id = `cupon-${code}`;
  const sides = `<span class="front-side"><b>${worth}</b>${rest}</span><span class="back-side inactive">Código<b>${code}</b></span>`;
  return `<button class="flip" id="${id}" onclick="toogleClubkzCoupon('${id}')">${sides}</button>`;
};

/** HTML of the commerce server's content slots (e-spots), by name. Both chains have the same. */
export const contentSlots: Record<string, string> = {
  FeaturesProductModalLinks_Espot: features,
  NamePartNumberAndPrice_Espot: '<p>Hasta <b>12 meses sin intereses</b> desde $3,600 con tarjetas participantes.</p>',
  AvisoPrivacidad_Espot:
    '<h2>Aviso de privacidad</h2><p>Esta tienda es una muestra: los datos que escribas se quedan en tu computadora y se borran al reiniciar.</p><p>Usamos tu nombre, correo y dirección solo para entregar tus pedidos y avisarte de ellos. Puedes pedir que los borremos desde tu cuenta.</p>',
  TerminosCondiciones_Espot:
    '<h2>Términos y condiciones</h2><p>Los precios incluyen IVA. Las ofertas duran hasta agotar existencias y no se combinan con otras, salvo que se indique.</p><p>Esta tienda es una muestra: ningún pedido se cobra ni se entrega.</p>',
  ...Object.fromEntries(
    Object.entries(clubLevels).flatMap(([level, { benefits, coupons }]) => [
      [`Beneficios_${level}`, bullets(benefits)],
      [`Cupones_${level}`, `<h3>Tus cupones</h3><div class="flips">${coupons.map(coupon).join('')}</div>`],
      [`AlSubir_${level}`, `<h3>Al llegar a ${level}</h3>${bullets([...benefits, ...coupons.map(worthOf)])}`],
    ]),
  ),
};
