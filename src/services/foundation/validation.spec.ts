import { PLYR_COUPON_PATTERN, ValidationProvider } from './validation';

const rules = new ValidationProvider();

it.each([
  [
    'validEmail',
    ['', 'ana.ruiz-2@correo.com.mx', 'ana@correo.online', null, 5],
    ['ana@correo', 'ana@correo.x', 'a b@correo.mx'],
  ],
  ['isValidPassword', ['abc123', 'a1\'"\\/;:'], ['abcdef', '123456', 'abc 123', 'abc123}', '']],
  ['validPhoneNumber', ['', '55-1234.5678'], ['+5255', '55 12']],
  ['validUserWithOutSpecialWithWhiteSpace', ['José Ñúñez 2', 'Agüero'], ["O'Hara"]],
  ['validUserWithOutSpecialWithOutNumberWithWhiteSpace', ['José Ñúñez', 'ARGÜELLES'], ['Ana 2']],
  ['validStreet', ['Av. Juárez, Sur', 'Sigüenza'], ['Av. 5 #3']],
  ['validNumberAndLetters', ['A 12'], ['Á']],
] as const)('%s', (rule, good, bad) => {
  for (const value of good) expect(rules[rule]({ value }), `${value}`).toBeNull();
  for (const value of bad) expect(rules[rule]({ value }), `${value}`).not.toBeNull();
});

it('finds a promotion code of that family anywhere in a text', () => {
  expect(['XR12345', 'P1', 'r12345', 'PLYR'].map((code) => PLYR_COUPON_PATTERN.test(code))).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
