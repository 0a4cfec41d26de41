import { Injectable } from '@angular/core';
import { phone } from './phone';

/** The analytics SDK: users, screens, events and timings. */
@Injectable({ providedIn: 'root' })
export class Analytics {
  setUserId(userId: string): void {
    phone.note('analytics', 'setUserId', userId);
  }
  setUserProperty(name: string, value: string): void {
    phone.note('analytics', 'setUserProperty', name, value);
  }
  setScreenName(name: string): void {
    phone.note('analytics', 'setScreenName', name);
  }
  logEvent(name: string, params: Record<string, unknown>): void {
    phone.note('analytics', 'logEvent', name, params);
  }
  async startTrace(name: string): Promise<void> {
    phone.note('analytics', 'startTrace', name);
  }
  async stopTrace(name: string): Promise<void> {
    phone.note('analytics', 'stopTrace', name);
  }
  async incrementCounter(trace: string, counter: string): Promise<void> {
    phone.note('analytics', 'incrementCounter', trace, counter);
  }
}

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

@Injectable({ providedIn: 'root' })
export class MarketingCloud {
  private watching = false;

  setContactKey(key: string): void {
    phone.note('marketing', 'setContactKey', key);
  }
  setAttribute(name: string, value: string): void {
    phone.note('marketing', 'setAttribute', name, value);
  }
  async isWatchingLocation(): Promise<boolean> {
    return this.watching;
  }
  /** Returns whether the SDK watches the location now. */
  async startWatchingLocation(): Promise<boolean> {
    this.watching = true;
    phone.note('marketing', 'startWatchingLocation');
    return true;
  }
  /** Called when the user opens a message of the marketing cloud: a push whose data has a `marketing_url`. */
  onOpened(handler: (url: string) => void): void {
    phone.pushes.subscribe(({ data, opened }) => {
      if (opened && typeof data['marketing_url'] === 'string') handler(data['marketing_url']);
    });
  }
  /** Called when an in-app message asks the app to open an address. */
  onUrlAction(handler: (url: string) => void): void {
    phone.pushes.subscribe(({ data, opened }) => {
      if (!opened && typeof data['marketing_url'] === 'string') handler(data['marketing_url']);
    });
  }
}
