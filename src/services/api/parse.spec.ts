import { parse } from './parse';

it.each([
  ['', null],
  ['null', null],
  ['{"status": null, "data": {"orders": null, "total": 0}}', { data: { total: 0 } }],
  ['{"orders": [null, {"id": 1}]}', { orders: [{ id: 1 }] }],
  // The second line of an address is the neighbourhood, the third a tax number.
  ['{"addressLine": ["Durango|245|", null, "RIAN800101AB1"]}', { addressLine: ['Durango|245|', '', 'RIAN800101AB1'] }],
  [
    '{"uniqueID": 7, "parentCatalogGroupID": [8], "quantity": 2}',
    { uniqueID: '7', parentCatalogGroupID: ['8'], quantity: 2 },
  ],
])('tidies up %s', (text, expected) => {
  expect(parse(text)).toEqual(expected);
});
