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
   * Returns the response, which for most requests is the customer's identity. The server refuses to do the same twice, so
   * if it may have accepted the credentials before and only its response got lost, this logs in with them.
   */
  async set<T>(request: Observable<T>, credentials: LogonCredentials): Promise<T | UserIdentity> {
    try {
      const answer = await this.send(request);
      this.mayBeValid = true;
      return answer;
    } catch (failure) {
      this.mayBeValid ||= !isRefusal(failure);
      if (!this.mayBeValid) throw failure;
      return this.send(this.api.login(credentials, mainChain.storeId)).catch(() => {
        throw failure;
      });
    }
  }

  private send<T>(request: Observable<T>): Promise<T> {
    return firstValueFrom(request.pipe(timeout(this.longest)));
  }
}
