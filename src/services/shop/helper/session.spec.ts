/*
 * Checks how a session ends and how users are registered, against a fake server and the test's own
 * storage. `signedIn` fills both storages and `globalVars` as for a member, and its `stored` reads
 * the same keys back, so that a test can compare them with `nothing` at a moment of its choice.
 * The registration that follows a guest's sign-in runs unawaited, so tests must wait for its
 * effects.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@platform/device';
import { phone } from '@platform/phone';
import { KeyValueStorage } from '@platform/key-value-storage';
import { firstValueFrom } from 'rxjs';
import { facadeWith, outcome } from '../../../testing/facade';
import { failure } from '../../../testing/fake-http';
import { HelperProvider } from '../helper';
import { SecureStorageProvider } from '@services/foundation/secure-storage';

const secrets = ['userIdentity', 'JSESSIONID', 'authorizationBasic', 'fax2'];
/**
 * `startAnewAsGuest` doesn't list `person` or the carts among its own keys; it leaves them to
 * `storedPerson.remove()` and `openCart.forgetAll()`.
 */
const records = ['logged', 'person', 'personWebApp', 'direcciones', 'rememberedCards-ppp', 'cart-1', 'cart-715839934'];

async function signedIn() {
  const { http, globalVars } = facadeWith();
  const storage = TestBed.inject(KeyValueStorage);
  const secure = TestBed.inject(SecureStorageProvider);
  for (const key of secrets) await secure.set(key, { userId: '7' });
  // 'bienvenida' is kept out of `records` because it has to survive the sign-out.
  for (const key of [...records, 'bienvenida']) await storage.set(key, true);
  globalVars.logged = true;
  globalVars.usuarioInicioSesion = { logonId: 'ana@kz.mx', logonPassword: 'secreto1' };
  const stored = async () => ({
    secrets: await Promise.all(secrets.map((key) => secure.get(key))),
    records: await Promise.all(records.map((key) => storage.get(key))),
  });
  return { http, globalVars, storage, stored, helper: TestBed.inject(HelperProvider) };
}
/**
 * A missing key reads as an empty string from the secure storage but as null from the other one.
 */
const nothing = { secrets: secrets.map(() => ''), records: records.map(() => null) };

it('drops all of the member before a guest session is asked for, then stores the guest', async () => {
  const { http, globalVars, storage, stored, helper } = await signedIn();
  let atRequest: unknown;
  http.on('POST', '/guestidentity', async () => {
    // The snapshot is taken while the request is being answered. After `cerrarSesion` it would be
    // too late, as the guest's own identity and person are stored by then.
    atRequest = await stored();
    return { userId: '-1002', WCToken: 'a', WCTrustedToken: 'b', personalizationID: 'c' };
  });
  http.on('POST', 'peticiones/webapp', { imagenes: {} });
  expect(await firstValueFrom(helper.cerrarSesion())).toBeNull();

  expect(atRequest).toEqual(nothing);
  expect(globalVars).toMatchObject({ logged: false, person: { userId: '-1002' }, usuarioInicioSesion: {} });
  // The first of the secrets is `userIdentity`, the one that `keepGuest` writes.
  expect((await stored()).secrets[0]).toMatchObject({ userId: '-1002', WCToken: 'a' });
  expect(await storage.get('person')).toEqual({ userId: '-1002' });
  expect(await storage.get('bienvenida')).toBe(true);

  // `cerrarSesion` answers without waiting for the registration, so its result may come later.
  await vi.waitFor(() => expect(globalVars.personWebApp).toEqual({ imagenes: {} }));
  const { payload } = http.sent('peticiones/webapp')[0].body as { payload: object };
  const guest = { user_id: '-1002', aplicacion: 'kz', id_tipouser: 1, login_historico: '1', WCToken: 'a' };
  expect(payload).toMatchObject(guest);
  expect(payload).not.toHaveProperty('personalizationID');
  expect(payload).not.toHaveProperty('userId');
});

it('fails when no guest session can be had, and leaves nothing that would sign the member in again', async () => {
  const { http, stored, helper } = await signedIn();
  http.on('POST', '/guestidentity', failure(500, 'down'));
  expect(await outcome(helper.cerrarSesion())).toMatchObject({ failed: { status: 500 } });
  // The removal comes before the request, so a refused guest leaves the storages as empty as a
  // successful start would find them.
  expect(await stored()).toEqual(nothing);
});

it("keeps no member's record that arrives after he has signed out", async () => {
  const { http, globalVars, storage, helper } = await signedIn();
  // Holds the function that resolves the server's answer, so that the test decides when it
  // arrives.
  let answer = (_: object) => {};
  http.on('POST', 'peticiones/webapp', new Promise<object>((resolve) => (answer = resolve)));
  http.on('POST', '/guestidentity', failure(500, 'down'));
  const registered = firstValueFrom(helper.registroWebApp({ userId: '7' }));
  // The registration first asks for the push id; waiting here makes sure that its request is under
  // way before the sign-out begins.
  await vi.waitFor(() => expect(http.sent('peticiones/webapp')).toHaveLength(1));
  await outcome(helper.cerrarSesion());
  // The sign-out has cleared `lastRegistration`, so this answer no longer matches its own symbol:
  // the caller still gets it, but nothing is kept.
  answer({ imagenes: { foto: {} } });
  await registered;
  expect(globalVars.personWebApp).toBeNull();
  expect(await storage.get('personWebApp')).toBeNull();
});

it('starts one guest session for all who ask meanwhile', async () => {
  const { http, helper } = await signedIn();
  http.on('POST', '/guestidentity', { userId: '-1002' });
  // The second call finds `running` set and shares its promise. Once that settles `running` is
  // cleared, which is why the later call sends a second request.
  await Promise.all([firstValueFrom(helper.cerrarSesion()), firstValueFrom(helper.cerrarSesion())]);
  expect(http.sent('/guestidentity')).toHaveLength(1);
  await firstValueFrom(helper.cerrarSesion());
  expect(http.sent('/guestidentity')).toHaveLength(2);
});

it.each([
  ['Android phone', false, true],
  ['iPhone without permission for notifications', true, false],
])('registers the member of an %s without his e-mail and password', async (_, isIos, withPlayer) => {
  const { http } = facadeWith();
  http.on('POST', 'peticiones/webapp', {});
  Object.assign(TestBed.inject(Device), { isIos });
  // Notifications are denied in both cases, yet only the iPhone loses its `player_id`: on Android
  // the permission isn't asked about.
  phone.permissions.update((all) => ({ ...all, notifications: 'DENIED_ALWAYS' }));
  const identity = { userId: '7', Authorization: 'Basic YW5hOnNlY3JldG8x', personalizationID: 'c' };
  await firstValueFrom(TestBed.inject(HelperProvider).registroWebApp({ ...identity, id_tipouser: 4 }));
  const { payload } = http.sent('peticiones/webapp')[0].body as { payload: object };
  expect(payload).toMatchObject({ user_id: '7', id_tipouser: 4 });
  expect('player_id' in payload).toBe(withPlayer);
  // Searching the whole text of the payload also catches the credentials under another key or
  // deeper down.
  expect(JSON.stringify(payload)).not.toContain('Basic');
});
