import { Injectable } from '@angular/core';
import type { Coordinates } from './location';
import { phone } from './phone';

/** The phone's navigation app. A browser opens a website with a map instead. */
@Injectable({ providedIn: 'root' })
export class NavigationApp {
  /** Starts at the position of the phone unless `from` is given. */
  showWay(to: Coordinates, from?: Coordinates): void {
    phone.note('navigationApp', 'showWay', to, from);
    const query = new URLSearchParams({ to: `${to.lat},${to.lng}`, ...(from && { from: `${from.lat},${from.lng}` }) });
    window.open(`https://www.openstreetmap.org/directions?${query}`, '_blank', 'noopener');
  }
}
