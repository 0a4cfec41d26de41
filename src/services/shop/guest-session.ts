import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import type { UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider, AppsflyerRegistrationMethod } from '@services/foundation/appsflyer';
import { AppConstants } from '@services/foundation/constants';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { firstValueFrom } from 'rxjs';
import { OpenCartProvider } from './open-cart';
import { WebAppRegistration } from './web-app-registration';

/** The session of a user who hasn't signed in. */
@Injectable({ providedIn: 'root' })
export class GuestSession {
  private readonly api = inject(ApiResourcesProvider);
  private readonly appsflyer = inject(AppsflyerProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly registration = inject(WebAppRegistration);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);

  /**
   * Removes everything of the last user from the phone. The identity goes first: if the app is closed then, the next
   * start finds nobody signed in, and removes the rest.
   */
  async forgetLastUser(): Promise<void> {
    const removeSecret = (key: string) => firstValueFrom(this.secureStorage.removeValue(key));
    await removeSecret('userIdentity').catch(() => undefined);
    await Promise.allSettled([
      ...['JSESSIONID', 'authorizationBasic'].map(removeSecret),
      ...['logged', 'direcciones', 'rememberedCards-ppp'].map((key) => this.storage.remove(key)),
      this.storedPerson.end(),
      this.registration.forget(),
      this.cart.forgetAll(),
    ]);
  }

  /** Starts a guest session. Also registers the guest with the web services, but doesn't wait for that. */
  async open(): Promise<void> {
    const guest = await firstValueFrom(this.api.loginGuest());
    this.appsflyer.trackCompleteRegistration({ af_registration_method: AppsflyerRegistrationMethod.GUEST });
    await this.keep(guest);
    const { TIPO_USER_NONE, LOGIN_HISTORICO_YES } = AppConstants;
    const record = { ...guest, id_tipouser: TIPO_USER_NONE, login_historico: LOGIN_HISTORICO_YES };
    // If this fails, the next registration makes up for it.
    this.registration.registroWebApp(record).subscribe({ error: () => undefined });
  }

  /** Makes the guest the current user, also after a restart of the app. */
  async keep(guest: UserIdentity): Promise<void> {
    await this.api.commerce.keepIdentity(guest);
    await this.storedPerson.begin({ userId: guest.userId });
  }
}
