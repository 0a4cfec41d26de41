import type { Order } from '@services/api/records/cart';
import { barredCode, fitsMethod, hasCard, servesOrder } from './payment-rules';

const dictionary = (texts: Record<string, string>) => ({ instant: (key: string) => texts[key] ?? key });
const LIMITED = 'monto-maximo-compra-metodos-inhabilitados';
const LIMIT = 'monto-maximo-compra-Efectivo';

it.each([
  ['a method without a limit', { [LIMITED]: 'Aplazo' }, null, true],
  ['the limit itself', { [LIMITED]: 'Efectivo', [LIMIT]: '1149.30' }, null, true],
  ['a cent too much', { [LIMITED]: 'Efectivo', [LIMIT]: '1149.29' }, null, false],
  ['the shop says otherwise', { [LIMITED]: 'Efectivo', [LIMIT]: '10' }, '5000', true],
  ['a limit that is no number', { [LIMITED]: 'Efectivo' }, null, false],
  ['a limit that is switched off', { [LIMITED]: 'use-default', [LIMIT]: 'use-default' }, '10', true],
])('%s', (_title, texts, setting, fits) => {
  const settings = setting ? { MaxPermitAmount_Efectivo: setting } : null;
  expect(fitsMethod(114_930, 'Efectivo', dictionary(texts), settings)).toBe(fits);
  expect(hasCard('Efectivo', dictionary(texts))).toBe(!Object.values(texts).includes('use-default'));
});

it('knows which orders a method is for', () => {
  const order = {
    promotionCode: [{ code: 'VERANO' }],
    orderItem: [{ catalogEntryView: { parentCatalogGroupID: ['10_1_moto'] } }, {}],
  } as Order;
  const texts = dictionary({
    'categorias-restringidas-Vale': 'moto,tv',
    'categorias-restringidas-Tarjeta': 'tv',
    'categorias-restringidas-Efectivo': 'use-default',
    'codigo-promociones-restringidos-Vale': 'OTRO,VERANO',
  });
  expect(['Vale', 'Tarjeta', 'Efectivo'].map((method) => servesOrder(order, method, texts))).toEqual([
    true,
    false,
    true,
  ]);
  expect(['Vale', 'Efectivo'].map((method) => barredCode(order, method, texts))).toEqual(['VERANO', undefined]);
});
