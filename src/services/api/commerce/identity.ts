/*
 * Opens customer and guest sessions through the shared client. Only a customer login checks the
 * network first and passes the user id on to push and analytics.
 */
import { inject } from '@angular/core';
import { Analytics } from '@platform/analytics';
import { PushService } from '@platform/push';
import { defer, type Observable, tap, throwError } from 'rxjs';
import type { LogonCredentials, UserIdentity } from '../records/person';
import type { StoreId } from '../records/store';
import type { CommerceClient } from './client';

export function identityResources(client: CommerceClient) {
  // `inject` works only in an injection context, so this factory has to be called in one.
  const push = inject(PushService);
  const analytics = inject(Analytics);
  return {
    /** Signs a customer in and sends the user id to push and analytics. The caller has to store the identity. */
    login(credentials: LogonCredentials, storeId?: StoreId): Observable<UserIdentity> {
      // `defer` checks the connection at each subscription, so a retry after reconnecting can
      // succeed.
      return defer(() =>
        client._isConnectedNetwork()
          ? client._post<UserIdentity>({ url: 'loginidentity', storeId, otherSession: true }, { body: credentials })
          : throwError(() => client.errorNotConnected),
      ).pipe(
        tap(({ userId }) => {
          // Runs before the subscriber receives the identity; an exception here makes the login
          // fail.
          push.setExternalUserId(userId);
          analytics.setUserId(userId);
        }),
      );
    },

    loginGuest(): Observable<UserIdentity> {
      return client._post({ url: 'guestidentity', otherSession: true });
    },
  };
}
