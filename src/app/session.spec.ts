/*
 * Checks that a start of the app ends with one consistent user, whatever the last run left in
 * storage. The first tests prepare the plain and the secure storage by hand and replace the guest
 * login. The last one records the storage writes of a whole sign-in and sign-out, then starts the
 * app again from each shorter or longer part of that record.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import type { UserIdentity } from '@services/api/records/person';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { SessionEnd } from '@services/shop/session-end';
import { SignInProvider } from '@services/shop/sign-in';
import { IDBFactory } from 'fake-indexeddb';
import { createStore, entries, promisifyRequest } from 'idb-keyval';
import { defer, of, Subject } from 'rxjs';
import { facadeWith } from '../testing/facade';
import { SessionRestore } from './session';

const identity = (userId: string) => ({ userId, WCToken: 't' }) as UserIdentity;

/**
 * The stored person is the same "member" in each case. The cases differ in the identity beside it
 * and in whether the logged flag was written, which is what SessionRestore compares.
 */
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

// In the second case the identity "another" doesn't match the person "member" and nobody is logged
// in. The leftovers therefore belong to neither a member nor a guest, and are dropped.
it.each([
  ['no identity is stored', {}],
  ['a sign-in was interrupted', { identity: identity('another') }],
])('opens a guest session when %s', async (_why, stored) => {
  const { session, globalVars, secure } = await start(stored);
  await session.recuperarInformacion();
  // The exact match also shows that the first name of the former person is gone.
  expect(globalVars.person).toEqual({ userId: 'guest' });
  expect(await secure.get('userIdentity')).toEqual(identity('guest'));
});

// For the guest, person and identity share an id, and with no stored credential that is enough to
// be restored without the logged flag.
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
  // A Subject lets the test decide when the guest login answers, so that the sign-in falls between
  // request and answer.
  const answer = new Subject<UserIdentity>();
  const { session, secure, loginGuest } = await start({}, answer);
  const restoring = session.recuperarInformacion();
  expect(await session.readUser()).toBe(false); // this doesn't wait for the servers
  // A Subject doesn't repeat values for late subscribers. An answer sent before the request was
  // made would be lost, and the restore would never finish.
  await vi.waitFor(() => expect(loginGuest).toHaveBeenCalled());
  await secure.set('userIdentity', identity('member'));
  answer.next(identity('guest'));
  await restoring;
  expect(await secure.get('userIdentity')).toEqual(identity('member'));
});

/** Records what is written to the phone's storage from now on. `replay` makes a phone that has only the first writes. */
function recordWrites() {
  const writes: { database: string; store: string; write: (store: IDBObjectStore) => IDBRequest }[] = [];
  // Only put and delete are recorded, so a change made by another method of the store, such as
  // clear, would be missing from the replay.
  for (const change of ['put', 'delete'] as const) {
    // Taken before the spy is in place. Replayed writes call this original and so aren't recorded
    // a second time.
    const original = IDBObjectStore.prototype[change] as (...args: unknown[]) => IDBRequest;
    vi.spyOn(IDBObjectStore.prototype, change).mockImplementation(function (this: IDBObjectStore, ...args: unknown[]) {
      const write = (store: IDBObjectStore) => original.apply(store, args);
      writes.push({ database: this.transaction.db.name, store: this.name, write });
      return write(this) as never;
    });
  }
  const replay = async (count: number) => {
    // A new factory has no databases, so nothing of the previous pass is left.
    globalThis.indexedDB = new IDBFactory();
    for (const { database, store, write } of writes.slice(0, count)) {
      // Each write is awaited before the next, which keeps the recorded order.
      await createStore(database, store)('readwrite', (opened) => promisifyRequest(write(opened)));
    }
  };
  return { writes, replay };
}

it('finds customers signed in, or nothing of them, if the app was closed at any moment while they signed in or out', async () => {
  const open = async () => {
    const { http, api, globalVars } = facadeWith();
    globalVars.storeId = '1';
    http.on('POST', '/guestidentity', { userId: 'guest' }).on('POST', 'peticiones/webapp', {});
    http.on('POST', '/loginidentity', { userId: 'ana' }).on('GET', '/clubkz/', {});
    http.on('GET', '/person/@self', { userId: 'ana', fax2: '6003' }).on('GET', 'cart/@self', null);
    await TestBed.inject(SessionRestore).recuperarInformacion();
    return { api, globalVars };
  };
  // Recording starts before the first start of the app, as a replay must also contain the guest
  // session that existed before the sign-in.
  const { writes, replay } = recordWrites();
  const { api } = await open();
  const before = writes.length;
  const credentials = { logonId: 'ana', logonPassword: 'Muestra1' };
  const identify = defer(() => api.login(credentials, '1'));
  await TestBed.inject(SignInProvider).begin(identify, { credentials });
  // Data that a customer leaves behind while using the app. After signing out, the search for
  // "ana" below must not find it.
  for (const key of ['direcciones', 'personWebApp', 'rememberedCards-ppp', 'guest-carts', 'cart-1']) {
    await TestBed.inject(KeyValueStorage).set(key, 'of ana');
  }
  await TestBed.inject(SessionEnd).cerrarSesion();

  const found = new Set<string>();
  // With 5 writes before the sign-in and 30 in all, the app is started 26 times, after 5, 6 and so
  // on up to 30 writes. The end is fixed at the beginning because each start records further
  // writes, which would otherwise prolong the loop.
  for (let count = before, all = writes.length; count <= all; count++) {
    await replay(count);
    const { globalVars } = await open();
    const secure = TestBed.inject(SecureStorageProvider);
    const user = globalVars.logged ? 'ana' : 'guest';
    found.add(user);
    // Either user is acceptable at any point, but the flag, the person and the identity must agree
    // on who it is.
    expect([globalVars.person?.userId, await secure.get('userIdentity')]).toEqual([user, { userId: user }]);
    // A customer who is still signed in may have data on the phone, so the checks for leftovers
    // are for guests only.
    if (user === 'ana') continue;
    const secrets = ['JSESSIONID', 'authorizationBasic', 'fax2'].map((key) => secure.get(key));
    expect(await Promise.all(secrets)).toEqual(['', '', '']);
    expect(JSON.stringify(await entries(createStore('__clubKZ', 'values')))).not.toContain('ana');
  }
  // A Set keeps the order of first insertion: the earliest start finds the guest, and a later one
  // finds the customer. This also proves that both outcomes really occurred.
  expect([...found]).toEqual(['guest', 'ana']);
});
