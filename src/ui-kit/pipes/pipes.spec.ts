/*
 * Calls the pipes' transform methods directly and compares the returned text, without rendering a
 * template. FacetLabelPipe injects the dictionary, so it is created in TestBed's injection
 * context, while the others are plain instances. spanishNumber is also tested on its own, for
 * larger numbers than the amounts in words cover.
 */
import { TestBed } from '@angular/core/testing';
import { facadeWith } from '../../testing/facade';
import { AmountInWordsPipe } from './amount-in-words.pipe';
import { DateFormatPipe } from './date-format.pipe';
import { FacetLabelPipe } from './facet-label.pipe';
import { MoneyFormatPipe } from './money-format.pipe';
import { PersonFormatPipe } from './person-format.pipe';
import { PlaceholderPipe } from './placeholder.pipe';
import { spanishNumber } from './spanish-number';
import { TextCasePipe } from './text-case.pipe';

it.each([
  ['1299.90', undefined, '$1,299.90'],
  ['1299.90000 MXN', undefined, '$1,299.90'],
  [1234567, undefined, '$1,234,567.00'],
  [1234, '0,0.00', '1,234.00'],
  ['2.0', '0', '2'],
  [2 / 3, '0%', '67%'],
  [undefined, undefined, '-'],
])('writes the amount %s with %s as %s', (amount, pattern, text) => {
  expect(new MoneyFormatPipe().transform(amount, pattern)).toBe(text);
});

// The 15th is the boundary in mode 1: it stays as it is, while the 16th moves to the last day,
// which is 29 in February 2024 and 28 in 2023. Missing and unreadable dates give "-".
it.each([
  ['2024-03-05T10:00:00', undefined, 0, '05/03/2024'],
  ['2024-08-05T10:00:00', 'DD [de] MMMM [del] YYYY', 0, '05 de agosto del 2024'],
  ['2024-02-15T10:00:00', undefined, 1, '15/02/2024'],
  ['2024-02-16T10:00:00', undefined, 1, '29/02/2024'],
  ['2023-02-16T10:00:00', undefined, 1, '28/02/2023'],
  ['2024-04-30T23:59:00', undefined, 1, '30/04/2024'],
  [null, undefined, 0, '-'],
  [null, undefined, 1, '-'],
  [undefined, undefined, 0, '-'],
  ['ayer', undefined, 0, '-'],
  ['', undefined, 0, '-'],
] as const)('writes the date %s with %s in mode %s as %s', (date, format, mode, text) => {
  expect(new DateFormatPipe().transform(date, format, mode)).toBe(text);
});

it('does not move a day without a time to the day before in Mexico', () => {
  vi.stubEnv('TZ', 'America/Mexico_City');
  const write = new DateFormatPipe();
  // Midnight UTC on the 16th is 18:00 on the 15th in Mexico City. This line shows that the stubbed
  // time zone is in effect, without which the next checks would prove little.
  expect(new Date('2024-03-16T00:00:00Z').getDate()).toBe(15);
  // Mode 1 would reveal a wrong day too: read as the 15th, the date would stay there instead of
  // moving to the 31st.
  expect([0, 1].map((mode) => write.transform('2024-03-16T00:00:00.000Z', undefined, mode as 0 | 1))).toEqual([
    '16/03/2024',
    '31/03/2024',
  ]);
  // With a time other than midnight the value counts as a moment, so it is written in local time:
  // 18:30 on the 15th.
  expect(write.transform('2024-03-16T00:30:00.000Z')).toBe('15/03/2024');
  vi.unstubAllEnvs();
});

