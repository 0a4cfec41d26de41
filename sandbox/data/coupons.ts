import type { Coupon } from '../../src/services/api/records/cart.ts';
import { KZSTREET, QUENFORTA } from './catalogue.ts';
import { clubLevels } from './content-slots.ts';
import { promotions } from './promotions.ts';

const coupons: Record<string, { text: string; picture: string }> = {
  BIENVENIDA10: { text: 'En toda la tienda, una vez por cuenta.', picture: 'mujer' },
  P150: { text: 'En compras desde $1,000.', picture: 'hombre' },
  R200: { text: 'En compras desde $1,000.', picture: 'gorras' },
  ENVIO: { text: 'Sin mínimo de compra.', picture: 'mochilas' },
  ...Object.fromEntries(
    Object.entries(clubLevels).flatMap(([level, { coupons: codes }]) =>
      codes.map((code) => [code, { text: `Para el nivel ${level} del club, una vez por cuenta.`, picture: 'gorras' }]),
    ),
  ),
};

/** Returns the coupon with this code, or undefined when there is none. */
export function coupon(code: string, id: number): Coupon | undefined {
  if (!Object.hasOwn(coupons, code)) return undefined;
  const { text, picture } = coupons[code]!;
  return {
    id,
    code,
    store_id: code === 'R200' ? KZSTREET : QUENFORTA,
    title: `<b>${promotions[code]!.description}</b>`,
    subtitle: code === 'R200' ? 'kzstreet' : 'quenforta',
    long_descripcion: text,
    image: `{origin}/img/departamentos/${picture}.webp`,
    expiration: '31/12/2027',
  };
}

/** Coupon codes that customers have at the start. */
export const wallets: Record<string, string[]> = { '1001': ['BIENVENIDA10', 'P150', 'R200'] };
