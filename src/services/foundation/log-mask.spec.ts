/*
 * Checks what is left of a value after masking. The first table compares exact results, so it also
 * shows what must stay readable. The second only requires that no part of the secret survives,
 * because masking a text may remove more than the secret itself.
 */
import { maskForLog } from './log-mask';

// The number 4111 stays because it is below 1e12, while 4111111111111111 becomes `***`. JSON
// inside JSON is unpacked step by step, so the result is the record `{ id: 2 }` and not a text.
// The harmless URL is decoded only to look for secrets; as none is found, it comes back still
// encoded.
it.each<[string, unknown, unknown]>([
  ['a text', 'Tarda mucho', 'Tarda mucho'],
  ['a number', 4111, 4111],
  ['undefined', undefined, undefined],
  ['null', null, null],
  ['an inner record', { logonPassword: 'x', in: { WCToken: 'x', name: 'Ana' } }, { in: { name: 'Ana' } }],
  ['a list of records', [{ CVV: '123', id: 1 }, { Password: 'x' }], [{ id: 1 }, {}]],
  [
    'pairs by their name',
    [
      { name: 'account', value: 'x' },
      { name: 'piAmount', value: '10' },
    ],
    [{ name: 'account' }, { name: 'piAmount', value: '10' }],
  ],
  ['pairs in capitals', { Name: 'cvv', Value: 'x', id: 1 }, { Name: 'cvv', id: 1 }],
  ['JSON as text', { error: '{"token":"x","code":"E1"}' }, { error: { code: 'E1' } }],
  ['a code next to a password', { password: 'x', code: 'A1B2C3', phone: '55' }, { phone: '55' }],
  ['JSON as text inside JSON as text', JSON.stringify(JSON.stringify({ cvv: '1', id: 2 })), { id: 2 }],
  ['an error', new Error('falló password=abc'), { name: 'Error', message: 'falló password=***' }],
  ['a harmless URL', '/search?term=ni%C3%B1o%20azul&page=2', '/search?term=ni%C3%B1o%20azul&page=2'],
  ['a card number in a URL', '/cards/4111111111111111/x', '/cards/***/x'],
  [
    'a card number of type number',
    { error: '{"card":4111111111111111,"at":-99.13}' },
    { error: { card: '***', at: -99.13 } },
  ],
  ['a card number as a name', { cards: { '4111111111111111': 1 } }, { cards: { '***': 1 } }],
  ['a card number in groups', 'la 4111 1111-1111 1111', 'la ***'],
  ['a value that JSON does not support', 10n, '[no se puede registrar]'],
])('logs %s', (_, value, logged) => {
  expect(maskForLog(value)).toEqual(logged);
});

// The samples put the secret where masking could stop too soon. In `logonPassword=a S3cr3t`,
// ending at the space would reveal the rest, so everything after `=` goes. The lone `%` in
// `off=50%` must not prevent `data` from being decoded.
it.each([
  ['a URL', 'https://h/me?fields=id&access_token=S3cr3t&x=1'],
  ['a form', 'logonId=a%40b.mx&logonPassword=S3cr3t%26more'],
  ['a form that was not encoded', 'logonPassword=a S3cr3t'],
  ['XML', '<usuario><password>S3cr3t</password></usuario>'],
  ['an encoded record in a URL', `/x?off=50%&data=${encodeURIComponent('{"pass":"S3cr3t"}')}`],
  ['an encoded card number', '/x?n=4111%201111%201111%201111'],
  ['a header', 'Authorization: Basic S3cr3t=='],
  ['a header with several cookies', 'Cookie: a=1; JSESSIONID=S3cr3t; b=S3cr3t'],
  ['a credential without a name', ['Basic S3cr3t==', 'Bearer S3cr3t.x-y']],
  ['incomplete JSON', '{"id":1,"password":"a\\"S3cr3t'],
  ['JSON within a text', 'Answer 400: {"cvv": "S3cr3t", "id": 1}'],
  ['a list within a text', 'Sent {"password": ["a", "S3cr3t"]}'],
  ['a pair within a text', 'Sent [{"name":"account","id":1,"value":"S3cr3t"}]'],
  ['an incomplete list of pairs, in which the value comes first', '[{"value":"S3cr3t","name":"account"},{"na'],
  ['escaped JSON within a text', 'Body "{\\"contraseña\\":\\"S3cr3t\\",\\"id\\":1}" was refused'],
  ['an upper-case name', { 'SET-COOKIE': 'S3cr3t', Contraseña: 'S3cr3t', AUTHORIZATION: 'S3cr3t' }],
  ['an error in a record', { failure: Object.assign(new Error('x'), { config: { headers: { WCToken: 'S3cr3t' } } }) }],
])('hides the secret of %s', (_, value) => {
  // As one text, nested fields and lists are searched too.
  const logged = JSON.stringify(maskForLog(value));
  // `1111` would be a remnant of the card number, and `more` is the end of a password that
  // contains an encoded `&`.
  expect(logged).not.toMatch(/S3cr3t|1111|Basic |more/);
});
