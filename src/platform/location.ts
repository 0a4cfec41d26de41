import { Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { type PermissionStatus, phone } from './phone';

export interface Coordinates {
  lat: number;
  lng: number;
}

/** What the person allows, and the way to the system settings where that can be changed. */
@Injectable({ providedIn: 'root' })
export class Permissions {
  readonly changes = toObservable(phone.permissions);

  async location(): Promise<PermissionStatus> {
    return phone.permissions().location;
  }
  async requestLocation(mode: 'when_in_use' | 'always'): Promise<PermissionStatus> {
    phone.note('permissions', 'requestLocation', mode);
    return this.ask('location', mode === 'always' ? 'GRANTED' : 'GRANTED_WHEN_IN_USE');
  }
  async camera(): Promise<PermissionStatus> {
    return phone.permissions().camera;
  }
  async requestCamera(): Promise<PermissionStatus> {
    phone.note('permissions', 'requestCamera');
    return this.ask('camera', 'GRANTED');
  }
  async notifications(): Promise<PermissionStatus> {
    return phone.permissions().notifications;
  }
  openSettings(page: 'app' | 'location'): void {
    phone.note('permissions', 'openSettings', page);
  }

  /** The person says yes, unless the pretend phone was told otherwise before. */
  private ask(name: 'location' | 'camera', granted: PermissionStatus): PermissionStatus {
    if (phone.permissions()[name] === 'NOT_REQUESTED') {
      phone.permissions.update((all) => ({ ...all, [name]: granted }));
    }
    return phone.permissions()[name];
  }
}

@Injectable({ providedIn: 'root' })
export class Geolocation {
  /** The position set on the pretend phone, else the browser's own. */
  async currentPosition(options: PositionOptions = {}): Promise<Coordinates> {
    phone.note('geolocation', 'currentPosition', options);
    const set = phone.position();
    if (set) return set;
    return new Promise((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve({ lat: coords.latitude, lng: coords.longitude }),
        reject,
        { timeout: 10_000, ...options },
      ),
    );
  }
}

export interface Fence {
  id: string;
  latitude: number;
  longitude: number;
  radius: number;
  transitionType: number;
  notification: { id: number; title: string; text: string; icon?: string; openAppOnClick: boolean; data?: unknown };
}

/** The phone's fences: it watches them itself and shows each fence's notification. */
@Injectable({ providedIn: 'root' })
export class GeofenceDevice {
  readonly transitions = new Subject<Fence[]>();
  private fences: Fence[] = [];

  async initialize(): Promise<void> {
    phone.note('geofence', 'initialize');
  }
  async addOrUpdate(fences: Fence[]): Promise<void> {
    phone.note('geofence', 'addOrUpdate', fences);
    const ids = new Set(fences.map((fence) => fence.id));
    this.fences = [...this.fences.filter((fence) => !ids.has(fence.id)), ...fences];
  }
  async removeAll(): Promise<void> {
    phone.note('geofence', 'removeAll');
    this.fences = [];
  }
  async requestNotificationPermission(): Promise<boolean> {
    phone.note('geofence', 'requestNotificationPermission');
    return true;
  }
}
