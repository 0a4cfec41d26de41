import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { phone } from '@platform/phone';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { StoredPerson } from '@services/foundation/stored-person';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { AddressBook } from './address-book';
import { addressForm } from './address-form';
import { SessionEnd } from './session-end';

it('updates the second surname of the customer when it changes in their own address', async () => {
  const { http, globalVars } = facadeWith();
  const person = (surname: string) => ({
    userId: '7',
    nickName: 'Mi casa',
    addressId: '1',
    primary: 'true',
    attributes: [{ pProfileAttrValue: '26', contactInfoAttrKey: 'addressField1', contactInfoAttrValue: surname }],
  });
  globalVars.logged = true;
  globalVars.person = person('Luna');
  http.on('GET', 'person/@self', person('Paz')).on('GET', 'person/@self/contact', {});
  await TestBed.inject(AddressBook).load();
  expect(globalVars.person).toMatchObject(person('Paz'));
});

it('does not show the addresses of one user to the next one', async () => {
  const { http, globalVars } = facadeWith();
  globalVars.logged = true;
  globalVars.person = { userId: '7' };
  http.on('GET', 'person/@self/contact', { contact: [{ nickName: 'Casa', addressId: '2' }] });
  http.on('GET', 'person/@self', async () => {
    await TestBed.inject(StoredPerson).begin({ userId: '8' });
    return { userId: '7' };
  });
  await TestBed.inject(AddressBook).load();
  expect([globalVars.person, globalVars.direcciones]).toEqual([{ userId: '8' }, undefined]);
});

const mum = { nickName: 'Casa de mamá', addressId: '2', city: 'León' };
const moved = { nickName: 'Casa de mamá', city: 'Puebla' };
const office = { nickName: 'Oficina', city: 'Puebla' };
const saved = { addressId: '3', primary: 'false' };

it.each([
  ['a new name is saved', office, { contact: [mum] }, '', [mum, { ...office, ...saved }], ['POST']],
  ['the first one is saved', office, failure(404), '', [{ ...office, ...saved }], ['POST']],
  ['the user keeps the old one', moved, { contact: [mum] }, '', [mum], ['question']],
  ['the same one again', moved, { contact: [{ ...mum, ...moved }] }, '', [{ ...moved, ...saved }], ['POST']],
  ['the user replaces it', moved, { contact: [mum] }, SIMPLE_ALERT_OK, [{ ...moved, ...saved }], ['question', 'POST']],
  ['none is saved when the list fails to load', moved, failure(500), '', undefined, ['message']],
])('adds an address: %s', async (_case, contact, contacts, answer, expected, steps) => {
  const { http, globalVars } = facadeWith();
  const alerts = TestBed.inject(SimpleAlertProvider);
  const seen: string[] = [];
  vi.spyOn(alerts, 'cancelOk').mockImplementation(async () => (seen.push('question'), answer));
  vi.spyOn(alerts, 'accept').mockImplementation(async () => void seen.push('message'));
  globalVars.logged = true;
  http
    .on('GET', 'person/@self', { userId: '7' })
    .on('GET', 'person/@self/contact', contacts)
    .on('POST', 'person/@self/contact', () => {
      seen.push('POST');
      http.on('GET', 'person/@self/contact', failure(500)); // the address is saved, whatever fails from now on
      return { addressId: '3' };
    });
  expect(await TestBed.inject(AddressBook).save(() => contact)).toBe(steps.includes('POST') ? '3' : undefined);
  expect([globalVars.direcciones, seen]).toEqual([expected, steps]);
});

it('an edited address is written on what the servers have now', async () => {
  const { http } = facadeWith();
  http
    .on('GET', 'person/@self', { userId: '7' })
    .on('GET', 'person/@self/contact', { contact: [moved] })
    .on('POST', 'person/@self/contact', { addressId: '3' });
  await TestBed.inject(AddressBook).save((now) => ({ ...now!, phone1: '5511112222' }), mum);
  expect(http.sent('/contact').at(-1)!.body).toEqual({ ...moved, phone1: '5511112222' });
});

it('keeps a half-typed address when the phone puts the app away, which it may close then', () => {
  const { globalVars } = facadeWith();
  globalVars.person = { userId: '7' };
  const form = TestBed.runInInjectionContext(addressForm);
  TestBed.inject(AddressBook).keepTyped(form, TestBed.inject(DestroyRef));
  form.patchValue({ nickName: 'Casa' });
  form.markAsTouched();
  phone.pause.next();
  expect(globalVars.person.typedAddress?.nickName).toBe('Casa');
});

it.each([
  ['ends the session of a customer who edits their account', { any401: true }, 'session over'],
  ['is only explained during a purchase, so that the cart stays', undefined, 'message'],
])('a 401 with an unknown error %s', async (_case, check, expected) => {
  const { http } = facadeWith();
  const seen: string[] = [];
  vi.spyOn(TestBed.inject(SessionEnd), 'cerrarSesion').mockImplementation(async () => void seen.push('session over'));
  vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockImplementation(async () => void seen.push('message'));
  http
    .on('GET', 'person/@self', { userId: '7' })
    .on('GET', 'person/@self/contact', { contact: [mum] })
    .on('POST', 'person/@self/contact', failure(401, [{ errorKey: 'NEW' }]));
  expect(await TestBed.inject(AddressBook).save(() => office, null, check)).toBeUndefined();
  expect(seen).toEqual([expected]);
});
