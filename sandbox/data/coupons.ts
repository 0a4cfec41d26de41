import type { Coupon } from '../../src/services/api/records/cart.ts';
import { KZSTREET, QUENFORTA } from './catalogue.ts';
import { promotions } from './promotions.ts';

const texts: Record<string, string> = {
  BIENVENIDA10: 'En toda la tienda, una vez por cuenta.',
  P150: 'En compras desde $1,000.',
  R200: 'En compras desde $1,000.',
  ENVIO: 'Sin mínimo de compra.',
};

/** A coupon of the wallet; undefined for a code that is none. */
export function coupon(code: string, id: number): Coupon | undefined {
  const promotion = Object.hasOwn(texts, code) ? promotions[code] : undefined;
  return (
    promotion && {
      id,
      code,
      store_id: code === 'R200' ? KZSTREET : QUENFORTA,
      title: `<b>${promotion.description}</b>`,
      subtitle: code === 'R200' ? 'kzstreet' : 'quenforta',
      long_descripcion: texts[code],
      image: '{origin}/img/iconos/cupon.svg',
      expiration: '31/12/2027',
    }
  );
}

/** In the wallets at the start, by customer. */
export const wallets: Record<string, string[]> = { '1001': ['BIENVENIDA10', 'P150', 'R200'] };
