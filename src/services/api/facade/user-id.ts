import { defer, type Observable } from 'rxjs';
import type { UserIdentity } from '../records/person';
import type { ApiFrame } from './frame';

/** The current user's id. A returning guest has no person record, only his stored identity. */
export function currentUserId(api: ApiFrame): Observable<string> {
  return defer(async () => {
    const person = api.globalVars.person?.userId;
    if (person) return person;
    const identity = (await api.secureStorage.get('userIdentity')) as UserIdentity | '' | null;
    return identity ? identity.userId : '';
  });
}
