import { Injectable } from '@angular/core';
import { phone } from './phone';

/** The attribution SDK: finds out which campaign brought the customer. */
@Injectable({ providedIn: 'root' })
export class AttributionSdk {
  async start(options: { devKey: string; isDebug: boolean; appId: string }): Promise<string> {
    phone.note('attribution', 'start', { isDebug: options.isDebug, appId: options.appId });
    return 'started';
  }
  stopTracking(stopped: boolean): void {
    phone.note('attribution', 'stopTracking', stopped);
  }
  registerUninstall(pushToken: string): void {
    phone.note('attribution', 'registerUninstall', pushToken);
  }
  async deviceId(): Promise<string> {
    return `attribution-${phone.playerId}`;
  }
  async logEvent(name: string, values: unknown): Promise<void> {
    phone.note('attribution', 'logEvent', name, values);
  }
}
