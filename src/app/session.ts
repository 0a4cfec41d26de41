import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import type { UserIdentity } from '@services/api/records/person';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { GuestSession } from '@services/shop/guest-session';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { isValid } from '@services/foundation/values';
import { catchError, firstValueFrom, of } from 'rxjs';

/** Restores the user's session when the app starts. */
@Injectable({ providedIn: 'root' })
export class SessionRestore {
  private readonly guestSession = inject(GuestSession);
  private readonly storage = inject(KeyValueStorage);
  private readonly storedPerson = inject(StoredPerson);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);

  private known?: Promise<boolean>;
  private restored?: Promise<void>;

  /** Restores the user of the last time, or opens a guest session if there is none. Runs only once per start. */
  recuperarInformacion(): Promise<void> {
    return (this.restored ??= this.readUser().then((found) => (found ? undefined : this.openGuestSession())));
  }

  /** Restores the user of the last time, without waiting for the servers. Returns false if there is none. */
  readUser(): Promise<boolean> {
    return (this.known ??= this.read());
  }

  private async read(): Promise<boolean> {
    const credential = this.secureStorage.getValue('authorizationBasic').pipe(catchError(() => of(null)));
    const [logged, identity, person, ofMember] = await Promise.all([
      this.storage.get<boolean>('logged'),
      this.identity(),
      this.storedPerson.read(),
      firstValueFrom(credential),
    ]);
    const isGuest = !ofMember && person?.userId === identity?.userId;
    // If the app was closed while somebody signed in or out, only a part of their session is stored.
    if (!identity || !person || !(logged || isGuest)) {
      await this.guestSession.forgetLastUser();
      return false;
    }
    this.globalVars.logged = !!logged;
    this.globalVars.person = person;
    return true;
  }

  private async identity(): Promise<UserIdentity | null> {
    const identity = await this.secureStorage.get<UserIdentity>('userIdentity');
    return isValid(identity) ? (identity as UserIdentity) : null;
  }

  private async openGuestSession(): Promise<void> {
    const guest = await firstValueFrom(this.api.loginGuest().pipe(catchError(() => of(null))));
    // If the user has signed in in the meantime, keep that identity.
    if (!guest || (await this.identity())) return;
    await this.guestSession.keep(guest);
  }
}
