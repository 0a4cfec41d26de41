import { TestBed } from '@angular/core/testing';
import type { FacetView } from '@services/api/records/catalogue';
import { TranslateProvider } from '@services/foundation/translate';
import { facadeWith } from '../../testing/facade';
import { filterGroups } from './filter-groups';

const TEXTS = {
  'prefix-ribbon-1': 'KZT_',
  'prefix-ribbon-715839934': 'KZS_',
  'filtro-ManufacturerName': 'Marcas',
  'filtro-ListPrice_MXN': 'Precio',
  'menos-de': 'Menos de',
  'mas-de': 'Más de',
  entre: 'Entre',
  'facet-Nuevo': 'Nuevo',
};
const facet = (name: string, labels: string[], more: Partial<FacetView> = {}): FacetView => ({
  name,
  value: name,
  entry: labels.map((label) => ({ label, value: `v-${label}`, count: '0' })),
  ...more,
});

function groups(facets: FacetView[], hidden = '') {
  facadeWith(TEXTS).globalVars.storeId = '1';
  const dictionary = TestBed.inject(TranslateProvider);
  vi.spyOn(dictionary, 'list').mockReturnValue(hidden.split(',').filter(Boolean));
  return TestBed.runInInjectionContext(() => filterGroups())(facets);
}

it("returns the chain's own groups with their titles", () => {
  const facets = [
    facet('ManufacturerName', []),
    facet('KZT_Promociones', []),
    facet('KZS_Promociones', []),
    facet('OfferPrice_MXN', [], { value: 'price_mxn' }),
    facet('Familia', [], { extendedData: { displayable: 'false' } }),
    facet('Color', []),
    { value: 'without a name', entry: [] },
    facet('Talla', [], { value: undefined }),
  ];
  expect(groups(facets, 'Color').map(({ title }) => title)).toEqual(['Marcas', 'Promociones', 'Precio', 'Talla']);
});

it('puts price ranges into words, also in a second call', () => {
  const prices = [
    facet('Price', ['({* TO 500])', '({500 TO 1000])', '({2000.50 TO *])', 'Otros'], { value: 'price_mxn' }),
  ];
  const labels = ['Menos de $500.00', 'Entre $500.00 y $1,000.00', 'Más de $2,000.50', 'Otros'];
  for (const _ of [1, 2]) expect(groups(prices)[0].entries.map(({ label }) => label)).toEqual(labels);
});

it('sorts entries, and leaves out the count of those that the dictionary names', () => {
  const sized = facet('Talla', ['XL', 'Nuevo', '', 'M', 'L', 'S']);
  ['10', undefined, '1', '2', 'x', 0].forEach(
    (sequence, at) => (sized.entry![at].extendedData = { sequence } as never),
  );
  expect(groups([sized])[0].entries.map(({ label, count }) => [label, count])).toEqual([
    ['S', '0'],
    ['M', '0'],
    ['XL', '0'],
    ['Nuevo', null],
    ['L', '0'],
  ]);
});
