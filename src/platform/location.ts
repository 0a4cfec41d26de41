/*
 * Finds the position of the phone and takes the app's geofences. Geolocation prefers the position
 * set on the pretend phone and asks the browser otherwise. GeofenceDevice logs the calls it gets
 * and keeps no fences.
 */
import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { phone } from './phone';

export interface Coordinates {
  lat: number;
  lng: number;
}

@Injectable({ providedIn: 'root' })
export class Geolocation {
  /** Returns the position set on the pretend phone, or else that of the browser. */
  async currentPosition(options: PositionOptions = {}): Promise<Coordinates> {
    phone.note('geolocation', 'currentPosition', options);
    const set = phone.position();
    // A position of 0, 0 counts as set too, because the signal holds an object or null.
    if (set) return set;
    // Turns the browser's callbacks into a promise, which rejects with the browser's own error,
    // for example when the user refuses. The caller's options come last, so their timeout replaces
    // the 10 seconds.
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

/** The phone's geofences. The phone watches them itself and shows their notifications. */
@Injectable({ providedIn: 'root' })
export class GeofenceDevice {
  readonly transitions = new Subject<Fence[]>();

  async initialize(): Promise<void> {
    phone.note('geofence', 'initialize');
  }
  async addOrUpdate(fences: Fence[]): Promise<void> {
    phone.note('geofence', 'addOrUpdate', fences);
  }
  async removeAll(): Promise<void> {
    phone.note('geofence', 'removeAll');
  }
}
