import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiCommerceProvider } from '@services/api/commerce';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { PageStack } from '@services/foundation/navigation';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { firstValueFrom } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { OpenCartProvider } from './open-cart';
import { SessionEnd } from './session-end';
import { WebAppRegistration } from './web-app-registration';

const secrets = ['userIdentity', 'JSESSIONID', 'authorizationBasic', 'fax2'];
const records = ['logged', 'person', 'personWebApp', 'direcciones', 'rememberedCards-ppp', 'cart-1', 'cart-715839934'];
const nothing = { secrets: secrets.map(() => ''), records: records.map(() => null) };

const texts = {
  'key-sesion-no-valida': 'CWXBB1010E',
  'sesion-no-valida-favor-de-iniciar-de-nuevo': 'Inicia de nuevo',
  'la-sesion-de-invitado-ha-expirado': 'Tu sesión expiró',
};
const over = { status: 401, error: JSON.stringify({ errors: [{ errorKey: 'CWXBB1010E' }] }) };

/** Signs a customer in, and records what the user sees. */
async function signedIn() {
  const { http, globalVars } = facadeWith(texts);
  const storage = TestBed.inject(KeyValueStorage);
  const secure = TestBed.inject(SecureStorageProvider);
  for (const key of secrets) await secure.set(key, { userId: '7' });
  for (const key of [...records, 'bienvenida']) await storage.set(key, true);
  globalVars.logged = true;
  globalVars.usuarioInicioSesion = { logonId: 'ana@kz.mx', logonPassword: 'secreto1' };
  const stored = async () => ({
    secrets: await Promise.all(secrets.map((key) => secure.get(key))),
    records: await Promise.all(records.map((key) => storage.get(key))),
  });

  const seen: string[] = [];
  const loader = TestBed.inject(LoaderProvider);
  vi.spyOn(loader, 'createAndPresent').mockImplementation(async (options) => {
    loader.isShow = true;
    seen.push(`loader: ${options?.content ?? ''}`);
  });
  vi.spyOn(loader, 'dismiss').mockImplementation(async () => {
    if (loader.isShow) seen.push('loader closed');
    loader.isShow = false;
  });
  const alerts = TestBed.inject(SimpleAlertProvider);
  vi.spyOn(alerts, 'accept').mockImplementation(async (...words) => void seen.push(`alert: ${words.join('|')}`));
  vi.spyOn(PageStack, 'restartAll').mockImplementation(
    async (keepPage) => void seen.push(keepPage ? 'first page below this one' : 'first page'),
  );
  http.on('POST', '/guestidentity', { userId: '-1002' });
  return { http, globalVars, storage, stored, seen, loader, sessionEnd: TestBed.inject(SessionEnd) };
}

it('removes all data of the customer before it requests a guest session, then stores the guest', async () => {
  const { http, globalVars, storage, stored, sessionEnd } = await signedIn();
  let atRequest: unknown;
  http.on('POST', '/guestidentity', async () => {
    atRequest = await stored();
    return { userId: '-1002', WCToken: 'a', WCTrustedToken: 'b', personalizationID: 'c' };
  });
  http.on('POST', 'peticiones/webapp', { imagenes: {} });
  await sessionEnd.cerrarSesion();

  expect(atRequest).toEqual(nothing);
  expect(globalVars).toMatchObject({ logged: false, person: { userId: '-1002' }, usuarioInicioSesion: {} });
  expect((await stored()).secrets[0]).toMatchObject({ userId: '-1002', WCToken: 'a' });
  expect(await storage.get('person')).toEqual({ userId: '-1002' });
  expect(await storage.get('bienvenida')).toBe(true);

  await vi.waitFor(() => expect(globalVars.personWebApp).toEqual({ imagenes: {} }));
  const { payload } = http.sent('peticiones/webapp')[0].body as { payload: object };
  const guest = { user_id: '-1002', aplicacion: 'kz', id_tipouser: 1, login_historico: '1', WCToken: 'a' };
  expect(payload).toMatchObject(guest);
  expect(payload).not.toHaveProperty('personalizationID');
  expect(payload).not.toHaveProperty('userId');
});

