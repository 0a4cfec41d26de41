import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { Haptics } from '@platform/haptics';

/** A light tap that the hand feels. Only iPhones give one. */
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
