/**
 * Writes the largest unit first and lets join call spanishNumber again for the remainder, until a
 * value below 30 is read straight from SMALL. It expects whole numbers from zero up.
 */
const SMALL = (
  'cero un dos tres cuatro cinco seis siete ocho nueve diez once doce trece catorce quince dieciséis diecisiete ' +
  'dieciocho diecinueve veinte veintiún veintidós veintitrés veinticuatro veinticinco veintiséis veintisiete ' +
  'veintiocho veintinueve'
).split(' ');
/**
 * Indexed by the tens digit. The first three are blank because SMALL covers values below 30.
 */
const TENS = ['', '', '', 'treinta', 'cuarenta', 'cincuenta', 'sesenta', 'setenta', 'ochenta', 'noventa'];
/**
 * The leading space makes split yield an empty entry 0, so "ciento" is at index 1.
 */
const HUNDREDS =
  ' ciento doscientos trescientos cuatrocientos quinientos seiscientos setecientos ochocientos novecientos'.split(' ');

/** Writes a whole number in words, in the form that stands before a noun: "veintiún", "treinta y un". */
export function spanishNumber(value: number): string {
  if (value < 30) return SMALL[value];
  if (value < 100) return join(TENS[Math.floor(value / 10)], value % 10, ' y ');
  if (value === 100) return 'cien';
  if (value < 1000) return join(HUNDREDS[Math.floor(value / 100)], value % 100);
  const thousands = Math.floor(value / 1000);
  if (value < 1e6) return join(thousands === 1 ? 'mil' : `${spanishNumber(thousands)} mil`, value % 1000);
  const millions = Math.floor(value / 1e6);
  return join(millions === 1 ? 'un millón' : `${spanishNumber(millions)} millones`, value % 1e6);
}

/**
 * A remainder of zero adds nothing: 40 is "cuarenta", not "cuarenta y cero".
 */
const join = (words: string, rest: number, by = ' ') => (rest ? words + by + spanishNumber(rest) : words);
