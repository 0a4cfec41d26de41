import type { Order, OrderItem, ShipmentProduct } from '@services/api/records/cart';
import { parcelsOf } from './parcels';

const line = (partNumber: string) => ({ partNumber }) as OrderItem;
const product = (product_code: string, quantity: number, invoiced: number, denied = 0) =>
  ({ product_code, quantity, quantity_products_invoiced: invoiced, quantity_denied: denied }) as ShipmentProduct;
const sent = (...products: ShipmentProduct[]) => ({ stage: 'Pedido en camino', products }) as never;
const order = (tracking: Order['tracking'], ...lines: string[]) => ({
  orderId: '1',
  orderItem: lines.map(line),
  tracking,
});

const shown = (placed: Order) =>
  parcelsOf(placed).map(({ stage, pieces }) => [stage, ...pieces.map((piece) => piece.line?.partNumber)]);

it('shows a piece that is missing in a parcel as pending, unless it was sent in another one', () => {
  const parcels = (...second: ShipmentProduct[]) =>
    shown(order({ shipments: [sent(product('AB1001', 3, 1, 2)), sent(...second)] }, 'AB1-001'));
  const waits = ['Pedido procesado', 'AB1-001'];
  const comes = ['Pedido en camino', 'AB1-001'];
  expect(parcels(product('AB1001', 1, 1))).toEqual([comes, comes, waits]);
  expect(parcels(product('AB1001', 2, 2))).toEqual([comes, [...comes, 'AB1-001']]);
  expect(parcels()).toEqual([comes, [...waits, 'AB1-001']]);
  expect(parcels(product('AB1001', 2, 0, 2))).toEqual([comes, ['Pedido en camino'], [...waits, 'AB1-001']]);
});

it('splits the sum of a line between its pieces, also when some are still to be sent', () => {
  const row = { ...line('AB1-001'), quantity: '3.0', orderItemPrice: '100.00' };
  const shipments = [sent(product('AB1001', 3, 2, 1))];
  const parcels = parcelsOf({ orderId: '1', orderItem: [row], tracking: { shipments } });
  const sums = parcels.map(({ pieces }) => pieces.map((piece) => piece.line?.orderItemPrice));
  expect(sums).toEqual([['33.33', '33.34'], ['33.33']]);
});

it('finds the order line of each product, although couriers change the part numbers', () => {
  const codes = ['AB12001', 'AB1001', 'AB12001', 'AB9001'].map((code) => product(code, 1, 1));
  expect(shown(order({ shipments: [sent(...codes)] }, 'AB12-001', 'AB12-X-001'))).toEqual([
    ['Pedido en camino', 'AB12-001', 'AB12-X-001', 'AB12-001', undefined],
  ]);
});

it('shows products that no parcel names without the state of their delivery, and no product twice', () => {
  const shipments = [sent(product('AB1001', 2, 2))];
  const comes = ['Pedido en camino', 'AB1-001', 'AB1-001'];
  expect(shown(order({ shipments }, 'AB1-001', 'AB1-001'))).toEqual([comes]);
  expect(shown(order({ shipments }, 'AB1-001', 'AB2-001'))).toEqual([comes, [undefined, 'AB2-001']]);
});

it('shows a parcel without a date or a state as pending', () => {
  const products = [product('AB1001', 1, 1)];
  const [parcel] = parcelsOf(order({ shipments: [{ guide_number: null, courier: '', products }] }, 'AB1-001'));
  expect(parcel).toMatchObject({ estimated: null, stage: 'Pedido procesado' });
});

it('shows the whole order when there are no parcels yet', () => {
  const stages = [{ stage: 'Pedido procesado' }, { stage: 'Pedido en preparación' }];
  expect(shown(order(null, 'A'))).toEqual([[undefined], ['Pedido procesado', 'A']]);
  expect(shown({ ...order(null, 'A'), orderStatus: 'M' })).toEqual([[undefined], [undefined, 'A']]);
  expect(shown(order({ trackings: stages }, 'A'))).toEqual([[undefined], ['Pedido en preparación', 'A']]);
  expect(shown(order({ trackings: [{}] }, 'A'))).toEqual([[undefined], ['Pedido procesado', 'A']]);
  expect(shown(order({ shipments: [], trackings: [] }, 'A'))).toEqual([[undefined]]);
  expect(shown(order(undefined, 'A'))).toEqual([[undefined, 'A']]);
});
