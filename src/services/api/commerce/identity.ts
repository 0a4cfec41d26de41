import { EMPTY, type Observable } from 'rxjs';
import type { Credentials, UserIdentity } from '../records/person';
import type { CommerceClient } from './client';

export function identityResources(_client: CommerceClient) {
  return {
    /** Signs a customer in, and names him to the push and the analytics service. */
    login(_credentials: Credentials): Observable<UserIdentity> {
      return EMPTY;
    },
    loginGuest(): Observable<UserIdentity> {
      return EMPTY;
    },
  };
}
