/*
 * Two streams of the push service end in the same inbox: a message that arrives is added and
 * lights the badge, and a tapped one is also marked as opened and may lead to a page. Links of the
 * marketing cloud take a separate path and open outside the app, without touching the inbox. The
 * handlers run unawaited, so their failures are logged rather than thrown.
 */
import { inject, Injectable } from '@angular/core';
import { MarketingCloud } from '@platform/marketing-cloud';
import { BrowserWindow } from '@platform/browser';
import { KeyValueStorage } from '@platform/key-value-storage';
import { type PushMessage, PushService } from '@platform/push';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { StoreEntry } from '@services/shop/store-entry';
import { isValidHttpUrl } from '@services/foundation/values';
import { PushNotificationsProvider } from '@services/engagement/push-inbox';
import { SalesforceMcProvider } from '@services/engagement/salesforce-mc';
import { destinationOf, type PushNotificationData } from '@services/engagement/notification-type';

/** Stores push messages that arrive, and opens the right page when the user taps one. */
@Injectable({ providedIn: 'root' })
export class PushRouting {
  private readonly push = inject(PushService);
  private readonly storage = inject(KeyValueStorage);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly inbox = inject(PushNotificationsProvider);
  private readonly marketing = inject(SalesforceMcProvider);
  private readonly marketingCloud = inject(MarketingCloud);
  private readonly browser = inject(BrowserWindow);
  private readonly storeEntry = inject(StoreEntry);

  handlerNotification(): void {
    const handle = (work: Promise<void>) => work.catch((error) => this.log.error('AppComponent', 'push', error));
    this.push.received.subscribe((message) => void handle(this.onReceived(message)));
    this.push.opened.subscribe((message) => void handle(this.onOpened(message)));
  }

  initSalesforceMC(): void {
    // Without an error handler, RxJS would report a failure of this stream as an uncaught error.
    this.marketing.startWatchingLocation().subscribe({ error: () => undefined });
    // Anything that isValidHttpUrl turns down is dropped silently.
    const open = (url: string) => isValidHttpUrl(url) && this.browser.openOutside(url);
    this.marketingCloud.onOpened(open);
    this.marketingCloud.onUrlAction(open);
  }

  private async onReceived(message: PushMessage): Promise<void> {
    void this.storage.set('setNotificationWillShowInForegroundHandler', message);
    this.globalVars.showBadgeNotification = true;
    // Date.now() counts milliseconds and send_after takes seconds, so 1700000000000 becomes
    // 1700000000. The record of a tapped message has no send_after.
    await this.inbox.addNotifications([{ ...this.inboxRecord(message), send_after: Date.now() / 1000 }]);
  }

  private async onOpened(message: PushMessage): Promise<void> {
    void this.storage.set('setNotificationOpenedHandler', message);
    // Adding is awaited first, so that the inbox has been given the message before it is told that
    // it was opened. If either step fails, no page opens.
    await this.inbox.addNotifications([this.inboxRecord(message)]);
    await this.inbox.setNotificationOpened(message.notificationId);
    // Not awaited, so the page doesn't wait for the refresh.
    void this.inbox.refresh();
    const data = message.additionalData as PushNotificationData;
    const destination = destinationOf(data);
    // A message without a destination changes nothing on screen. Its store_id is read only once
    // there is a destination.
    if (destination) await this.storeEntry.open(data.store_id, destination.goTo, destination.data);
  }

  private inboxRecord({ notificationId, title, body, additionalData }: PushMessage) {
    return {
      id: notificationId,
      headings: { en: title ?? '' },
      contents: { en: body ?? '' },
      data: additionalData,
      included_segments: 'All',
    };
  }
}
