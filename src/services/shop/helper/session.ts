import { inject } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PushService } from '@platform/push';
import type { Person, PersonWebApp, UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { defer, firstValueFrom, type Observable } from 'rxjs';
import { AppsflyerProvider, AppsflyerRegistrationMethod } from '@services/foundation/appsflyer';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { OpenCartProvider } from '../open-cart';

/** An identity or a person, with what the caller knows besides: user type, kind of sign-in, place, picture. */
export type RegistrationSource = { userId: string } & Record<string, unknown>;

/** Ends the user's session, and makes users known to the web services. */
export function sessionOperations() {
  const api = inject(ApiResourcesProvider);
  const appsflyer = inject(AppsflyerProvider);
  const device = inject(Device);
  const globalVars = inject(GlobalVarsProvider);
  const openCart = inject(OpenCartProvider);
  const push = inject(PushService);
  const secureStorage = inject(SecureStorageProvider);
  const storage = inject(KeyValueStorage);
  const storedPerson = inject(StoredPerson);

  let running: Promise<null> | undefined;
  /** The latest registration. Answers to earlier ones are ignored: somebody else may have signed in since. */
  let lastRegistration: symbol | undefined;

  /** Removes the member's data first, so that nobody stays signed in when a later step fails. */
  async function startAnewAsGuest(): Promise<null> {
    const wasMember = globalVars.logged;
    globalVars.logged = false;
    globalVars.person = globalVars.personWebApp = globalVars.direcciones = null;
    globalVars.usuarioInicioSesion = {};
    lastRegistration = undefined;

    const secrets = ['userIdentity', 'JSESSIONID', ...(wasMember ? ['authorizationBasic'] : [])];
    const records = ['logged', 'personWebApp', 'direcciones', 'rememberedCards-ppp'];
    await Promise.allSettled([
      ...secrets.map((key) => firstValueFrom(secureStorage.removeValue(key))),
      storedPerson.remove(),
      ...records.map((key) => storage.remove(key)),
      openCart.forgetAll(),
    ]);

    await openGuestSession();
    if (wasMember) globalVars.personWebApp ??= {};
    return null;
  }

  async function openGuestSession(): Promise<void> {
    const guest = await firstValueFrom(api.loginGuest());
    appsflyer.trackCompleteRegistration({ af_registration_method: AppsflyerRegistrationMethod.GUEST });
    await keepGuest(guest);
    const { TIPO_USER_NONE, LOGIN_HISTORICO_YES } = AppConstants;
    registroWebApp({ ...guest, id_tipouser: TIPO_USER_NONE, login_historico: LOGIN_HISTORICO_YES }).subscribe({
      error: () => {}, // made good by the next registration
    });
  }

  async function keepGuest(guest: UserIdentity): Promise<void> {
    await secureStorage.set('userIdentity', guest);
    const person: Person = { userId: guest.userId };
    await storedPerson.write(person);
    globalVars.person = person;
  }

  /** This device's id at the push service. An iPhone has one only once notifications are allowed. */
  async function playerId(): Promise<string | undefined> {
    if (device.isIos && !(await push.isRegisteredForRemoteNotifications())) return undefined;
    return (await push.deviceState())?.userId;
  }

  function registroWebApp(source: RegistrationSource | UserIdentity): Observable<PersonWebApp> {
    return defer(async () => {
      const mine = (lastRegistration = Symbol());
      // A remembered user's `Authorization` is his e-mail and password: neither is for the web services.
      const { userId, personalizationID: _, Authorization: __, ...record } = source as RegistrationSource;
      const player_id = await playerId();
      const answer = await firstValueFrom(
        api.registroUsuario({ ...record, user_id: userId, aplicacion: 'kz', ...(player_id && { player_id }) }),
      );
      if (mine === lastRegistration) {
        globalVars.personWebApp = answer;
        storage.set('personWebApp', answer).catch(() => {});
      }
      return answer;
    });
  }

  return {
    /**
     * Ends whatever session there is and starts a guest's. Answers null once that stands, and fails when the guest
     * can't be signed in. Who asks while it runs gets the same one.
     */
    cerrarSesion(): Observable<null> {
      return defer(() => (running ??= startAnewAsGuest().finally(() => (running = undefined))));
    },
    /** Begins a guest's session. The web services hear of him without being waited for. */
    openGuestSession,
    /** Makes the guest the app's user, now and at the next start. */
    keepGuest,
    /** Makes the user known to the web services, which reach him over the push service, and keeps their answer. */
    registroWebApp,
  };
}
