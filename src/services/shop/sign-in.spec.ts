import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { BiometricAccess } from '@services/foundation/biometric-access';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { wait } from '@services/foundation/values';
import { defer, firstValueFrom } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { ClubCards } from './club-cards';
import { SignInProvider } from './sign-in';

const ana = { logonId: 'ana@kz.mx', logonPassword: 'Señas1' };
const guest = { userId: '-1002', WCToken: 'guest' };

async function asGuest() {
  const { http, api, globalVars } = facadeWith();
  const secure = TestBed.inject(SecureStorageProvider);
  const storage = TestBed.inject(KeyValueStorage);
  globalVars.storeId = api.storeId = api.commerce.storeId = '715839934';
  await secure.set('userIdentity', guest);
  const cart = (orderId: string) => ({ orderId, orderItem: [{ productId: '10', quantity: '1.0' }] });
  await storage.set('cart-715839934', cart('7'));
  http.on('GET', 'cart/@self', cart('8')).on('POST', '/cart', {});
  http.on('POST', '/loginidentity', { userId: '7', WCToken: 'a', WCTrustedToken: 'b', personalizationID: 'c' });
  http.on('GET', '/person/@self', { userId: '7', logonId: 'ana@kz.mx', city: 'Puebla', fax2: '600' });
  http.on('GET', '/clubkz/', { enabled: {} });
  http.on('POST', 'peticiones/webapp', {});
  const signIn = TestBed.inject(SignInProvider);
  const begin = (remember: boolean, credentials = ana) =>
    signIn.begin(
      defer(() => api.login(credentials, '1')),
      { credentials, remember },
    );
  return { http, globalVars, secure, storage, signIn, begin };
}

it('keeps a customer signed in, and does not send the password to the web services', async () => {
  const { http, globalVars, secure, storage, signIn, begin } = await asGuest();
  await begin(true);
  const tokens = { WCToken: 'a', WCTrustedToken: 'b' };
  const Authorization = `Basic ${btoa('ana@kz.mx:Se\xc3\xb1as1')}`;
  const identity = { userId: '7', personalizationID: 'c', tokens, Authorization };
  expect(await secure.get('userIdentity')).toEqual(identity);
  expect(globalVars).toMatchObject({ logged: true, person: { userId: '7' } });
  expect(await storage.get('logged')).toBe(true);
  expect(http.sent('/cart').find(({ url }) => url.endsWith('/cart'))?.body).toMatchObject({
    orderItem: [{ productId: '10' }],
  });
  expect(await storage.get('cart-715839934')).toMatchObject({ orderId: '8' });

  await vi.waitFor(() => expect(http.sent('peticiones/webapp')).toHaveLength(1));
  const { payload } = http.sent('peticiones/webapp')[0].body as { payload: Record<string, string> };
  const credential = await firstValueFrom(secure.getValue('authorizationBasic'));
  expect(payload).toMatchObject({ user_id: '7', ciudad: 'Puebla', id_tipouser: 4, authorization_basic: credential });
  expect(JSON.stringify(payload)).not.toContain('Basic ');
  // Only the log-in itself goes to the main chain.
  const strays = http.requests.filter(({ url }) => url.includes('/store/1/')).map(({ url }) => url.split('/').at(-1));
  expect(strays).toEqual(['loginidentity']);

  const biometrics = TestBed.inject(BiometricAccess);
  await biometrics.activate(ana);
  await signIn.renewPassword('Nueva1');
  expect(await biometrics.credentials()).toEqual({ ...ana, logonPassword: 'Nueva1' });
  const renewed = { ...identity, Authorization: `Basic ${btoa('ana@kz.mx:Nueva1')}` };
  expect(await secure.get('userIdentity')).toEqual(renewed);
  await signIn.renewPassword('Nueva1', { userId: '7', WCToken: 'd', personalizationID: 'e' });
  expect(await secure.get('userIdentity')).toEqual({
    ...renewed,
    personalizationID: 'e',
    tokens: { WCToken: 'd' },
  });
});

it('opens the same favourites, whatever capitals the customer types', async () => {
  const { secure, begin } = await asGuest();
  const credentials = new Set();
  for (const logonId of ['ana@kz.mx', 'Ana@KZ.mx']) {
    await begin(false, { ...ana, logonId });
    credentials.add(await firstValueFrom(secure.getValue('authorizationBasic')));
  }
  expect(credentials.size).toBe(1);
});

it.each([
  ['ANA@kz.mx', 'Casa'],
  ['luz@kz.mx', undefined],
])('remembers the address of a guest with the e-mail %s: %s', async (email1, name) => {
  const { globalVars, begin } = await asGuest();
  globalVars.person = { userId: '-1002', contact: [{ nickName: 'Casa', email1 }] };
  await begin(false);
  await TestBed.inject(ClubCards).readPerson();
  expect(globalVars.person.typedAddress?.nickName).toBe(name);
});

it('signs a customer in without waiting for the club, whose cards are added when it responds', async () => {
  const { http, globalVars, begin } = await asGuest();
  const sentBefore: number[] = [];
  http.on('GET', '/person/@self', async () => {
    await wait(20);
    sentBefore.push(http.requests.length);
    return { userId: '7' };
  });
  let respond = (_: object) => undefined as void;
  http.on('GET', '/clubkz/', new Promise((resolve) => (respond = resolve)));
  await begin(false);
  expect(globalVars).toMatchObject({ logged: true, person: { userId: '7' } });
  expect(globalVars.person).not.toHaveProperty('clubkzBalance');
  expect(sentBefore[0]).toBe(2); // Further requests could each have begun a session of their own.
  respond({ enabled: {} });
  await vi.waitFor(() => expect(globalVars.person).toHaveProperty('clubkzBalance'));
});

it('restores the guest session if the customer can not be loaded', async () => {
  const { http, globalVars, secure, begin } = await asGuest();
  http.on('GET', '/person/@self', failure(500, 'down'));
  await expect(begin(false)).rejects.toMatchObject({ status: 500 });
  expect(await secure.get('userIdentity')).toEqual(guest);
  expect(await secure.get('authorizationBasic')).toBe('');
  expect(globalVars.logged).toBe(false);
});
