/*
 * Looks up vouchers and their customers, and keeps the balance of the store card. The payment
 * route and the 'ACCOUNT/STATUS' topic work together through the world's `paidOff`: payments add
 * up there per card holder, and the topic subtracts them from the fixed statement. The statements
 * themselves are never changed.
 */
import type { FastifyInstance } from 'fastify';
import type { StoreCardPayoff } from '../../src/services/api/records/store-credit.ts';
import { acceptedCards, purchasesOf, statements, voucherCustomers, voucherDetail } from '../data/vouchers.ts';
import { topicAnswers } from '../topics.ts';
import { world } from '../world.ts';

/** Vouchers, and the balance and payments of the store card. */
export function storeCredit(server: FastifyInstance): void {
  const base = '/webapp/api/v1';
  const found = { STATUS_CODE: 200, status: 1 };
  // A failed search still has `STATUS_CODE` 200. Only `status`, 0 here and 1 in `found`, tells the
  // two apart.
  const missing = (msn: string) => ({ STATUS_CODE: 200, status: 0, Message: { msn } });

  server.post<{ Body: { customer: string } }>(`${base}/s2credit/customer-search`, async ({ body }) =>
    voucherCustomers.includes(`${body.customer}`) ? found : missing('No encontramos ese número de cliente'),
  );
  server.post<{ Body: { number?: string } }>(`${base}/s2credit/customer/coupon-search`, async ({ body }) =>
    voucherCustomers.includes(`${body.number}`)
      ? { ...found, purchases: purchasesOf(`${body.number}`) }
      : missing('No encontramos ese número de cliente'),
  );
  server.post<{ Body: { coupon: string } }>(`${base}/s2credit/coupon-search`, async ({ body }) => {
    const detail = voucherDetail(`${body.coupon}`);
    return detail ? { ...found, ...detail } : missing('No encontramos ese vale');
  });

  // The card's balance, less what was paid off in the sandbox
  topicAnswers['ACCOUNT/STATUS'] = ({ NoTarjeta }) => {
    // Each entry is a function that makes the statement, so it is called only if the number is
    // known.
    const statement = statements[`${NoTarjeta}`]?.();
    if (!statement) return { STATUS_CODE: 404, MENSAJE: 'Ese número no es de una tarjeta kzcard. Revísalo.' };
    // What is left never falls below 0: of 1000 owed, a payment of 300 leaves 700 and one of 1200
    // leaves 0. The same payments are subtracted from both amounts below.
    const left = (owed: unknown) => Math.max(0, Number(owed) - (world().paidOff[statement.TarjetaHabiente!] ?? 0));
    return { ...statement, SaldoActual: left(statement.SaldoActual), PagoTotal: left(statement.PagoTotal) };
  };

  server.get(`${base}/tarjetaclubkz/bines`, async () => ({ header: 200, data: acceptedCards }));
  server.post<{ Body: StoreCardPayoff }>('/webapp/api/v2/tarjetaclubkz/abono', async ({ body }, reply) => {
    // With the security code 000 the bank refuses the payment; with 111 the payment stays pending.
    if (body.cardSecurityCode === '000') return reply.code(402).send({ header: 402, message: 'Pago no aprobado' });
    // Returns before `paidOff` is touched, so a pending payment doesn't lower the balance.
    if (body.cardSecurityCode === '111') return { header: 202 };
    const holder = body.tarjetaHabiente ?? '';
    // The holder's name is the key, so it must be written exactly as `TarjetaHabiente` in the
    // statement for the payment to show in the balance. Payments of 200 and 300 add up to 500.
    world().paidOff[holder] = (world().paidOff[holder] ?? 0) + body.amount;
    return { header: 200, data: { folio: `${world().nextId++}`, fecha: new Date().toISOString() } };
  });
}
