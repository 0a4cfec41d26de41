import type { FacetView } from '@services/api/records/catalogue';
import { keepChosen } from './keep-chosen';

const facet = (name: string, counts: Record<string, string>): FacetView => ({
  name,
  value: name,
  entry: Object.entries(counts).map(([label, count]) => ({ label, value: label, count })),
});
const before = [facet('Marcas', { Volea: '3', Brisa: '5' }), facet('Color', { Negro: '2', Rojo: '6' })];

it.each<[string, FacetView[], FacetView[]]>([
  ['all values are still there', before, before],
  ['a value is missing', [facet('Marcas', { Brisa: '1' })], [facet('Marcas', { Brisa: '1', Volea: '0' })]],
  [
    'a whole facet is missing',
    [facet('Talla', { M: '1' })],
    [facet('Talla', { M: '1' }), facet('Marcas', { Volea: '0' })],
  ],
])('keeps the chosen values when %s', (_title, facets, expected) => {
  expect(keepChosen(facets, before, ['Volea'])).toEqual(expected);
});
