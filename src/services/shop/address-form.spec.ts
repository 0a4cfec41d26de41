import { TestBed } from '@angular/core/testing';
import { addressForm, contactOf, fillIn, isDeliverable } from './address-form';

const newForm = () => TestBed.runInInjectionContext(addressForm);

it('sends every field of the form, and fills the form with the same values when the address is edited', () => {
  const form = newForm();
  const typed = Object.fromEntries(Object.keys(form.controls).map((name) => [name, `the ${name}`]));
  form.setValue(typed as ReturnType<typeof form.getRawValue>);
  const saved = contactOf(form);
  const editing = newForm();
  fillIn(editing, saved);
  expect(editing.getRawValue()).toEqual(typed);
});

it('an edited address keeps what another phone has changed', () => {
  const stored = { nickName: 'Casa', firstName: 'Zoë', addressLine: ['Orizaba|118|', 'Roma Norte'], zipCode: '06700' };
  const editing = newForm();
  fillIn(editing, stored);
  editing.controls.firstName.setValue('Zoé');
  editing.controls.firstName.markAsDirty();
  const now = {
    ...stored,
    addressId: '7',
    addressLine: ['Hidalgo|25|', 'Centro', 'XAXX010101000'],
    zipCode: '44100',
    attributes: [{ key: 'a', value: '1' }],
  };
  const edited = { ...now, firstName: 'Zoé', attributes: [...now.attributes, { key: 'addressField1', value: '' }] };
  expect(contactOf(editing, now)).toMatchObject(edited);

  // The form has corrected the state, which only holds where the postal code is still the same.
  editing.controls.state.setValue('Ciudad de México');
  editing.controls.state.markAsDirty();
  const states = ['06700', '44100'].map((zipCode) => contactOf(editing, { ...now, zipCode, state: 'Old' }));
  expect(states.map(({ state }) => state)).toEqual(['Ciudad de México', 'Old']);
  expect(states[0].addressLine).toEqual(now.addressLine);

  editing.controls.calle.markAsDirty();
  const { addressLine, zipCode } = contactOf(editing, now);
  expect([addressLine, zipCode]).toEqual([['Orizaba|118|', 'Roma Norte', 'XAXX010101000'], '06700']);
});

it.each([
  ['a number with a hyphen', ['Av. 5 (Sur)|12-B|4/5', 'Roma Norte'], true],
  [
    'a neighbourhood with other characters',
    ['Durango|12|', 'U.H. Santa Fe (Sección 2) - Lomas de Tarango y Ampliación'],
    true,
  ],
  ['no neighbourhood', ['Durango|12|', ''], false],
  ['no outside number', ['Durango||', 'Roma Norte'], false],
])('takes a stored address as it is, unless something is missing: %s', (_case, addressLine, complete) => {
  const stored = {
    nickName: 'Casa',
    firstName: 'Zoë',
    lastName: "O'Hara",
    phone1: '5512345678',
    email1: 'zoe@kz.mx',
    addressLine,
    zipCode: '06700',
    state: 'Ciudad de México',
    city: 'Cuauhtémoc',
  };
  const form = newForm();
  fillIn(form, stored);
  expect([isDeliverable(stored), form.valid]).toEqual([complete, complete]);
});

it('checks the characters of what is typed', () => {
  const { numExt } = newForm().controls;
  numExt.setValue('12-B');
  numExt.markAsDirty();
  for (const [value, valid] of [
    ['12-C', false],
    ['12 C', true],
    ['12-B', true],
  ] as const) {
    numExt.setValue(value);
    expect(numExt.valid, value).toBe(valid);
  }
});
