import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PushService } from '@platform/push';
import { ApiCommerceProvider } from '@services/api/commerce';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { wait } from '@services/foundation/values';
import { catchError, defer, EMPTY, firstValueFrom, type Observable, Subject } from 'rxjs';
import { settings } from '../../settings';

/** A message as the push service records it. One that arrived while the app ran has no `send_after`. */
export interface InboxNotification {
  id: string;
  headings?: { en?: string };
  contents?: { en?: string };
  data?: Record<string, unknown>;
  /** "All" is everyone, "all_tester" the testers. */
  included_segments?: string | string[];
  /** The devices of a message that didn't go to a segment. */
  include_player_ids?: string[];
  /** Unix seconds. */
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
/** The push service limits how often it may be asked. */
const PAUSE_MS = 1000;

/** The inbox of push messages that this device keeps, with what was read and what was deleted. */
@Injectable({ providedIn: 'root' })
export class PushNotificationsProvider {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly push = inject(PushService);
  private readonly storage = inject(KeyValueStorage);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly env = inject(AppConfigProvider).env;
  /** One change at a time, so that none is lost to another. */
  private lastChange: Promise<unknown> = Promise.resolve();

  /** The messages just handed to `addNotifications`. */
  readonly onNotificationAdded = new Subject<InboxNotification[]>();

  /** Names the app to the push service, which on iPhones may ask the person for permission then. */
  register(): void {
    this.push.setAppId(this.env.onesignal.appId);
    if (this.env.miscellaneous.debug) {
      this.push.setLogLevel(6, 0);
      this.push.sendTag('prueba', 1);
    } else this.push.deleteTag('prueba');
  }

  /** A page of all messages that were ever sent. The server that is asked adds the account's key. */
  notificaciones(offset = 0): Observable<NotificationPage | null> {
    return this.commerce._get(
      { url: `${settings.hosts.push}api/v1/notifications`, useBase: false },
      { parameters: { limit: String(PAGE_SIZE), offset: String(offset), app_id: this.env.onesignal.appId } },
    );
  }

  /** The messages meant for this device since the app's first launch. Answers nothing when a page can't be had. */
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

  /** Takes over what was sent to this device, and marks the tab when something is unread. */
  async refresh(): Promise<void> {
    const device = await this.push.deviceState();
    if (!device) return;
    await this.addNotifications(
      await firstValueFrom(this.getNotificationsByPlayerId(device.userId), { defaultValue: [] }),
    );
    this.globalVars.showBadgeNotification = await firstValueFrom(this.hasShowBadgeNotification());
  }

  /** Adds those that the inbox doesn't hold yet. */
  async addNotifications(list: InboxNotification[]): Promise<void> {
    await this.change<InboxNotification>(ALL, (stored) => {
      const known = new Set(stored.map(({ id }) => id));
      return [...stored, ...list.filter(({ id }) => !known.has(id) && known.add(id))];
    });
    this.onNotificationAdded.next(list);
  }

  setNotificationOpened(id: string): Promise<void> {
    return this.addIds(OPENED, [id]);
  }

  /** They count as read, and never show again. */
  async setNotificationsDeleted(ids: string[]): Promise<void> {
    await Promise.all([this.addIds(DELETED, ids), this.addIds(OPENED, ids)]);
  }
  /** The ids of those that were read. */
  opened(): Promise<string[]> {
    return this.read(OPENED);
  }
  /** What the inbox holds, newest first. One that arrived while the app ran has no date, and comes before all others. */
  async list(): Promise<InboxNotification[]> {
    const dateOf = ({ send_after = Infinity }: InboxNotification) => send_after;
    const all = (await this.read<InboxNotification>(ALL)).sort((one, other) =>
      dateOf(one) === dateOf(other) ? 0 : dateOf(other) - dateOf(one),
    );
    return firstValueFrom(this.removeNotificationsDeleted(all));
  }

  /** Whether something wasn't read yet. */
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
