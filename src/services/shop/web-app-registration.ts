import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PushService } from '@platform/push';
import type { PersonWebApp, UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { defer, firstValueFrom, type Observable } from 'rxjs';

/** An identity or a person, with what the caller knows besides: user type, kind of sign-in, place, picture. */
type RegistrationSource = { userId: string } & Record<string, unknown>;

/** Makes users known to the web services, which reach them over the push service. */
@Injectable({ providedIn: 'root' })
export class WebAppRegistration {
  private readonly api = inject(ApiResourcesProvider);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly push = inject(PushService);
  private readonly storage = inject(KeyValueStorage);
  /** Replies to earlier registrations are ignored: somebody else may have signed in since. */
  private latest?: symbol;

  /** Registers the user and keeps the reply, in which his picture is. */
  registroWebApp(source: RegistrationSource | UserIdentity): Observable<PersonWebApp> {
    return defer(async () => {
      const mine = (this.latest = Symbol());
      // A remembered user's `Authorization` is his e-mail and password: neither is for the web services.
      const { userId, personalizationID: _, Authorization: __, ...record } = source as RegistrationSource;
      const player_id = await this.playerId();
      const answer = await firstValueFrom(
        this.api.registroUsuario({ ...record, user_id: userId, aplicacion: 'kz', ...(player_id && { player_id }) }),
      );
      if (mine === this.latest) {
        this.globalVars.personWebApp = answer;
        this.storage.set('personWebApp', answer).catch(() => {});
      }
      return answer;
    });
  }

  /** Removes what was kept, and ignores a reply that is still on its way. */
  async forget(): Promise<void> {
    this.latest = undefined;
    this.globalVars.personWebApp = null;
    await this.storage.remove('personWebApp');
  }

  /** This device's id at the push service. An iPhone has one only once notifications are allowed. */
  private async playerId(): Promise<string | undefined> {
    if (this.device.isIos && !(await this.push.isRegisteredForRemoteNotifications())) return undefined;
    return (await this.push.deviceState())?.userId;
  }
}
