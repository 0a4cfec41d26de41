/*
 * Tests when location tracking may start, depending on the Android version and the location
 * permission. Notifications are granted in each case, so that only the location decides.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@platform/device';
import { type PermissionStatus, phone } from '@platform/phone';
import { firstValueFrom } from 'rxjs';
import { SalesforceMcProvider } from './salesforce-mc';

it.each<[version: string, location: PermissionStatus, started: boolean]>([
  ['9', 'GRANTED_WHEN_IN_USE', true],
  ['10', 'GRANTED_WHEN_IN_USE', false],
  ['10', 'GRANTED', true],
])('on Android %s with the location permission %s, tracking starts: %s', async (osVersion, location, started) => {
  phone.permissions.set({ location, camera: 'NOT_REQUESTED', notifications: 'GRANTED' });
  Object.assign(TestBed.inject(Device), { osVersion });
  const cloud = TestBed.inject(SalesforceMcProvider);
  const start = () => firstValueFrom(cloud.startWatchingLocation(), { defaultValue: false });
  expect(await start()).toBe(started);
  // A second start emits nothing, as tracking is already running or the permission is still
  // missing, so the default false is returned.
  expect(await start()).toBe(false);
});
