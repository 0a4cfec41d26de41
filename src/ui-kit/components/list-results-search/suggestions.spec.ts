/*
 * Checks that marking finds the typed text in several spellings without losing a character, and
 * that entries are selected by name.
 */
import { entriesOf, markMatch } from './suggestions';

// Columns are value, typed text and expected match. "ten" is found in "Tenis Nike" only as "Ten",
// the capitalized form.
it.each([
  ['Tenis Nike', 'ten', 'Ten'],
  ['BRISA 3', 'Brisa', 'BRISA'],
  ['balón de futbol', 'futbol', 'futbol'],
  ['<b>x</b>', 'b', 'b'],
  ['Gorra', 'zapato', ''],
  ['Gorra', '', ''],
])('marks in "%s" the typed text "%s"', (value, typed, match) => {
  const marked = markMatch(value, typed);
  expect(marked.match).toBe(match);
  expect(marked.before + marked.match + marked.after).toBe(value);
});

it('leaves out a category when only its path contains the text', () => {
  const entry = [
    { name: 'Hombre', fullPath: 'Tenis > Hombre', value: '1' },
    { name: 'TENIS', fullPath: 'Hombre > TENIS', value: '2' },
  ];
  const answer = { suggestionView: [{ identifier: 'Category' as const, entry }] };
  expect(entriesOf(answer, 'Category', ' tenis ').map((found) => found.value)).toEqual(['2']);
  expect(entriesOf(answer, 'Brand', 'tenis')).toEqual([]);
});
