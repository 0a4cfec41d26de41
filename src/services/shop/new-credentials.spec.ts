/*
 * Plays a small log-in server whose responses can get lost after it has done its work, and checks
 * when a second log-in follows.
 */
import { TestBed } from '@angular/core/testing';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { NewCredentials } from './new-credentials';

const old = { logonId: 'elena@kz.mx', logonPassword: 'Vieja1' };
const fresh = { ...old, logonPassword: 'Nueva1' };

/** A server where the password is changed by a log-in. `offline` lists the requests whose response gets lost. */
function serverWith({ password, offline = [] }: { password: string; offline?: number[] }) {
  const { http, api } = facadeWith();
  http.on('POST', '/loginidentity', ({ body }: { body: Record<string, string> }) => {
    const isRight = body['logonPassword'] === password;
    if (isRight) password = body['logonPasswordNew'] ?? password;
    // The password has already changed by now, so a lost response leaves the new one valid.
    // Requests are counted from 1, including the current one.
    if (offline.includes(http.requests.length)) return failure(0);
    return isRight ? { userId: '7' } : failure(401, [{ errorKey: '_ERR_AUTHENTICATION_ERROR' }]);
  });
  // Repeated calls of `set` share this instance, which remembers that the new password may be
  // valid.
  const credentials = TestBed.runInInjectionContext(() => new NewCredentials());
  return { http, set: () => credentials.set(api.login({ ...old, logonPasswordNew: 'Nueva1' }), fresh) };
}

it('logs in with the new password if only the response got lost, also at the next try', async () => {
  expect(await serverWith({ password: 'Vieja1', offline: [1] }).set()).toEqual({ userId: '7' });

  const { set } = serverWith({ password: 'Vieja1', offline: [1, 2] });
  await expect(set()).rejects.toMatchObject({ status: 0 });
  // Request 3 still sends the old password and is refused, but the first try may have worked, so
  // request 4 logs in with the new one.
  expect(await set()).toEqual({ userId: '7' });
});

it('a refused password costs the customer only one attempt', async () => {
  const { http, set } = serverWith({ password: 'otra' });
  await expect(set()).rejects.toMatchObject({ status: 401 });
  // A 401 is a clear refusal, so no log-in with the new password follows.
  expect(http.requests).toHaveLength(1);
});
