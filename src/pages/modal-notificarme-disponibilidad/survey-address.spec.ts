import type { CatalogEntryView } from '@services/api/records/catalogue';
import { surveyAddress } from './survey-address';

const product = (partNumber: string, gender?: string, family?: string) =>
  ({
    partNumber,
    attributes: Object.entries({ Genero: gender, Familia: family }).flatMap(([identifier, value]) =>
      value ? { identifier, values: [{ value, identifier: value }] } : [],
    ),
  }) as CatalogEntryView;

it.each([
  ['https://a.mx/tallas/', product('A1', 'Niño', 'Calzado'), 'https://a.mx/tallas/A1/1/Nino-Calzado/origen:app'],
  ['https://a.mx//', product('A/1?x'), 'https://a.mx/A%2F1%3Fx/1/-/origen:app'],
  ['/encuesta', product('A1'), `${location.origin}/encuesta/A1/1/-/origen:app`],
  ['http://a.mx', product('A1'), null],
  ['javascript:alert(1)//', product('A1'), null],
])('with the setting %s and the product %o, the address is %s', (setting, entry, address) => {
  expect(surveyAddress(setting, entry, '1')).toBe(address);
});
