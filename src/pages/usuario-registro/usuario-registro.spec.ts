import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ValidationProvider } from '@services/foundation/validation';
import { NewCredentials } from '@services/shop/new-credentials';
import { SignInProvider } from '@services/shop/sign-in';
import { firstValueFrom } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { AccountCreation, personRegistration } from './account-creation';
import { signUpForm } from './sign-up-form';

const most = { firstName: 30, firstLastName: 40, secondLastName: 40, logonId: 241, phone1: 10 };
const form = (...social: object[]) => signUpForm(new ValidationProvider(), most as never, social[0] as never);

it.each([
  [{ first_name: 'Ana', middle_name: 'Lía', last_name: 'Ríos Luna Paz' }, ['Ana Lía', 'Ríos', 'Luna', '']],
  [{ first_name: 'Cher', email: 'cher@social.example' }, ['Cher', '', '', 'cher@social.example']],
  [{}, ['', '', '', '']],
])('fills in the data of a social profile: %o', (profile, expected) => {
  const { controls, value } = form({ id: '1', ...profile });
  const { firstName, firstLastName, secondLastName, logonId } = { ...value, logonId: controls.logonId.value };
  expect([firstName, firstLastName, secondLastName, logonId]).toEqual(expected);
  expect([controls.logonId.enabled, controls.logonPassword.enabled]).toEqual([!expected[3], false]);
});

const signUp = {
  ...form().getRawValue(),
  firstName: 'Ana',
  firstLastName: 'Ríos',
  logonId: 'ana@kz.mx',
  phone1: '5500000000',
  logonPassword: 'secreto1',
  logonPasswordVerify: 'secreto1',
  terminosCondiciones: true,
};

it.each([
  [{}, true],
  [{ terminosCondiciones: false }, false],
  [{ phone1: '550000000' }, false],
  [{ logonPasswordVerify: 'Secreto1' }, false],
  [{ tarjetaClubKz: '600311000000482' }, false],
  [{ tarjetaClubKz: '6003110000004821' }, true],
])('can be sent with %o: %s', (change, valid) => {
  const filled = form();
  filled.patchValue({ ...signUp, ...change });
  expect(filled.valid).toBe(valid);
});

it('uses the field names of the commerce server', () => {
  const account = {
    firstName: 'Ana',
    lastName: 'Ríos',
    attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: '' }],
    logonId: 'ana@kz.mx',
    email1: 'ana@kz.mx',
    phone1: '5500000000',
    logonPassword: 'secreto1',
    logonPasswordVerify: 'secreto1',
    country: 'México',
    fax1: '',
    fax2: '',
    receiveEmailPreference: [{ storeID: '715839934', value: 'false' }],
  };
  expect(personRegistration(signUp, { country: 'México' }, 715839934)).toEqual(account);
  const more = personRegistration({ ...signUp, talla: '24.5' }, { social: { id: '7' } }, '1');
  expect(more).toMatchObject({ x_userProfileField1: '24.5', facebookId: '7' });
});

it('logs the customer in if the response to the registration is empty', async () => {
  const { http } = facadeWith();
  http.on('POST', '/person', '').on('POST', '/loginidentity', { userId: '7' });
  const begin = vi.spyOn(TestBed.inject(SignInProvider), 'begin').mockResolvedValue({ userId: '7' });
  const providers = [AccountCreation, NewCredentials];
  const accounts = Injector.create({ providers, parent: TestBed.inject(Injector) }).get(AccountCreation);
  await accounts.create(signUp, {});
  expect(await firstValueFrom(begin.mock.calls[0][0])).toEqual({ userId: '7' });
});
