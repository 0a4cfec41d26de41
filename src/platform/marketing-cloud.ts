import { Injectable } from '@angular/core';
import { phone } from './phone';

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
