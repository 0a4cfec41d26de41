/*
 * Checks the helper's work on catalogue, picture and address records, partly through
 * `HelperProvider` and partly through functions imported directly. `helperWith` prepares the texts
 * that a test depends on and hands back the `globalVars` that the helper shares, so a test can set
 * the current store there or read a result from it.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { CatalogEntryView, CatalogGroupView } from '@services/api/records/catalogue';
import { facadeWith } from '../../../testing/facade';
import { HelperProvider } from '../helper';
import { type AddressPart, getDomicilioEspecifico } from './address';
import { getCategoryNameByBread, getPrecioOferta } from './catalogue';
import { getCustomImg } from './images';

const size = (value: string) => [{ identifier: 'Talla', values: [{ value, identifier: value.toLowerCase() }] }];
/**
 * The SKU carries its size in the same form as the product does, so the two can be matched by
 * value.
 */
const sku = (id: string, value: string) =>
  ({ uniqueID: id, partNumber: `P${id}`, attributes: size(value) }) as CatalogEntryView;

function helperWith(texts: Record<string, string> = {}) {
  const { globalVars } = facadeWith(texts);
  return { globalVars, helper: TestBed.inject(HelperProvider) };
}

it('tells the sizes of a product with their SKUs', () => {
  const { helper } = helperWith();
  const product = { attributes: size('XL'), sKUs: [sku('1', 'M'), sku('2', 'XL')] } as CatalogEntryView;
  // 'XL' belongs to the product and to the second SKU, hence id 2; the 'M' of the first SKU is not
  // among the product's own sizes and yields no entry.
  expect(helper.getEntryAttr(product)).toEqual([{ value: 'XL', identifier: 'xl', id: '2', partNumber: 'P2' }]);
  expect(helper.getEntryAttr(product, 'Color')).toEqual([]);
  // A price list with nothing but a 'Display' price gives a dash for the offer.
  expect(getPrecioOferta({ price: [{ usage: 'Display', value: '10' }] })).toBe('-');
});

it('builds the menu of categories without touching them', () => {
  const { helper, globalVars } = helperWith({ todos: 'Ver todo' });
  const of = (uniqueID: string, ...catalogGroupView: CatalogGroupView[]) => ({
    uniqueID,
    name: `CAT ${uniqueID}`,
    catalogGroupView,
  });
  // The tree is a > b > (c > d, e): c has a child, while d and e are leaves.
  const top = of('a', of('b', of('c', of('d')), of('e')));
  const before = JSON.stringify(top);
  helper.buildCategoriesMenu([top]);
  const menu = globalVars.slidesCategories.map(({ name, catalogGroupView }) => [
    name,
    catalogGroupView?.map((child) => child.name),
  ]);
  expect(menu).toEqual([
    ['Cat a', ['Cat b']],
    ['Cat b', ['Cat c', 'CAT e']],
    ['Cat c', ['Ver todo', 'CAT d']],
  ]);
  expect(JSON.stringify(top)).toBe(before);
});

it("keeps the current chain's facets and those of none", () => {
  const { helper, globalVars } = helperWith({ 'prefix-ribbon-1': 'QF_', 'prefix-ribbon-715839934': 'KZ_' });
  const facets = ['Marca', 'QF_Oferta', 'KZ_Nuevo'].map((name) => ({ name, value: name }));
  const names = (storeId: string | number) => {
    // The store is read anew at each call, so one helper can serve both chains in turn.
    globalVars.storeId = storeId;
    return helper.filterFacet(facets).map(({ name }) => name);
  };
  expect(names('1')).toEqual(['Marca', 'Oferta']);
  expect(names(715839934)).toEqual(['Marca', 'Nuevo']);
});

it('remembers each way to a product once', async () => {
  const { helper } = helperWith();
  const trail = getCategoryNameByBread([{ label: 'Hombre' }, { label: 'Tenis' }]);
  // One call at a time, so that each finds what the one before has stored.
  for (const id of ['1', '2', '1']) await helper.setBreadCrumbByOrderItem(trail, id);
  const stored = await TestBed.inject(KeyValueStorage).get('breadCrumbByOrderItem');
  expect(stored).toEqual([{ 1: 'Hombre - Tenis' }, { 2: 'Hombre - Tenis' }]);
});

it('finds pictures wherever they are', () => {
  const { helper } = helperWith({ BASE_URL_IMG_CATALOG: '/img', REPLACE_URL_IMG_BANNER_VELOXTR: '/kz' });
  // One path for each case: a full address stays as it is, a path with the folder gets only the
  // base, and a bare name gets both.
  const paths = ['https://a.mx/1.png', '/wcsstore/a.png', 'a.png'].map((path) => helper.getImgProducto(path));
  expect(paths).toEqual(['https://a.mx/1.png', '/img/wcsstore/a.png', '/img/wcsstore/a.png']);
  const categories = ['/wcsstore/ExtendedSitesCatalogAssetStore/a.png', undefined].map((thumbnail) => ({
    uniqueID: '1',
    name: '',
    thumbnail,
  }));
  // The store is passed as a number here, which works because the store is turned into a string
  // before it is compared.
  const pictures = helper.replaceUrlImg(categories, 715839934).map(({ img }) => img);
  expect(pictures).toEqual(['/kz/wcsstore/ZezeriStorefrontAssetStore/a.png', '']);
  const imagenes = { fotov4: { vista: [{ base64: 'data:1' }] } };
  expect(getCustomImg({ img: '/n.png', imagenes }, 'vista')).toBe('data:1');
  // Without a kind the list picture is looked for; `imagenes` has none, so `img` is next in line.
  expect(getCustomImg({ img: '/n.png', imagenes })).toBe('/n.png');
  expect(getCustomImg({})).toContain('sin-foto');
});

it.each<[string[], Partial<Record<AddressPart, string>>]>([
  [['Reforma|10'], { calle: 'Reforma', numExt: '10', numInt: '', colonia: '', rfc: '' }],
  [['Reforma|10|||5B', 'Juárez', 'XAXX010101000'], { numInt: '5B', colonia: 'Juárez', rfc: 'XAXX010101000' }],
  [[], { calle: '', numInt: '' }],
])('reads the address lines %o', (addressLine, parts) => {
  // Only the parts named in a row are compared, so a row can leave out what it doesn't care about.
  for (const [part, text] of Object.entries(parts)) {
    expect(getDomicilioEspecifico({ addressLine }, part as AddressPart)).toBe(text);
  }
});
