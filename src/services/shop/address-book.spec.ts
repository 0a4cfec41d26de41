import { TestBed } from '@angular/core/testing';
import { facadeWith } from '../../testing/facade';
import { AddressBook } from './address-book';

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
  http.on('GET', 'person/@self', () => {
    globalVars.person = { userId: '8' };
    return { userId: '7' };
  });
  await TestBed.inject(AddressBook).load();
  expect([globalVars.person, globalVars.direcciones]).toEqual([{ userId: '8' }, undefined]);
});
