import type { CardStatement } from '../../src/services/api/records/store-credit.ts';
import { dayInMexico } from './days.ts';

/*
 * Store credit.
 *
 *   customer 48210          a voucher customer with three vouchers, two of them active (Diego)
 *   customer 48999          a voucher customer who never bought anything
 *   card 6003110000004821   a store card (Diego). It is paid off with a debit card such as 4152310000000001. With the
 *                           security code 000 the bank refuses the payment; with 111 the payment stays pending.
 */
export const voucherCustomers = ['48210', '48999'];

interface Voucher {
  id: number;
  customer: string;
  type: 'activo' | 'revale' | 'pagado';
  amount: number;
  /** What was spent with it. 0: it hasn't been used yet. */
  purchased: number;
  chargeType: 1 | 2;
  bought: number;
  payments: number;
}
/** Newest first. */
const vouchers: Voucher[] = [
  {
    id: 77102,
    customer: '48210',
    type: 'revale',
    amount: 1500,
    purchased: 0,
    chargeType: 2,
    bought: -9,
    payments: 6,
  },
  {
    id: 77101,
    customer: '48210',
    type: 'activo',
    amount: 2400,
    purchased: 2199,
    chargeType: 1,
    bought: -35,
    payments: 8,
  },
  {
    id: 76040,
    customer: '48210',
    type: 'pagado',
    amount: 900,
    purchased: 900,
    chargeType: 1,
    bought: -210,
    payments: 4,
  },
];

export const purchasesOf = (customer: string) =>
  vouchers.filter((one) => one.customer === customer).map(({ type, id }) => ({ type, id_coupon: id }));

/** A voucher with its fortnightly payments. */
export function voucherDetail(id: string) {
  const voucher = vouchers.find((one) => `${one.id}` === id);
  if (!voucher) return undefined;
  const { amount, purchased, chargeType, bought, payments } = voucher;
  const each = Math.round((purchased || amount) / payments);
  const fortnights = Array.from({ length: payments }, (_, index) => index + 1);
  return {
    coupon: {
      id: voucher.id,
      amount,
      purchasedPmount: purchased,
      exchangedDate: dayInMexico(bought),
      id_charge_type: chargeType,
    },
    distributor: { name: 'Marta', lastName: 'Quiroz', secondLastName: 'Leal' },
    amortizationsPurchase: fortnights.map((number) => ({
      number,
      date: dayInMexico(bought + number * 15),
      amount: each,
      interest: Math.round(each * 0.12),
    })),
    // The same days as above, but written with a time.
    insurance: [
      {
        amortizations: fortnights.map((number) => ({
          date: `${dayInMexico(bought + number * 15)}T00:00:00`,
          amount: 15,
        })),
      },
    ],
  };
}

export const statements: Record<string, () => CardStatement> = {
  '6003110000004821': () => ({
    STATUS_CODE: 200,
    TarjetaHabiente: 'DIEGO PAREDES CRUZ',
    PagoTotal: 3480.5,
    SaldoActual: 5210.9,
    PagoMinimo: 420,
    PagoVencido: 0,
    SaldoPuntos: 1240,
    SaldoDinero: 124,
    FechaLimitePago: dayInMexico(12),
  }),
};

/** Bank cards by their first six digits. Active debit cards (`Tipo` "d") can pay off a store card. */
export const acceptedCards = [
  { Bin: '415231', Activo: true, Tipo: 'd' },
  { Bin: '557910', Activo: true, Tipo: 'd' },
  { Bin: '411111', Activo: false, Tipo: 'd' },
  { Bin: '512345', Activo: true, Tipo: 'c' },
];
