import { inject, Injectable } from '@angular/core';
import { MarketingCloud } from '@platform/analytics';
import { BrowserWindow } from '@platform/browser';
import { KeyValueStorage } from '@platform/key-value-storage';
import { type PushMessage, PushService } from '@platform/push';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { PageNames } from '@services/foundation/page-names';
import { isValidHttpUrl } from '@services/foundation/values';
import { PushNotificationsProvider } from '@services/engagement/push-inbox';
import { SalesforceMcProvider } from '@services/engagement/marketing-cloud';
import { NotificationType } from '@services/engagement/notification-type';
import { catchError, firstValueFrom, of } from 'rxjs';
import { StoreEntry } from './store-entry';

export interface PushNotificationData {
  tipo_notificacion?: number;
  noticia_id?: string;
  store_id?: string | number;
  product_id?: string;
  search_term?: string;
}

/** What happens when a push message arrives or is opened. */
@Injectable({ providedIn: 'root' })
export class PushRouting {
  private readonly push = inject(PushService);
  private readonly storage = inject(KeyValueStorage);
  private readonly api = inject(ApiResourcesProvider);
  private readonly config = inject(AppConfigProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly inbox = inject(PushNotificationsProvider);
  private readonly marketing = inject(SalesforceMcProvider);
  private readonly marketingCloud = inject(MarketingCloud);
  private readonly browser = inject(BrowserWindow);
  private readonly storeEntry = inject(StoreEntry);
  private wired = false;
  private marketingWired = false;

  /** Names the app to the push service and listens to it; doing so twice has the effect of once. */
  setUpPush(): void {
    const { onesignal, miscellaneous } = this.config.env;
    this.push.setAppId(onesignal.appId);
    if (miscellaneous.debug) this.push.sendTag('prueba', 1);
    else this.push.deleteTag('prueba');
    this.handlerNotification();
  }

  private handlerNotification(): void {
    if (this.wired) return;
    this.wired = true;
    this.push.received.subscribe((message) => this.onReceived(message));
    this.push.opened.subscribe((message) => this.onOpened(message));
  }

  initSalesforceMC(): void {
    if (this.marketingWired) return;
    this.marketingWired = true;
    this.marketing.startWatchingLocation().subscribe({ error: () => undefined });
    const open = (url: string) => isValidHttpUrl(url) && this.browser.openOutside(url);
    this.marketingCloud.onOpened(open);
    this.marketingCloud.onUrlAction(open);
  }

  private async onReceived(message: PushMessage): Promise<void> {
    void this.storage.set('setNotificationWillShowInForegroundHandler', message);
    this.globalVars.showBadgeNotification = true;
    await this.inbox.addNotifications([this.inboxRecord(message)]);
  }

  private async onOpened(message: PushMessage): Promise<void> {
    void this.storage.set('setNotificationOpenedHandler', message);
    await this.inbox.addNotifications([this.inboxRecord(message)]);
    void this.inbox.setNotificationOpened(message.notificationId ?? '').then(() => this.inbox.refresh());
    await this.route(message.additionalData as PushNotificationData);
  }

  private inboxRecord({ notificationId, title, body, additionalData }: PushMessage) {
    return {
      id: notificationId ?? '',
      headings: { en: title ?? '' },
      contents: { en: body ?? '' },
      data: additionalData,
      included_segments: 'All',
    };
  }

  private async route(data: PushNotificationData): Promise<void> {
    switch (data.tipo_notificacion) {
      case NotificationType.STORE:
        await this.showLoader();
        return this.setStore(data);
      case NotificationType.PRODUCT:
      case NotificationType.PRODUCT_OFFER:
        await this.showLoader();
        return this.setStore(data, PageNames.DetalleProductoV4Page);
      case NotificationType.NEWS: {
        if (!data.noticia_id) return;
        await this.showLoader();
        const answer = await firstValueFrom(
          this.api.getNoticiaById(data.noticia_id, 'HTTP').pipe(catchError(() => of(null))),
        );
        return this.setStore(data, PageNames.NoticiaV4Page, answer?.data ?? null);
      }
      case NotificationType.SEARCH:
        return this.setStore(data, PageNames.ProductosV4Page);
    }
  }

  private showLoader(): Promise<void> {
    return this.loader.createAndPresentWithoutOverlay({ dismissOnPageChange: true });
  }

  private setStore(data: PushNotificationData, goTo: string | null = null, noticia: unknown = null): Promise<void> {
    return this.storeEntry.open(data.store_id, {
      goTo,
      data: { storeId: Number(data.store_id), id: data.product_id, noticia, searchTerm: data.search_term },
    });
  }
}
