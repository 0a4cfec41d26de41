import { TestBed } from '@angular/core/testing';
import type { Person } from '@services/api/records/person';
import { personalForm, personUpdate } from './personal-form';

const diego: Person = {
  userId: '1004',
  firstName: 'Diego',
  lastName: 'Paredes',
  attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: 'Cruz', pProfileAttrValue: '27.5' }],
  email1: 'diego@kz.mx',
  phone1: '5500440004',
  dateOfBirth: '1990-05-20T00:00:00.000Z',
  gender: 'Unspecified',
  fax1: '48210',
  fax2: '6003110000004821',
  addressLine: ['Orizaba|118|4', 'Roma Norte', 'PACD900520AB1'],
  zipCode: '06700',
  city: 'Cuauhtémoc',
  state: 'Ciudad de México',
  country: 'México',
};
const form = (changes: Partial<Person> = {}) =>
  TestBed.runInInjectionContext(() => personalForm({ ...diego, ...changes }));

it('keeps unchanged values, and uses the field names of the commerce server', () => {
  const filled = form();
  expect(filled.valid).toBe(true);
  const { userId: _, ...fields } = diego;
  expect(personUpdate(filled.getRawValue(), diego, { fax1: '48210', fax2: '' })).toEqual({
    ...fields,
    attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: 'Cruz' }],
    dateOfBirth: '1990-05-20',
    fax2: '',
    x_userProfileField1: '27.5',
  });
});

it('accepts a customer with little data, and leaves out fields that were not chosen', () => {
  const person = { userId: '1002', firstName: 'Beto' };
  const filled = TestBed.runInInjectionContext(() => personalForm(person));
  expect([filled.valid, filled.controls.numeroClienteKzVale.enabled]).toEqual([false, false]);
  const update = JSON.parse(JSON.stringify(personUpdate(filled.getRawValue(), person, {})));
  for (const field of ['dateOfBirth', 'gender', 'x_userProfileField1']) expect(update).not.toHaveProperty(field);
});

it.each([
  ['a card number that is too short', { fax2: '600311000000482' }, false],
  ['no card', { fax2: '' }, true],
  ['a house number with a hyphen, which the servers have stored', { addressLine: ['Orizaba|118-4|', 'Roma'] }, true],
  ['a phone of nine digits', { phone1: '550044000' }, false],
  ['no postal code', { zipCode: undefined }, false],
])('%s, in %o: can be saved: %s', (_, changes, valid) => expect(form(changes).valid).toBe(valid));
