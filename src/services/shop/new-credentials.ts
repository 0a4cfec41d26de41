import { inject, Injectable } from '@angular/core';
import { isRefusal } from '@services/api/errors';
import type { LogonCredentials, UserIdentity } from '@services/api/records/person';
import { ApiResourcesProvider } from '@services/api/resources';
import { mainChain } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { firstValueFrom, type Observable, timeout } from 'rxjs';

/** Sends requests that give a customer a new password. Each page provides its own. */
@Injectable()
export class NewCredentials {
  private readonly api = inject(ApiResourcesProvider);
  private readonly longest = inject(AppConfigProvider).env.time.outRequest;
  private mayBeValid = false;

  /**
   * Returns the customer's identity. The server refuses to do the same twice, so if it may have accepted the credentials
   * before and only its response got lost, this logs in with them.
   */
  async set(request: Observable<UserIdentity>, credentials: LogonCredentials): Promise<UserIdentity> {
    try {
      const identity = await this.send(request);
      this.mayBeValid = true;
      return identity;
    } catch (failure) {
      this.mayBeValid ||= !isRefusal(failure);
      if (!this.mayBeValid) throw failure;
      return this.send(this.api.login(credentials, mainChain.storeId)).catch(() => {
        throw failure;
      });
    }
  }

  private send(request: Observable<UserIdentity>): Promise<UserIdentity> {
    return firstValueFrom(request.pipe(timeout(this.longest)));
  }
}
