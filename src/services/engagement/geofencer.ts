import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { type Fence, GeofenceDevice, Geolocation } from '@platform/location';
import { Permissions } from '@platform/permissions';
import { ApiResourcesProvider } from '@services/api/resources';
import type { GeofenceLocation, Geofences } from '@services/api/records/content';
import { LogProvider } from '@services/foundation/log';
import { getDefaultLargeIcon } from '@services/foundation/values';
import { firstValueFrom, Subject, timeout } from 'rxjs';

export interface GeofenceRegistrationResult {
  success: boolean;
  msgError: string | null;
  error?: unknown;
}

const FIRST_CHECK_MS = 10_000;

const failed = (msgError: string, error?: unknown): GeofenceRegistrationResult => ({
  success: false,
  msgError,
  ...(error !== undefined && { error }),
});

/** Creates one geofence for each notification of each place. */
function fencesOf(places: GeofenceLocation[], limit: number): Fence[] {
  // The ids start at a random number, because a notification replaces a displayed one with the same id.
  const firstId = Math.floor(Math.random() * 99_000);
  return places
    .flatMap(({ notifications, latitude, longitude, radius, transitionType }) =>
      Array.isArray(notifications)
        ? notifications.map((notification) => ({ latitude, longitude, radius, transitionType, notification }))
        : [],
    )
    .slice(0, limit)
    .map(({ notification: { title, text, icon, openAppOnClick, data }, ...place }, index) => ({
      id: String(firstId + index),
      ...place,
      notification: {
        id: firstId + index,
        title,
        text,
        icon: getDefaultLargeIcon(icon),
        openAppOnClick,
        data,
      },
    }));
}

/**
 * Registers the geofences around the user with the phone, which then shows a notification when the user crosses one.
 * This needs permission to access the location at all times and to show notifications.
 */
@Injectable({ providedIn: 'root' })
export class GeofencerProvider {
  private readonly device = inject(Device);
  private readonly fences = inject(GeofenceDevice);
  private readonly permissions = inject(Permissions);
  private readonly geolocation = inject(Geolocation);
  private readonly storage = inject(KeyValueStorage);
  private readonly api = inject(ApiResourcesProvider);
  private readonly log = inject(LogProvider);

  /** Emits the result of each registration. */
  readonly listenerRegisterGeoFences = new Subject<GeofenceRegistrationResult>();

  private lastChange: Promise<unknown> = Promise.resolve();

  constructor() {
    setTimeout(() => void this.start(), FIRST_CHECK_MS);
    this.device.resume.subscribe(() => {
      if (this.device.isIos) setTimeout(() => void this.checkLocationStatus(), FIRST_CHECK_MS);
    });
  }

  /** Registers the geofences around the user, or removes all of them when a permission is missing. */
  checkLocationStatus(): Promise<void> {
    return this.inTurn(async () => {
      const allowed =
        (await this.permissions.location()) === 'GRANTED' && (await this.permissions.notifications()) === 'GRANTED';
      if (allowed) this.listenerRegisterGeoFences.next(await this.register());
      else await this.clear();
    }).catch((error: unknown) => this.log.error('GeofencerProvider', error));
  }

  private async start(): Promise<void> {
    await this.device.ready();
    // `changes` emits the current permissions immediately, then every change.
    this.permissions.changes.subscribe(() => void this.checkLocationStatus());
    this.fences.transitions.subscribe((crossed) => this.log.info('GeofencerProvider', 'transition', crossed));
  }

  /** Runs one change after the other, because two at the same time could leave a mix of both. */
  private inTurn<T>(change: () => Promise<T>): Promise<T> {
    const done = this.lastChange.then(change);
    this.lastChange = done.catch(() => undefined);
    return done;
  }

  private async clear(): Promise<boolean> {
    try {
      await this.fences.removeAll();
      return true;
    } catch {
      return false;
    }
  }

  private async register(): Promise<GeofenceRegistrationResult> {
    let position: { coords: { latitude: number; longitude: number } };
    try {
      const { lat, lng } = await this.geolocation.currentPosition({ maximumAge: 0, timeout: 30_000 });
      position = { coords: { latitude: lat, longitude: lng } };
    } catch {
      return failed('No fue posible obtener la ubicación GPS');
    }
    await this.storage.set('lastGeoposition', position);

    let answer: Geofences | null;
    try {
      answer = await firstValueFrom(this.api.getGeofences(position).pipe(timeout(10_000)));
    } catch {
      return failed('No fue posible obtener los geofences');
    }
    if (!(await this.clear())) return failed('No fue posible remover los geofences');
    try {
      await this.fences.initialize();
    } catch {
      return failed('No fue posible inicializar Geofences');
    }
    try {
      // iOS allows 20 geofences and Android 100. One of them is left for the marketing cloud.
      await this.fences.addOrUpdate(fencesOf(answer?.data?.ubicaciones ?? [], this.device.isIos ? 19 : 99));
    } catch (error) {
      return failed('No fue posible agregar o modificar los geofences enviados', error);
    }
    return { success: true, msgError: null };
  }
}
