import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PushService } from '@platform/push';
import type { PersonWebApp, UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { defer, firstValueFrom, type Observable } from 'rxjs';

/** An identity or a person, with additional fields such as the user type, the kind of sign-in or the picture. */
type RegistrationSource = { userId: string } & Record<string, unknown>;

/** Registers users with the web services, which can then send them push messages. */
@Injectable({ providedIn: 'root' })
export class WebAppRegistration {
  private readonly api = inject(ApiResourcesProvider);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly push = inject(PushService);
  private readonly storage = inject(KeyValueStorage);
  /** Another user may sign in before the response arrives. */
  private readonly latest = new Latest();

  /** Registers the user and stores the response, which contains their picture. */
  registroWebApp(source: RegistrationSource | UserIdentity): Observable<PersonWebApp> {
    return defer(async () => {
      const counts = this.latest.ask();
      // The `Authorization` of a remembered user contains their e-mail and password. Don't send it to the web services.
      const { userId, personalizationID: _, Authorization: __, tokens, ...record } = source as RegistrationSource;
      const player_id = await this.playerId();
      const answer = await firstValueFrom(
        this.api.registroUsuario({
          ...(tokens as object),
          ...record,
          user_id: userId,
          aplicacion: 'kz',
          ...(player_id && { player_id }),
        }),
      );
      if (counts()) {
        this.globalVars.personWebApp = answer;
        void this.storage.set('personWebApp', answer);
      }
      return answer;
    });
  }

  /** Removes the stored response, and ignores one that arrives later. */
  async forget(): Promise<void> {
    this.latest.change();
    this.globalVars.personWebApp = null;
    await this.storage.remove('personWebApp');
  }

  /** Returns the phone's id in the push service. An iPhone only has one if notifications are allowed. */
  private async playerId(): Promise<string | undefined> {
    if (this.device.isIos && !(await this.push.isRegisteredForRemoteNotifications())) return undefined;
    return (await this.push.deviceState())?.userId;
  }
}
