/*
 * Tests the registration of geofences against a fake server and a phone whose position and
 * permissions are set directly. `setUp` replaces the two changing methods of the geofence device
 * with recorders, so `registered` shows the order of removals and additions, and `results` shows
 * what the provider emitted.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@platform/device';
import { type Fence, GeofenceDevice } from '@platform/location';
import { phone } from '@platform/phone';
import { failure } from '../../testing/fake-http';
import { facadeWith } from '../../testing/facade';
import { GeofencerProvider, type GeofenceRegistrationResult } from './geofencer';

/**
 * Without an argument, `notifications` is undefined, and the place yields no geofence.
 */
const place = (notifications?: unknown) => ({
  latitude: 19.4,
  longitude: -99.1,
  radius: 200,
  transitionType: 1,
  notifications,
});
const ten = Array.from({ length: 10 }, (_, index) => ({ title: `t${index}`, text: '', openAppOnClick: true }));

function setUp(answer: unknown) {
  phone.position.set({ lat: 19.4, lng: -99.1 });
  phone.permissions.set({ location: 'GRANTED', camera: 'NOT_REQUESTED', notifications: 'GRANTED' });
  const { http } = facadeWith();
  http.on('GET', 'geofence/', answer);
  const device = TestBed.inject(GeofenceDevice);
  const registered: Fence[][] = [];
  device.addOrUpdate = async (fences) => void registered.push(fences);
  // A removal is recorded as an empty list, so a successful registration adds two entries: first
  // the empty one, then the geofences.
  device.removeAll = async () => void registered.push([]);
  const geofencer = TestBed.inject(GeofencerProvider);
  const results: GeofenceRegistrationResult[] = [];
  // A Subject doesn't replay, so the subscription has to exist before the first check.
  geofencer.listenerRegisterGeoFences.subscribe((result) => results.push(result));
  return { http, geofencer, registered, results };
}

it('registers a geofence with its own id for each notification, up to the limit of the phone', async () => {
  const { geofencer, registered, results } = setUp({ data: { ubicaciones: [place(ten), place(), place(ten)] } });
  await geofencer.checkLocationStatus();
  expect(registered.map((fences) => fences.length)).toEqual([0, 20]);
  expect(new Set(registered[1].map(({ id }) => id)).size).toBe(20);
  expect(registered[1][0].notification.icon).toBe('res://icon_default');
  expect(results).toEqual([{ success: true, msgError: null }]);

  Object.assign(TestBed.inject(Device), { isIos: true });
  await geofencer.checkLocationStatus();
  // The limit on iOS is 19: ten geofences from the first place and nine from the third, which end
  // with t7 and t8. Index 3 is the addition of the second run.
  expect(registered[3].map(({ notification }) => notification.title).slice(-2)).toEqual(['t7', 't8']);
});

it('keeps the geofences if the places cannot be loaded, and removes them without the full permission', async () => {
  const { http, geofencer, registered, results } = setUp(failure(500));
  await geofencer.checkLocationStatus();
  expect(results).toEqual([{ success: false, msgError: 'No fue posible obtener los geofences' }]);
  // The places are loaded before the old geofences are removed, so a failed request leaves them
  // untouched.
  expect(registered).toEqual([]);

  phone.permissions.update((all) => ({ ...all, location: 'GRANTED_WHEN_IN_USE' }));
  await geofencer.checkLocationStatus();
  expect(registered).toEqual([[]]);
  // Without the full permission, the provider removes the geofences and doesn't ask the server
  // again.
  expect(http.requests).toHaveLength(1);
});

it('finishes one registration before it starts the next', async () => {
  const { geofencer, registered } = setUp({ data: { ubicaciones: [place(ten)] } });
  await Promise.all([geofencer.checkLocationStatus(), geofencer.checkLocationStatus()]);
  // If the two runs overlapped, both removals could come before the additions, as in 0, 0, 10, 10.
  expect(registered.map((fences) => fences.length)).toEqual([0, 10, 0, 10]);
});
