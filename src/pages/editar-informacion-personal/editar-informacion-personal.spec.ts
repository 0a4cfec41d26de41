import { TestBed } from '@angular/core/testing';
import type { Person } from '@services/api/records/person';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { fillIn, missingIn, type PersonalForm, personalForm, personUpdate } from './personal-form';
import { PersonalRecord } from './personal-record';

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
function form(changes: Partial<Person> = {}) {
  const filled = TestBed.runInInjectionContext(personalForm);
  fillIn(filled, { ...diego, ...changes });
  return filled;
}

/** On the servers, his other phone has changed all of this in the meantime. */
const now: Person = {
  ...diego,
  attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: 'Paz', pProfileAttrValue: '28' }],
  phone1: '5511112222',
  fax2: '6003110000000099',
  addressLine: ['Tonalá|9|', 'Roma Sur', 'XAXX010101000'],
};
const place = { zipCode: '06700', city: 'Cuauhtémoc', state: 'Ciudad de México', country: 'México' };

it.each<[string, Partial<PersonalForm['value']>, object]>([
  ['nothing', {}, {}],
  ['names', { firstName: 'Diego Iván', firstLastName: 'Pardo' }, { firstName: 'Diego Iván', lastName: 'Pardo' }],
  [
    'the second surname, in a list with the shoe size',
    { secondLastName: 'Ruiz' },
    { attributes: [{ ...now.attributes![0], contactInfoAttrValue: 'Ruiz' }] },
  ],
  ['the shoe size', { talla: '27' }, { x_userProfileField1: '27' }],
  [
    'both of them',
    { secondLastName: 'Ruiz', talla: '27' },
    {
      attributes: [{ ...now.attributes![0], contactInfoAttrValue: 'Ruiz', pProfileAttrValue: '27' }],
      x_userProfileField1: '27',
    },
  ],
  [
    'a part of the address, which changes as a whole but for the tax id',
    { numInt: '5' },
    { ...place, addressLine: ['Orizaba|118|5', 'Roma Norte', 'XAXX010101000'] },
  ],
  ['the numbers', { numeroClienteKzVale: '', tarjetaClubKz: '' }, { fax1: '', fax2: '' }],
])('sends only what the customer has changed: %s', (_, typed, update) => {
  const filled = form();
  filled.patchValue(typed);
  for (const name of Object.keys(typed)) filled.get(name)!.markAsDirty();
  expect(JSON.parse(JSON.stringify(personUpdate(filled, now)))).toEqual(update);
});

it('accepts a customer with little data, and says what is missing', () => {
  const filled = form(); // of the customer before
  fillIn(filled, { userId: '1002', firstName: 'Beto' });
  expect([filled.valid, filled.controls.numeroClienteKzVale.enabled, filled.value.city]).toEqual([false, false, '']);
  filled.patchValue({ firstLastName: 'Campos', email1: 'beto@kz.mx', zipCode: '06700', city: 'Cuauhtémoc' });
  expect(missingIn(filled)).toEqual(['telefono', 'calle', 'numero-exterior', 'colonia']);
});

it.each([
  ['a card number that is too short', { fax2: '600311000000482' }, false],
  ['no card', { fax2: '' }, true],
  ['a house number with a hyphen, which the servers have stored', { addressLine: ['Orizaba|118-4|', 'Roma'] }, true],
  ['a phone of nine digits', { phone1: '550044000' }, false],
  ['no postal code', { zipCode: undefined }, false],
])('%s, in %o: can be saved: %s', (_, changes, valid) => expect(form(changes).valid).toBe(valid));

it.each([
  ['after the session has ended', [failure(401)], 401, 0],
  ['and the response gets lost', [diego, failure(401)], undefined, 1],
  ['and the request gets lost', [diego, diego], 0, 1],
])('deletes an account, %s', async (_, answers, failed, sent) => {
  const { http } = facadeWith();
  http.on('GET', 'person/@self', () => answers.shift()).on('POST', 'eliminarCuentaUsuario', failure(0));
  const record = TestBed.runInInjectionContext(() => new PersonalRecord());
  const outcome = record.delete().then(
    () => undefined,
    ({ status }) => status,
  );
  expect([await outcome, http.sent('eliminarCuentaUsuario').length]).toEqual([failed, sent]);
});
