import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiCommerceProvider } from '@services/api/commerce';
import type { PersonContact } from '@services/api/records/address';
import type { LogonCredentials, Person, UserIdentity, WebAppUserRegistration } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { BiometricAccess } from '@services/foundation/biometric-access';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { base64, digest } from '@services/foundation/digest';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { getTipoIdUser, wait } from '@services/foundation/values';
import { catchError, firstValueFrom, type Observable, of, timeout } from 'rxjs';
import { ClubCards } from './club-cards';
import { GuestCarts } from './guest-carts';
import { OpenCartProvider } from './open-cart';
import { WebAppRegistration } from './web-app-registration';

interface NewSession {
  /** The credentials that are valid from now on. */
  credentials: LogonCredentials;
  /** Keep the customer signed in for as long as the password is valid. */
  remember?: boolean;
  /** Load the customer without their club cards. */
  plain?: boolean;
  /** Additional fields for the registration with the web services. They replace the credential for the favourites. */
  about?: Partial<WebAppUserRegistration>;
}

/** The secrets that a sign-in replaces. If it fails, they are restored. */
const SECRETS = ['userIdentity', 'authorizationBasic'];

/** Starts the session of a customer, for every way to sign in. No other code does that. */
@Injectable({ providedIn: 'root' })
export class SignInProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly biometrics = inject(BiometricAccess);
  private readonly clubCards = inject(ClubCards);
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly guestCarts = inject(GuestCarts);
  private readonly registration = inject(WebAppRegistration);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);
  private readonly env = inject(AppConfigProvider).env;

  /**
   * Signs in the customer that `identify` returns. They only count as signed in when their data is loaded too. If
   * something fails, the previous session continues and the failure is thrown.
   */
  async begin(identify: Observable<UserIdentity>, session: NewSession): Promise<Person> {
    const identity = await firstValueFrom(identify.pipe(timeout(this.env.time.outRequest)));
    const before = await Promise.all(SECRETS.map((key) => this.secret(key)));
    const unpack = await this.guestCarts.pack();
    try {
      const { credentials, remember } = session;
      await this.commerce.keepIdentity(identity, remember ? this.remembered(identity, credentials) : identity);
      // Nothing else is asked before this answer, because it may bring the cookie of the new session.
      const request = session.plain ? this.commerce.findPersonBySelf() : this.api.findPersonWithoutCards();
      const person = await firstValueFrom(request);
      // The web services need this credential to open the customer's favourites. It has the e-mail as the account has it,
      // because customers may type it with other capitals on another phone.
      const credential = await digest(base64(person.logonId ?? credentials.logonId));
      await firstValueFrom(this.secureStorage.setValue('authorizationBasic', credential));
      await this.keep(person);
      // The customer doesn't wait for the club. If this fails, the pages that need the cards load them.
      if (!session.plain) void this.clubCards.readPerson().catch(() => undefined);
      this.globalVars.usuarioInicioSesion = credentials;
      this.register(identity, person, session.about ?? { authorization_basic: credential });
      // If the servers are slow, the customer doesn't wait longer for this. The lines then arrive later.
      await Promise.race([this.guestCarts.moveIn(), wait(this.env.time.outRequest)]);
      return person;
    } catch (failure) {
      await Promise.all(SECRETS.map((key, index) => this.putBack(key, before[index])));
      await this.putBack('JSESSIONID', null); // the server then creates a new one for the previous session
      await unpack();
      throw failure;
    }
  }

  /**
   * After a new password, keeps a remembered customer signed in, and their sign-in by fingerprint or face working.
   * `session` is needed if a new one has started, because that may have ended the old one.
   */
  async renewPassword(logonPassword: string, session?: UserIdentity | null): Promise<void> {
    const credentials = { logonId: this.globalVars.person?.logonId ?? '', logonPassword };
    this.globalVars.usuarioInicioSesion = credentials;
    if ((await this.biometrics.isActivated()) && (await this.biometrics.isOwn())) {
      await this.biometrics.activate(credentials);
    }
    const before = await this.secureStorage.get<UserIdentity>('userIdentity');
    const identity = session ?? before;
    if (!identity) return;
    const isRemembered = before && before.Authorization;
    const renewed = isRemembered ? this.remembered(identity, credentials) : identity;
    await (session ? this.commerce.keepIdentity(session, renewed) : this.secureStorage.set('userIdentity', renewed));
  }

  /** Replaces the tokens, which expire, with e-mail and password. Only a key store may contain these. */
  private remembered(identity: UserIdentity, { logonId, logonPassword }: LogonCredentials): UserIdentity {
    if (!this.secureStorage.secureStorageSuccess) return identity;
    const { WCToken, WCTrustedToken, tokens = { WCToken, WCTrustedToken }, ...rest } = identity;
    return { ...rest, tokens, Authorization: `Basic ${base64(`${logonId}:${logonPassword}`)}` };
  }

  private async keep(person: Person): Promise<void> {
    await this.storedPerson.begin({ ...person, typedAddress: this.typedAddress(person) });
    this.globalVars.direcciones = null;
    this.globalVars.logged = true;
    await this.storage.set('logged', true);
    await this.storage.remove('direcciones');
    // The carts on the phone belong to the guest.
    void this.cart.forgetAll();
    void this.cart.updateCountItems();
  }

  /** The address that the customer has typed as a guest. Perhaps the guest was somebody else. */
  private typedAddress({ logonId = '' }: Person): PersonContact | undefined {
    const { logged, person: guest } = this.globalVars;
    const typed = logged ? [] : [...(guest?.contact ?? []), guest?.typedAddress];
    return typed.findLast((address) => address?.email1?.toLowerCase() === logonId.toLowerCase());
  }

  /** Registers the customer with the web services. They are signed in even if this fails. */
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
