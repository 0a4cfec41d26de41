/*
 * Sends a registration through the real WebAppRegistration to a fake network and inspects the
 * request body, for a phone with a push id and one without.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@platform/device';
import { phone } from '@platform/phone';
import { firstValueFrom } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { WebAppRegistration } from './web-app-registration';

it.each([
  ['Android phone', false, true],
  ['iPhone without permission for notifications', true, false],
])('registers the user of an %s without their e-mail and password', async (_, isIos, withPlayer) => {
  // Comes before the `inject` calls, because it resets the test module and with it the services
  // injected so far.
  const { http } = facadeWith();
  http.on('POST', 'peticiones/webapp', {});
  Object.assign(TestBed.inject(Device), { isIos });
  // Denied in both cases: the Android phone still sends `player_id`, since `playerId()` asks about
  // notifications only when `isIos` is true.
  phone.permissions.update((all) => ({ ...all, notifications: 'DENIED_ALWAYS' }));
  const tokens = { WCToken: 'a', WCTrustedToken: 'b' };
  const identity = { userId: '7', Authorization: 'Basic YW5hOnNlY3JldG8x', personalizationID: 'c', tokens };
  await firstValueFrom(TestBed.inject(WebAppRegistration).registroWebApp({ ...identity, id_tipouser: 4 }));
  const { payload } = http.sent('peticiones/webapp')[0].body as { payload: object };
  expect(payload).toMatchObject({ user_id: '7', id_tipouser: 4, ...tokens });
  expect('player_id' in payload).toBe(withPlayer);
  expect(JSON.stringify(payload)).not.toContain('Basic');
});
