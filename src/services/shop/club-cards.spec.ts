/*
 * Checks that loading the customer again replaces the old record, except for what a purchase in
 * progress still needs.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationProvider } from '@services/foundation/navigation';
import { facadeWith } from '../../testing/facade';
import { ClubCards } from './club-cards';

it('loads the customer again, and keeps the paying card and the addresses of a purchase in progress', async () => {
  const { http, globalVars } = facadeWith();
  const purchase = {
    contact: [{ nickName: 'Casa', addressId: '1' }],
    clubkzBalanceCheckoutCardType: '1' as const,
  };
  // The server's answer has no fax1, so this value must be gone afterwards.
  globalVars.person = { userId: '7', fax1: '48210', ...purchase };
  http.on('GET', 'person/@self', { userId: '7', firstName: 'Ana' }).on('GET', 'loyalty/flags', {});
  // ClubCards is listed here too, so that this injector creates it with the stub instead of the
  // root's navigation.
  const providers = [ClubCards, { provide: NavigationProvider, useValue: {} }];
  await Injector.create({ providers, parent: TestBed.inject(Injector) })
    .get(ClubCards)
    .readPerson();
  expect(globalVars.person).toEqual({ userId: '7', firstName: 'Ana', clubkzBalance: null, ...purchase });
});
