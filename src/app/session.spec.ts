import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import type { UserIdentity } from '@services/api/records/person';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { of, Subject } from 'rxjs';
import { SessionRestore } from './session';

const identity = (userId: string) => ({ userId, WCToken: 't' }) as UserIdentity;

async function start(stored: { identity?: UserIdentity; logged?: boolean }, guest = of(identity('guest'))) {
  const storage = TestBed.inject(KeyValueStorage);
  const secure = TestBed.inject(SecureStorageProvider);
  await secure.set('userIdentity', stored.identity ?? '');
  await storage.set('person', { userId: 'member', firstName: 'Ana' });
  if (stored.logged) await storage.set('logged', true);
  const loginGuest = vi.spyOn(TestBed.inject(ApiResourcesProvider), 'loginGuest').mockReturnValue(guest);
  return {
    secure,
    loginGuest,
    globalVars: TestBed.inject(GlobalVarsProvider),
    session: TestBed.inject(SessionRestore),
  };
}

it.each([
  ['no identity is stored', {}],
  ['a sign-in was interrupted', { identity: identity('another') }],
])('opens a guest session when %s', async (_why, stored) => {
  const { session, globalVars, secure } = await start(stored);
  await session.recuperarInformacion();
  expect(globalVars.person).toEqual({ userId: 'guest' });
  expect(await secure.get('userIdentity')).toEqual(identity('guest'));
});

it.each([
  ['a member', true],
  ['a guest', false],
])('restores %s without a new session', async (_who, logged) => {
  const { session, globalVars, loginGuest } = await start({ identity: identity('member'), logged });
  await session.recuperarInformacion();
  expect([globalVars.logged, globalVars.person]).toEqual([logged, { userId: 'member', firstName: 'Ana' }]);
  expect(loginGuest).not.toHaveBeenCalled();
});

it('keeps the identity of a user who signs in before the guest session is ready', async () => {
  const answer = new Subject<UserIdentity>();
  const { session, secure, loginGuest } = await start({}, answer);
  const restoring = session.recuperarInformacion();
  expect(await session.readUser()).toBe(false); // this doesn't wait for the servers
  await vi.waitFor(() => expect(loginGuest).toHaveBeenCalled());
  await secure.set('userIdentity', identity('member'));
  answer.next(identity('guest'));
  await restoring;
  expect(await secure.get('userIdentity')).toEqual(identity('member'));
});
