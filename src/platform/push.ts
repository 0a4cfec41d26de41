/*
 * Turns what arrives on `phone.pushes` into typed messages and splits them into two streams, one
 * for pushes the user has opened and one for the others. The remaining methods read the player id
 * and the notification permission from `phone`, or only note their call there.
 */
import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { phone } from './phone';

export interface PushState {
  userId: string;
  pushToken: string;
  isSubscribed: boolean;
}
export interface PushMessage {
  notificationId: string;
  title?: string;
  body?: string;
  additionalData: Record<string, unknown>;
}

/** The SDK of the push service. */
@Injectable({ providedIn: 'root' })
export class PushService {
  /**
   * Plain subjects don't replay, so a message that comes before anybody subscribes is lost to
   * later subscribers.
   */
  private readonly inForeground = new Subject<PushMessage>();
  private readonly wasOpened = new Subject<PushMessage>();
  readonly received = this.inForeground.asObservable();
  readonly opened = this.wasOpened.asObservable();

  constructor() {
    phone.pushes.subscribe(({ data, opened }) => {
      // A push without an id gets a random one. `additionalData` is the whole payload, so title
      // and body are in it as well.
      const message: PushMessage = {
        notificationId: (data['notificationId'] as string | undefined) ?? crypto.randomUUID(),
        title: data['title'] as string | undefined,
        body: data['body'] as string | undefined,
        additionalData: data,
      };
      (opened ? this.wasOpened : this.inForeground).next(message);
    });
  }

  setAppId(appId: string): void {
    phone.note('push', 'setAppId', appId);
  }
  setLogLevel(log: number, visual: number): void {
    phone.note('push', 'setLogLevel', log, visual);
  }
  async deviceState(): Promise<PushState | null> {
    return { userId: phone.playerId, pushToken: `token-${phone.playerId}`, isSubscribed: true };
  }
  async isRegisteredForRemoteNotifications(): Promise<boolean> {
    return phone.permissions().notifications === 'GRANTED';
  }
  /** Asks the user, and returns whether notifications are allowed. */
  async prompt(): Promise<boolean> {
    phone.note('push', 'prompt');
    // Only a permission that was not yet asked for becomes granted. After a refusal nothing
    // changes and the method returns false.
    if (phone.permissions().notifications === 'NOT_REQUESTED') {
      phone.permissions.update((all) => ({ ...all, notifications: 'GRANTED' }));
    }
    return phone.permissions().notifications === 'GRANTED';
  }
  setExternalUserId(userId: string): void {
    phone.note('push', 'setExternalUserId', userId);
  }
  sendTag(name: string, value: string | number): void {
    phone.note('push', 'sendTag', name, value);
  }
  deleteTag(name: string): void {
    phone.note('push', 'deleteTag', name);
  }
  clearNotifications(): void {
    phone.note('push', 'clearNotifications');
  }
}
