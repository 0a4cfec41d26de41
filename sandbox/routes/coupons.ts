/*
 * Keeps a list of coupon codes per user in `world().wallets` and serves it with the coupon
 * details. Adding and deleting report problems through `error: 1` in a normal response. The wallet
 * holds bare codes, so details and use are worked out at each listing.
 */
import type { FastifyInstance } from 'fastify';
import { coupon } from '../data/coupons.ts';
import { promotions } from '../data/promotions.ts';
import { world } from '../world.ts';

interface Asked {
  Params: { user: string };
  Body: { codigo_cupon: string; id_usuario: string };
}

/** The customers' coupon wallets. */
export function coupons(server: FastifyInstance): void {
  const base = '/webapp/api/v1';
  // Stores the new list on first access; otherwise a code pushed to it would be lost.
  const wallet = (userId: string) => (world().wallets[userId] ??= []);

  server.get<Asked>(`${base}/:user/listado_cupones`, async ({ params, host }) => ({
    error: 0,
    cupones: wallet(params.user).flatMap((code, index) => {
      const found = coupon(code, index + 1);
      // A one-time coupon disappears from the listing once an order has used it, but its code
      // stays in the wallet.
      const isUsed = promotions[code]?.once && world().orders.hasUsed(params.user, code);
      return found && !isUsed ? { ...found, image: found.image!.replace('{origin}', `http://${host}`) } : [];
    }),
  }));
  server.post<Asked>(`${base}/add_cupon`, async ({ body }) => {
    const codes = wallet(`${body.id_usuario}`);
    // Trimmed before both checks, so " ABC " counts as a duplicate of "ABC".
    const code = `${body.codigo_cupon}`.trim();
    if (!coupon(code, 0)) return { error: 1, msg: 'Ese cupón no existe' };
    if (codes.includes(code)) return { error: 1, msg: 'Ya tienes ese cupón' };
    codes.push(code);
    return { error: 0, msg: 'Cupón agregado' };
  });
  server.post<Asked>(`${base}/delete_cupon`, async ({ body }) => {
    const codes = wallet(`${body.id_usuario}`);
    if (!codes.includes(body.codigo_cupon)) return { error: 1, msg: 'No tienes ese cupón' };
    codes.splice(codes.indexOf(body.codigo_cupon), 1);
    return { error: 0, msg: 'Cupón eliminado' };
  });
}
