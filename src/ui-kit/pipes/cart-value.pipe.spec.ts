/*
 * Checks the values that `CartValuePipe` reads from orders, order lines and products, using a
 * small dictionary. Each test gets a new pipe, and the records hold just the fields that the key
 * under test needs.
 */
import { TestBed } from '@angular/core/testing';
import type { Order, OrderItem } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { TranslateProvider } from '@services/foundation/translate';
import { CartValuePipe } from './cart-value.pipe';

/**
 * Counts as the points payment because its id equals the dictionary text
 * `payMethodId-clubkzpuntos` set below.
 */
const points = { payMethodId: 'PUNTOS', piAmount: '200.10', piDescription: 'Puntos' };
const card = { payMethodId: 'VISA', piDescription: 'Visa' };

let figure: CartValuePipe;
beforeEach(() => {
  const texts: Record<string, string> = {
    'payMethodId-clubkzpuntos': 'PUNTOS',
    'descripcion-status-S': 'Enviado',
    si: 'Sí',
    no: 'No',
  };
  TestBed.inject(TranslateProvider).begin(texts);
  figure = TestBed.runInInjectionContext(() => new CartValuePipe());
});

// With points, 1000.10 less 200.10 is worked out as a number and gives '800', without decimals.
// Without points the order's own text comes back unchanged, so '1000.00' keeps its zeros.
it.each<[string, Partial<Order>, Parameters<CartValuePipe['transform']>[1], unknown]>([
  ['pieces', { orderItem: [{ quantity: '1' }, { quantity: '2.0' }] as OrderItem[] }, 'count-order-items', 3],
  ['pieces of an empty cart', {}, 'count-order-items', 0],
  ['savings', { totalProductPrice: '100', orderStatus: 'C', grandTotal: '49.75' }, 'total-descuentos', 50.25],
  ['subtotal', { orderItem: [{ orderItemPrice: '999.50' } as OrderItem] }, 'subtotal', 999.5],
  ['total less points', { grandTotal: '1000.10', paymentInstruction: [card, points] }, 'grandTotal', '800'],
  ['total without points', { grandTotal: '1000.00', paymentInstruction: [card] }, 'grandTotal', '1000.00'],
  ['points used', { paymentInstruction: [card, points] }, 'kzPuntosCanjeados', '200.10'],
  ['a state', { orderStatus: 'S' }, 'estatus', 'Enviado'],
  ['a state without a text', { orderStatus: 'L' as never }, 'estatus', null],
  ['no points used', { paymentInstruction: [card] }, 'kzPuntosCanjeados', '0'],
  [
    'payment ways',
    { paymentInstruction: [card, points, { ...card, piDescription: 'Vale' }] },
    'piDescription',
    'Visa, Vale',
  ],
])('reads %s', (_, order, key, expected) => {
  // The casts only satisfy the compiler, which can't pair a key from the table with its record
  // type. The key of the row is what reaches the pipe.
  expect(figure.transform(order as Order & OrderItem, key as 'subtotal')).toBe(expected);
});

it('reads a line', () => {
  const attributes = [{ identifier: 'Talla', values: [{ value: '27' }] }];
  const available = { catalogEntryView: { attributes }, orderItemInventoryStatus: 'Available' } as OrderItem;
  expect(figure.transform(available, 'talla')).toBe('27');
  expect(figure.transform(available, 'disponibilidad')).toBe('Sí');
  // The status is still 'Available' here: the lack of a product alone turns the answer into 'No'.
  const unknown = { ...available, catalogEntryView: undefined };
  expect(figure.transform(unknown, 'talla')).toBe('-');
  expect(figure.transform(unknown, 'disponibilidad')).toBe('No');
});

it('names the size of a product, if it has one', () => {
  const attributes = [{ identifier: 'Talla', values: [{ value: '27' }] }];
  // Without an entry the pipe passes on an empty object, which has no name, hence the undefined
  // below.
  const named = (entry?: object) => figure.transform(entry as CatalogEntryView, 'nombre-y-talla');
  expect([named({ name: 'Tenis', attributes }), named({ name: 'Vale' }), named()]).toEqual([
    'Tenis (talla 27)',
    'Vale',
    undefined,
  ]);
});