it('removes all data even if no guest session can be started, and shows the reason', async () => {
  const { http, stored, seen, sessionEnd } = await signedIn();
  http.on('POST', '/guestidentity', failure(0));
  await sessionEnd.cerrarSesion();
  expect(await stored()).toEqual(nothing);
  const alert = 'alert: Tu sesión está cerrada|fallo-conexion-a-internet';
  expect(seen).toEqual(['loader: ', 'loader closed', alert, 'first page']);
});

it("ignores a customer's record that arrives after they have signed out", async () => {
  const { http, globalVars, storage, sessionEnd } = await signedIn();
  let answer = (_: object) => {};
  http.on('POST', 'peticiones/webapp', new Promise<object>((resolve) => (answer = resolve)));
  http.on('POST', '/guestidentity', failure(500, 'down'));
  const registered = firstValueFrom(TestBed.inject(WebAppRegistration).registroWebApp({ userId: '7' }));
  await vi.waitFor(() => expect(http.sent('peticiones/webapp')).toHaveLength(1));
  await sessionEnd.cerrarSesion();
  answer({ imagenes: { foto: {} } });
  await registered;
  expect(globalVars.personWebApp).toBeNull();
  expect(await storage.get('personWebApp')).toBeNull();
});

it('distinguishes a session that is over from other failures', async () => {
  const { http, seen, sessionEnd } = await signedIn();
  for (const other of [
    undefined,
    { status: 401, error: '' },
    { status: 500, error: '{"errors":[{"errorKey":"E1"}]}' },
  ]) {
    expect(await sessionEnd.handle(other)).toBe(false);
  }
  expect([seen, http.sent('/guestidentity')]).toEqual([[], []]);

  expect(await sessionEnd.handle({ status: 500, error: '' }, { any401: true })).toBe(false);
  expect(await sessionEnd.handle({ status: 401, error: '' }, { pause: 0, any401: true })).toBe(true);
  expect(seen.splice(0)).toEqual(['loader: Inicia de nuevo', 'first page', 'loader closed']);
  expect(await sessionEnd.handle(over, { pause: 0, keepPage: true })).toBe(true);
  expect(seen).toEqual(['loader: Tu sesión expiró', 'first page below this one', 'loader closed']);
});

it('tells guests that their cart is lost', async () => {
  const { globalVars, seen, sessionEnd } = await signedIn();
  globalVars.logged = false;
  globalVars.storeId = '1';
  await TestBed.inject(OpenCartProvider).keep({ orderId: '7', orderItem: [{ productId: '10' }] } as never, '1');
  await sessionEnd.handle(over, { pause: 0 });
  await sessionEnd.handle(over, { pause: 0 });
  expect(seen.filter((each) => each.startsWith('alert'))).toEqual([expect.stringContaining('carrito nuevo')]);
});

it('starts one guest session for requests that fail together, and keeps an earlier loader open', async () => {
  const { http, seen, loader, sessionEnd } = await signedIn();
  await loader.createAndPresent({ content: 'Guardando' });
  const both = [over, over].map((failed) => sessionEnd.handle(failed, { pause: 0 }));
  expect(await Promise.all(both)).toEqual([true, true]);
  expect(http.sent('/guestidentity')).toHaveLength(1);
  expect(seen).toEqual(['loader: Guardando', 'loader: Inicia de nuevo', 'first page']);
});

it('ignores a refusal from before the user signed in again', async () => {
  const { http, seen, sessionEnd } = await signedIn();
  let refuse = (_: unknown) => {};
  http.on('GET', 'cart/@self', new Promise((resolve) => (refuse = resolve)));
  const refused = firstValueFrom(TestBed.inject(ApiCommerceProvider).getCart()).catch((late) => late);
  await vi.waitFor(() => expect(http.sent('cart/@self')).toHaveLength(1));
  await TestBed.inject(StoredPerson).begin({ userId: '7' });
  refuse(failure(401, over.error));
  expect([await sessionEnd.handle(await refused), seen]).toEqual([true, []]);
});
