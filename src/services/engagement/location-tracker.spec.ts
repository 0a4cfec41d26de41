/*
 * Tests how each permission status reaches the caller on both systems, and when a position is
 * sent. An observable can emit, fail or complete empty, so the first test turns all three into one
 * text that the table can list.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@platform/device';
import { type PermissionStatus, phone } from '@platform/phone';
import { firstValueFrom } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { LocationTrackerProvider } from './location-tracker';
import { SettingsPrompt } from '@services/foundation/settings-prompt';

// The same status can end differently: DENIED_ALWAYS is an error with a prompt on Android, but a
// plain value on iOS.
it.each<[os: string, status: PermissionStatus, outcome: string, prompts: number]>([
  ['android', 'GRANTED', 'GRANTED', 0],
  ['android', 'DENIED_ONCE', 'DENIED_ONCE', 0],
  ['android', 'DENIED', 'fails: permiso-denegado', 0],
  ['android', 'DENIED_ALWAYS', 'fails: permiso-denegado-es-necesario-activacion-del-usuario', 1],
  ['ios', 'GRANTED_WHEN_IN_USE', 'GRANTED_WHEN_IN_USE', 0],
  ['ios', 'DENIED_ALWAYS', 'DENIED_ALWAYS', 0],
  ['ios', 'DENIED', 'ends', 1],
  ['ios', 'RESTRICTED', 'ends', 0],
])('on %s, the location permission %s results in: %s', async (os, location, outcome, prompts) => {
  phone.permissions.update((all) => ({ ...all, location }));
  facadeWith();
  Object.assign(TestBed.inject(Device), { isIos: os === 'ios' });
  // The stub answers at once, so no dialog waits for a user, and its calls can be counted.
  const show = vi.spyOn(TestBed.inject(SettingsPrompt), 'show').mockResolvedValue(false);
  const request = TestBed.inject(LocationTrackerProvider).requestLocationAuthorization();
  // `defaultValue` stands in for completion without a value, which would otherwise reject.
  const result = await firstValueFrom(request, { defaultValue: 'ends' }).catch((text) => `fails: ${text}`);
  expect(result).toBe(outcome);
  expect(show).toHaveBeenCalledTimes(prompts);
});

it('sends the position of a signed-in user', async () => {
  phone.position.set({ lat: 19.4, lng: -99.1 });
  const { http, api } = facadeWith();
  http.on('POST', 'peticiones/webapp', {});
  const tracker = TestBed.inject(LocationTrackerProvider);
  await tracker.updateTracking();
  // Without a stored identity, the method returns before the request, although the position is
  // known.
  expect(http.requests).toHaveLength(0);
  await api.secureStorage.set('userIdentity', { userId: '7' });
  await tracker.updateTracking();
  expect(http.requests[0].body).toMatchObject({ payload: { user_id: '7', latitud: 19.4, longitud: -99.1 } });
});
