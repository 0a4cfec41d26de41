import { Injectable } from '@angular/core';
import type { Coordinates } from './location';
import { phone } from './phone';

/** The phone's app that leads to a place. In a browser it is a map's address. */
@Injectable({ providedIn: 'root' })
export class NavigationApp {
  /** The way begins where the phone is, unless another start is named. */
  showWay(to: Coordinates, from?: Coordinates): void {
    phone.note('navigationApp', 'showWay', to, from);
    const query = new URLSearchParams({ to: `${to.lat},${to.lng}`, ...(from && { from: `${from.lat},${from.lng}` }) });
    window.open(`https://www.openstreetmap.org/directions?${query}`, '_blank', 'noopener');
  }
}
