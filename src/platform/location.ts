import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { phone } from './phone';

export interface Coordinates {
  lat: number;
  lng: number;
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
