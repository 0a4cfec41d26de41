/*
 * Checks how attribute values are matched with SKUs, which price counts as the selling price, and
 * how facets are filtered by chain. The reader calls inject, so catalogueWith creates it in an
 * injection context, and also returns globalVars so that a test can change the store between
 * calls.
 */
import { TestBed } from '@angular/core/testing';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { facadeWith } from '../../testing/facade';
import { catalogueReader, getPrecioOferta } from './catalogue';

const size = (value: string) => [{ identifier: 'Talla', values: [{ value, identifier: value.toLowerCase() }] }];
const sku = (id: string, value: string) =>
  ({ uniqueID: id, partNumber: `P${id}`, attributes: size(value) }) as CatalogEntryView;

function catalogueWith(texts: Record<string, string> = {}) {
  const { globalVars } = facadeWith(texts);
  return { globalVars, ...TestBed.runInInjectionContext(catalogueReader) };
}

it('returns the sizes of a product with their SKUs', () => {
  const { getEntryAttr } = catalogueWith();
  const product = { attributes: size('XL'), sKUs: [sku('1', 'M'), sku('2', 'XL')] } as CatalogEntryView;
  // Only SKU 2 has the value XL, so its id and part number join the value.
  expect(getEntryAttr(product)).toEqual([{ value: 'XL', identifier: 'xl', id: '2', partNumber: 'P2' }]);
  expect(getEntryAttr(product, 'Color')).toEqual([]);
  expect(getPrecioOferta({ price: [{ usage: 'Display', value: '10' }] })).toBe('-');
});

it("keeps the current chain's facets and those without a chain", () => {
  const { filterFacet, globalVars } = catalogueWith({ 'prefix-ribbon-1': 'QF_', 'prefix-ribbon-715839934': 'KZ_' });
  const facets = ['Marca', 'QF_Oferta', 'KZ_Nuevo'].map((name) => ({ name, value: name }));
  const names = (storeId: string | number) => {
    globalVars.storeId = storeId;
    return filterFacet(facets).map(({ name }) => name);
  };
  // For store 1, QF_ is cut from QF_Oferta, KZ_Nuevo is dropped for its foreign mark, and Marca
  // has no mark.
  expect(names('1')).toEqual(['Marca', 'Oferta']);
  expect(names(715839934)).toEqual(['Marca', 'Nuevo']);
});
