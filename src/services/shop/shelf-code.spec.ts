import { readShelfCode } from './shelf-code';

it.each([
  ['1,00310-103-27', { partNumber: '00310-103-27' }],
  [
    'https://quenforta.example/p/tenis-brisa?color=2&SKU=a&PartNumber=00310',
    { partNumber: '00310', productName: 'tenis-brisa' },
  ],
  ['https://quenforta.example/playera-ni%C3%B1o-50%25', { productName: 'playera-niño-50%' }],
  ['https://quenforta.example/playera-niño', { productName: 'playera-niño' }],
  ['https://quenforta.example/tenis%2F..%2Fcart', { productName: 'tenis/../cart' }],
  ['https://quenforta.example/tenis/?sku=', null],
  ['https://quenforta.example/a/%2e%2e', null],
  ['1,..', null],
  ['00310-103-27', null],
  ['javascript:alert(1)', null],
])('reads %s', (text, named) => {
  expect(readShelfCode(text)).toEqual(named);
});
