import {
  capitalised,
  flattenObj,
  formatNumber,
  generateLogonPasswordByFacebookId,
  getDistanceBetweenPoints,
  getFullLastName,
  getNombreCompleto,
  getTipoIdUser,
  hideCard,
  isValid,
  isValidHttpUrl,
  luhnCheckCreditCard,
  objToQuery,
  toCents,
  withoutAccents,
} from './values';

it('tells empty values from others', () => {
  expect([0, NaN, true, 'a', [0], { a: null }].every(isValid)).toBe(true);
  expect([null, undefined, false, '', [], {}, new Date()].some(isValid)).toBe(false);
});

it('converts records to query strings', () => {
  expect(objToQuery({ a: 1, b: { c: 'x y' }, d: null, e: undefined, f: [1, 2] })).toBe('a=1&b.c=x+y&f=1%2C2');
  expect(objToQuery({})).toBe('');
  expect(flattenObj({ a: { b: { c: 1 } } })).toEqual({ 'a.b.c': 1 });
});

it.each([
  ['1649', '$1,649.00'],
  ['1234567.5', '$1,234,567.50'],
  ['$1,649.90', '$1,649.90'],
  [1.005, '$1.01'],
  ['999.999', '$1,000.00'],
  ['-0.001', '$0.00'],
  [-1234.5, '-$1,234.50'],
  ['-', '-'],
  ['', '-'],
  [null, '-'],
])('formats the amount %s as %s', (amount, text) => expect(formatNumber(amount)).toBe(text));

it.each([
  ['0,0.00', '1,234,567.50'],
  ['0.00', '1234567.50'],
  ['0', '1234568'],
  ['$0,0', '$1,234,568'],
])('formats an amount with the pattern %s', (pattern, text) => expect(formatNumber(1234567.5, pattern)).toBe(text));

it('adds money without rounding errors', () => {
  expect(toCents('0.10') + toCents('0.20')).toBe(toCents('0.30'));
  expect(toCents(1.1) * 3).toBe(330);
});

it('checks and masks card numbers', () => {
  expect(luhnCheckCreditCard('4242424242424242')).toBe(true);
  for (const wrong of ['4242424242424241', '0000000000000000', '', '4242 4242 4242 4242']) {
    expect(luhnCheckCreditCard(wrong)).toBe(false);
  }
  expect(hideCard('4242424242421234', null, 'XXXX - ')).toBe('XXXX - 1234');
  expect(hideCard('4242424242421234', 'unmask')).toBe('4242 - 4242 - 4242 - 1234');
});

it('builds the full names of persons and contacts, and finds the user type', () => {
  const person = { firstName: ' Ana ', lastName: 'Ruiz ' };
  const asPerson = [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: 'Paz' }];
  const asContact = [{ key: 'addressField1', value: 'Paz' }];
  expect(getNombreCompleto({ ...person, attributes: asPerson })).toBe('Ana Ruiz Paz');
  expect(getNombreCompleto({ ...person, attributes: asContact })).toBe('Ana Ruiz Paz');
  expect(getNombreCompleto({ firstName: 'Ana', attributes: asPerson })).toBe('Ana Paz');
  expect(getFullLastName(person)).toBe('Ruiz');
  expect([{ fax1: '1', fax2: '2' }, { fax1: '1' }, { fax1: '', fax2: '2' }, null].map(getTipoIdUser)).toEqual([
    6, 3, 4, 1,
  ]);
});

it('returns a valid password for each Facebook account, always the same one for the same account', async () => {
  const password = await generateLogonPasswordByFacebookId('1029384756');
  expect(password).toMatch(/^(?=.*\d)(?=.*[A-Za-z])[A-Za-z0-9]{16,}$/);
  expect(password).not.toContain('1029384756');
  expect(await generateLogonPasswordByFacebookId('1029384756')).toBe(password);
  expect(await generateLogonPasswordByFacebookId('1029384757')).not.toBe(password);
});

it('writes texts, also those that a server left out or sent as null', () => {
  expect(['ÑOÑO', '', undefined, null].map(capitalised)).toEqual(['Ñoño', '', '', '']);
  expect(['Ñandú', undefined, null].map(withoutAccents)).toEqual(['Nandu', '', '']);
});

it('measures distances and recognises web addresses', () => {
  const [mexico, guadalajara] = [
    { lat: 19.4326, lng: -99.1332 },
    { lat: 20.6597, lng: -103.3496 },
  ];
  expect(getDistanceBetweenPoints(mexico, guadalajara, 'km')).toBeCloseTo(461, -1);
  expect(getDistanceBetweenPoints(mexico, guadalajara)).toBeCloseTo(286, -1);
  expect(getDistanceBetweenPoints(mexico, guadalajara, 'leagues')).toBeNaN();
  expect(['https://a.mx/b', 'javascript:alert(1)', '/b', 'tel:1'].map(isValidHttpUrl)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
