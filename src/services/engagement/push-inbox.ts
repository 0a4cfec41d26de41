import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PushService } from '@platform/push';
import { ApiCommerceProvider } from '@services/api/commerce';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { wait } from '@services/foundation/values';
import { catchError, defer, EMPTY, firstValueFrom, type Observable, Subject } from 'rxjs';
import { settings } from '../../settings';

/** A push message as stored by the push service, or with fewer fields if this phone has received it. */
export interface InboxNotification {
  id: string;
  headings?: { en?: string };
  contents?: { en?: string };
  data?: Record<string, unknown>;
  /** "All" for everyone, "all_tester" for testers. */
  included_segments?: string | string[];
  /** The devices that get the message, if it isn't sent to a segment. */
  include_player_ids?: string[];
  /** Unix seconds. A message that was opened outside the app has none until the push service has been asked. */
  send_after?: number;
  [field: string]: unknown;
}

interface NotificationPage {
  notifications?: InboxNotification[] | null;
}

const ALL = 'all-notifications';
const OPENED = 'notifications-opened';
const DELETED = 'notifications-delete';
const PAGE_SIZE = 50;
/** Wait after each response but the first, because the push service limits the number of requests. */
const PAUSE_MS = 1000;

/** Stores the push messages on this device, and which of them were read or deleted. */
@Injectable({ providedIn: 'root' })
export class PushNotificationsProvider {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly push = inject(PushService);
  private readonly storage = inject(KeyValueStorage);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly env = inject(AppConfigProvider).env;
  /** Changes run one after the other, so that none overwrites another. */
  private lastChange: Promise<unknown> = Promise.resolve();

  /** Emits the messages passed to `addNotifications`. */
  readonly onNotificationAdded = new Subject<InboxNotification[]>();

  /** Registers the app with the push service. On an iPhone this may ask the user for permission. */
  register(): void {
    this.push.setAppId(this.env.onesignal.appId);
    if (this.env.miscellaneous.debug) {
      this.push.setLogLevel(6, 0);
      this.push.sendTag('prueba', 1);
    } else this.push.deleteTag('prueba');
  }

  /** Returns one page of all messages that were ever sent. The server adds the key for the push service. */
  notificaciones(offset = 0): Observable<NotificationPage | null> {
    return this.commerce._get(
      { url: `${settings.hosts.push}api/v1/notifications`, useBase: false },
      { parameters: { limit: String(PAGE_SIZE), offset: String(offset), app_id: this.env.onesignal.appId } },
    );
  }

  /** Returns the messages for this device since the app's first launch, or no value if a page can't be loaded. */
  getNotificationsByPlayerId(playerId: string): Observable<InboxNotification[]> {
    return defer(async () => {
      const found: InboxNotification[] = [];
      for (let offset = 0; ;) {
        const page = await firstValueFrom(this.notificaciones(offset));
        if (offset) await wait(PAUSE_MS);
        if (!page?.notifications?.length) return found;
        found.push(...page.notifications.filter((notification) => this.isForDevice(notification, playerId)));
        offset += page.notifications.length;
      }
    }).pipe(catchError(() => EMPTY));
  }

  /** Loads the messages for this device, and updates the badge for unread messages. */
  async refresh(): Promise<void> {
    const device = await this.push.deviceState();
    if (!device) return;
    await this.addNotifications(
      await firstValueFrom(this.getNotificationsByPlayerId(device.userId), { defaultValue: [] }),
    );
    this.globalVars.showBadgeNotification = await firstValueFrom(this.hasShowBadgeNotification());
  }

  /** Adds the messages that aren't in the inbox yet, or not yet with their date. */
  async addNotifications(list: InboxNotification[]): Promise<void> {
    await this.change<InboxNotification>(ALL, (stored) => {
      const all = new Map(stored.map((message) => [message.id, message]));
      for (const message of list) if (!all.get(message.id)?.send_after) all.set(message.id, message);
      return [...all.values()];
    });
    this.onNotificationAdded.next(list);
  }

  setNotificationOpened(id: string): Promise<void> {
    return this.addIds(OPENED, [id]);
  }

  /** Deleted messages count as read and are never shown again. */
  async setNotificationsDeleted(ids: string[]): Promise<void> {
    await Promise.all([this.addIds(DELETED, ids), this.addIds(OPENED, ids)]);
  }
  /** Returns the ids of the messages that were read. */
  opened(): Promise<string[]> {
    return this.read(OPENED);
  }
  /** Returns the messages, newest first. Those without a date come first. */
  async list(): Promise<InboxNotification[]> {
    const dateOf = ({ send_after = Infinity }: InboxNotification) => send_after;
    const all = (await this.read<InboxNotification>(ALL)).sort((one, other) =>
      dateOf(one) === dateOf(other) ? 0 : dateOf(other) - dateOf(one),
    );
    return firstValueFrom(this.removeNotificationsDeleted(all));
  }

  /** Returns whether there are unread messages. */
  hasShowBadgeNotification(): Observable<boolean> {
    return defer(async () => {
      const [opened, all] = [await this.read(OPENED), await this.read(ALL)];
      return all.length > 0 && opened.length !== all.length;
    });
  }

  removeNotificationsDeleted(list: InboxNotification[]): Observable<InboxNotification[]> {
    return defer(async () => {
      const deleted = new Set(await this.read<string>(DELETED));
      return list.filter(({ id }) => !deleted.has(id));
    });
  }

  private isForDevice(notification: InboxNotification, playerId: string): boolean {
    const firstLaunch = new Date(this.globalVars.firstLaunch ?? Date.now()).getTime();
    if (!notification.send_after || notification.send_after * 1000 <= firstLaunch) return false;
    const segment = [notification.included_segments].flat()[0];
    return (
      segment === 'All' ||
      (segment === 'all_tester' && this.env.miscellaneous.debug) ||
      !!notification.include_player_ids?.includes(playerId)
    );
  }

  private async read<T>(key: string): Promise<T[]> {
    return (await this.storage.get<T[]>(key)) ?? [];
  }

  private addIds(key: string, ids: string[]): Promise<void> {
    return this.change<string>(key, (stored) => [...new Set([...stored, ...ids])]);
  }

  private change<T>(key: string, change: (stored: T[]) => T[]): Promise<void> {
    const changed = this.lastChange.then(async () => this.storage.set(key, change(await this.read<T>(key))));
    this.lastChange = changed.catch(() => undefined);
    return changed;
  }
}
