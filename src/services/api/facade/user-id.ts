import { defer, type Observable } from 'rxjs';
import type { UserIdentity } from '../records/person';
import type { ApiFrame } from './frame';

/** Returns the current user's id. After a restart, a guest has only a stored identity and no person record. */
export function currentUserId(api: ApiFrame): Observable<string> {
  return defer(async () => {
    const person = api.globalVars.person?.userId;
    if (person) return person;
    const identity = await api.secureStorage.get<UserIdentity>('userIdentity');
    return identity ? identity.userId : '';
  });
}
