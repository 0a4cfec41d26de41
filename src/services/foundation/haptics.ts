import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { Haptics } from '@platform/haptics';

/** A short vibration when the user taps something. Only iPhones support it. */
@Injectable({ providedIn: 'root' })
export class TapticEngineProvider {
  private readonly haptics = inject(Haptics);
  private ready = false;

  constructor() {
    const device = inject(Device);
    void device.ready().then(() => (this.ready = device.isIos));
  }

  impact(): void {
    if (this.ready) this.haptics.lightImpact();
  }
}
