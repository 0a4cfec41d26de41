import type { Order } from '@services/api/records/cart';
import { limitOf, methodProblems, servesOrder } from './payment-rules';

const dictionary = (texts: Record<string, string>) => ({ instant: (key: string) => texts[key] ?? key });
const LIMITED = 'monto-maximo-compra-metodos-inhabilitados';
const LIMIT = 'monto-maximo-compra-Efectivo';

it.each([
  ['a method without a limit', { [LIMITED]: 'Aplazo' }, undefined, Infinity],
  ['a limit', { [LIMITED]: 'Aplazo, Efectivo', [LIMIT]: '1149.30' }, undefined, 114_930],
  ["the store's own limit", { [LIMITED]: 'use-default', [LIMIT]: '10' }, '5000', 500_000],
  ['a limit that nobody names', { [LIMITED]: 'Efectivo' }, undefined, NaN],
  ['a limit that is switched off', { [LIMITED]: 'use-default', [LIMIT]: 'use-default' }, '10', NaN],
])('%s', (_title, texts, setting, limit) => {
  expect(limitOf('Efectivo', { MaxPermitAmount_Efectivo: setting }, dictionary(texts))).toBe(limit);
});

it('says what keeps an order from being paid with a method', () => {
  const texts = {
    [LIMITED]: 'Efectivo,Vale',
    [LIMIT]: '5000',
    'codigo-promociones-restringidos-Efectivo': 'OTRO,VERANO',
    'codigo-promocion-no-permitido-en-metodo-pago': 'Not with this code.',
    'este-metodo-acepta-pagos-de-hasta': 'At most',
    'para-continuar-elige-otro-metodo-pago': 'Choose another.',
  };
  const order = { orderId: '7', grandTotal: '600.00', promotionCode: [{ code: 'VERANO' }] } as Order;
  const problems = (paymentMethod: string, cents: number) => {
    const choice = { paymentMethod, clubkzPuntos: { count: 1, cents, problem: '' } };
    return methodProblems(order, choice, { MaxPermitAmount_Efectivo: '500' }, dictionary(texts));
  };
  const code = { text: 'Not with this code. Choose another.', code: 'VERANO' };
  expect(problems('Efectivo', 10_000)).toEqual([code]);
  expect(problems('Efectivo', 9_999)).toEqual([code, { text: 'At most $500.00. Choose another.' }]);
  expect(problems('Vale', 0)).toEqual([]);
});

it('knows which orders a method is for', () => {
  const order = {
    orderItem: [{ catalogEntryView: { parentCatalogGroupID: ['10_1_moto'] } }, {}],
  } as Order;
  const texts = dictionary({
    'categorias-restringidas-Vale': 'moto,tv',
    'categorias-restringidas-Tarjeta': 'tv',
    'categorias-restringidas-Efectivo': 'use-default',
  });
  expect(['Vale', 'Tarjeta', 'Efectivo'].map((method) => servesOrder(order, method, texts))).toEqual([
    true,
    false,
    true,
  ]);
});
