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
}