// The cents of 19.999 round up to a whole peso, so the result is 20 and 00/100. Round millions
// take "de" before "pesos".
it.each([
  [0, 'cero pesos con 00/100 m.n.'],
  [1, 'un peso con 00/100 m.n.'],
  [1.5, 'un peso con 50/100 m.n.'],
  ['1500.50', 'mil quinientos pesos con 50/100 m.n.'],
  ['1500.5', 'mil quinientos pesos con 50/100 m.n.'],
  ['21.05', 'veintiún pesos con 05/100 m.n.'],
  ['250', 'doscientos cincuenta pesos con 00/100 m.n.'],
  [19.999, 'veinte pesos con 00/100 m.n.'],
  [2_000_000, 'dos millones de pesos con 00/100 m.n.'],
  ['', '-'],
])('writes the amount %s in words as "%s"', (amount, text) => {
  expect(new AmountInWordsPipe().transform(amount)).toBe(text);
});

// 1,001,500 splits into one million and a rest of 1,500, whose single thousand is written "mil"
// without "un".
it.each([
  [100, 'cien'],
  [116, 'ciento dieciséis'],
  [931, 'novecientos treinta y un'],
  [21_000, 'veintiún mil'],
  [1_001_500, 'un millón mil quinientos'],
  [345_678_999, 'trescientos cuarenta y cinco millones seiscientos setenta y ocho mil novecientos noventa y nueve'],
])('writes the number %s as "%s"', (value, words) => expect(spanishNumber(value)).toBe(words));

it('writes persons and addresses on one line', () => {
  const write = new PersonFormatPipe();
  const address = { city: 'Toluca', state: 'México', country: 'MX', addressLine: ['Av. Juárez|12||B|', 'Centro'] };
  expect(write.transform({ firstName: 'Ana', lastName: 'Ríos' }, 'nombre-completo')).toBe('Ana Ríos');
  expect(write.transform(null, 'nombre-completo')).toBe('Invitado');
  expect(write.transform(address, 'direccion-ciudad')).toBe('Toluca, México, MX');
  expect(write.transform({ state: 'México' }, 'direccion-ciudad')).toBe('México');
  // After the street and the number, the parts "", "B" and "" remain. The empty ones are dropped,
  // so no double space appears.
  expect(write.transform(address, 'direccion-completa')).toBe('Av. Juárez #12 B Centro');
  // The missing neighbourhood still takes its place in the join as empty text, which leaves the
  // space at the end.
  expect(write.transform({ addressLine: ['Av. Juárez|12|||'] }, 'direccion-completa')).toBe('Av. Juárez #12 ');
  expect(write.transform({ addressLine: ['-'] }, 'direccion-completa')).toBe('-');
});

it('changes the case of a text', () => {
  const write = new TextCasePipe();
  expect(write.transform('Única')).toBe('ÚNICA');
  expect(write.transform('TENIS PARA CORRER', 'upperFirst')).toBe('Tenis para correr');
  // The cast gets a mode past the type check that the union doesn't list, to reach the default
  // branch.
  expect(write.transform('XL', 'other' as never)).toBe('XL');
});

// "{}" stays because a placeholder needs at least one character between its braces. A zero leaves
// both spaces around it.
it('fills placeholders, and leaves them blank for missing and zero values', () => {
  const text = 'Te faltan {puntos} puntos{extra}{}';
  expect(new PlaceholderPipe().transform(text, { puntos: 120, extra: '!' })).toBe('Te faltan 120 puntos!{}');
  expect(new PlaceholderPipe().transform(text, { puntos: 0 })).toBe('Te faltan  puntos{}');
});

it.each([
  ['1', 'Unitalla', 'Talla única'],
  ['1', 'Rojo', 'Rojo'],
  ['0', 'Unitalla', 'Unitalla'],
])('switched to %s, the filter value %s reads %s', (on, value, label) => {
  // The pipe asks for the switch without a version, but its text is stored under a key that ends
  // in one, so versionApp has to match that ending. "Rojo" has no facet text and falls back to
  // itself.
  const texts = { 'activo-facet-reemplazar-valor-4.2.0': on, 'facet-Unitalla': 'Talla única' };
  facadeWith(texts).globalVars.versionApp = '4.2.0';
  expect(TestBed.runInInjectionContext(() => new FacetLabelPipe()).transform(value)).toBe(label);
});
