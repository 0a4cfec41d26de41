import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiCommerceProvider } from '@services/api/commerce';
import type { LogonCredentials, Person, UserIdentity, WebAppUserRegistration } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { base64, digest } from '@services/foundation/digest';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { getTipoIdUser } from '@services/foundation/values';
import { catchError, defer, firstValueFrom, type Observable, of, timeout } from 'rxjs';
import { OpenCartProvider } from './open-cart';
import { WebAppRegistration } from './web-app-registration';

interface NewSession {
  /** Those that are good from now on. */
  credentials: LogonCredentials;
  /** The person stays signed in for as long as the password is good. */
  remember?: boolean;
  /** The person is read without the club cards. */
  plain?: boolean;
  /** What the web services hear besides, in place of the favourites' credential. */
  about?: Partial<WebAppUserRegistration>;
}

/** What a sign-in replaces, and a failed one puts back. */
const SECRETS = ['userIdentity', 'authorizationBasic'];

/** The one place that writes a customer's session, whichever way he signs in. */
@Injectable({ providedIn: 'root' })
export class SignInProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly registration = inject(WebAppRegistration);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);
  private readonly env = inject(AppConfigProvider).env;

  private readonly plainPerson = defer(() => this.commerce.findPersonBySelf());
  /** Nobody is kept out because the club doesn't answer. */
  private readonly personWithCards = defer(() => this.api.findPersonBySelf()).pipe(catchError(() => this.plainPerson));

  /**
   * Makes the customer whom the request identifies the app's user. He counts only once he is known whole: on a
   * failure, which is passed on, the session before goes on.
   */
  async begin(identify: Observable<UserIdentity>, session: NewSession): Promise<Person> {
    const identity = await firstValueFrom(identify.pipe(timeout(this.env.time.outRequest)));
    const before = await Promise.all(SECRETS.map((key) => this.secret(key)));
    try {
      // With it the web services open the customer's favourites.
      const { credentials, remember } = session;
      const credential = await digest(base64(credentials.logonId));
      await this.secureStorage.set('userIdentity', remember ? this.remembered(identity, credentials) : identity);
      await firstValueFrom(this.secureStorage.setValue('authorizationBasic', credential));
      const person = await firstValueFrom(session.plain ? this.plainPerson : this.personWithCards);
      await this.keep(person);
      this.globalVars.usuarioInicioSesion = credentials;
      this.register(identity, person, session.about ?? { authorization_basic: credential });
      return person;
    } catch (failure) {
      await Promise.all(SECRETS.map((key, index) => this.putBack(key, before[index])));
      await this.putBack('JSESSIONID', null); // the servers give the session before a new one
      throw failure;
    }
  }

  /** Keeps a remembered customer signed in who has changed his password. */
  async renewPassword(logonPassword: string): Promise<void> {
    const credentials = { logonId: this.globalVars.person?.logonId ?? '', logonPassword };
    this.globalVars.usuarioInicioSesion = credentials;
    const identity = await this.secureStorage.get<UserIdentity>('userIdentity');
    if (!identity || !identity.Authorization) return;
    await this.secureStorage.set('userIdentity', this.remembered(identity, credentials));
  }

  /** E-mail and password stand in for the tokens, which run out. Only a key store may hold them. */
  private remembered(identity: UserIdentity, { logonId, logonPassword }: LogonCredentials): UserIdentity {
    if (!this.secureStorage.secureStorageSuccess) return identity;
    const { WCToken: _, WCTrustedToken: __, ...rest } = identity;
    return { ...rest, Authorization: `Basic ${base64(`${logonId}:${logonPassword}`)}` };
  }

  private async keep(person: Person): Promise<void> {
    await this.storedPerson.write(person);
    await this.storage.set('logged', true);
    await this.storage.remove('direcciones');
    this.globalVars.person = person;
    this.globalVars.direcciones = null;
    this.globalVars.logged = true;
    // The carts so far were the guest's.
    void this.cart.forgetAll();
    void this.cart.updateCountItems();
  }

  /** The person is signed in whether or not the web services answer. */
  private register(identity: UserIdentity, person: Person, about: Partial<WebAppUserRegistration>): void {
    const record = {
      ...identity,
      login_historico: AppConstants.LOGIN_HISTORICO_YES,
      ciudad: person.city,
      estado: person.state,
      id_tipouser: getTipoIdUser(person),
      ...about,
    };
    this.registration.registroWebApp(record).subscribe({ error: () => undefined });
  }

  private secret(key: string): Promise<string | null> {
    return firstValueFrom(this.secureStorage.getValue(key).pipe(catchError(() => of(null))));
  }
  private putBack(key: string, text: string | null): Promise<unknown> {
    const change = text === null ? this.secureStorage.removeValue(key) : this.secureStorage.setValue(key, text);
    return firstValueFrom<unknown>(change).catch(() => undefined);
  }
}
