import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { PushService } from '@platform/push';
import { destinationOf } from '@services/engagement/notification-type';
import { type InboxNotification, PushNotificationsProvider } from '@services/engagement/push-inbox';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { LongPressDirective } from '@ui-kit/directives/long-press.directive';
import { MouseDragDirective } from '@ui-kit/directives/mouse-drag.directive';
import { SwipeRowsDirective } from '@ui-kit/directives/swipe-rows.directive';
import { foldAway } from '@ui-kit/fold-away';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { PortionedList } from '@ui-kit/portioned-list';
import { firstValueFrom } from 'rxjs';
import { SelectionHeaderComponent } from './selection-header.component';

/**
 * Lists the push notifications that this phone has received. A long press starts a selection, to delete several of
 * them.
 */
@Component({
  selector: 'page-notificaciones',
  imports: [
    IonContent,
    IconComponent,
    ListEndComponent,
    LongPressDirective,
    MouseDragDirective,
    PageHeaderComponent,
    SelectionHeaderComponent,
    SwipeRowsDirective,
    TranslatePipe,
  ],
  templateUrl: './notificaciones.page.html',
  styleUrl: './notificaciones.page.css',
})
export class NotificacionesPage {
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly inbox = inject(PushNotificationsProvider);
  private readonly push = inject(PushService);
  private readonly stack = inject(PageStack);
  private readonly storeTabs = inject(StoreTabsProvider);

  private readonly allNotifications = signal<InboxNotification[] | null>(null);
  protected readonly notifications = new PortionedList(this.allNotifications);
  private readonly notificationsRead = signal<ReadonlySet<string>>(new Set());
  /** The ids of the selected notifications, or null when there is no selection. */
  protected readonly selected = signal<ReadonlySet<string> | null>(null);

  constructor() {
    keepToChain();
    this.inbox.onNotificationAdded.pipe(takeUntilDestroyed()).subscribe(() => void this.loadNotifications());
    void this.loadNotifications();
  }

  ionViewDidEnter(): void {
    this.push.clearNotifications();
  }

  private async loadNotifications(): Promise<void> {
    const [read, all] = await Promise.all([this.inbox.opened(), this.inbox.list()]);
    this.notificationsRead.set(new Set(read));
    this.allNotifications.set(all);
    this.selected.update((selected) => selected && new Set(all.map(({ id }) => id).filter((id) => selected.has(id))));
  }

  protected isRead({ id }: InboxNotification): boolean {
    return this.notificationsRead().has(id);
  }
  protected leads({ data }: InboxNotification): boolean {
    return destinationOf(data) !== null;
  }

  protected async btnNotification(notification: InboxNotification): Promise<void> {
    if (!this.isRead(notification)) void this.markRead(notification);
    const destination = destinationOf(notification.data);
    if (!destination) return;
    const { goTo, data } = destination;
    // An article can be read in either chain.
    const storeId = notification.data?.['store_id'];
    const opening = () => goTo !== 'NoticiaV4Page' && this.chain.follow(storeId);
    if (goTo) await this.stack.push(goTo, data, { opening });
    else {
      this.chain.switchTo(storeId);
      await this.storeTabs.showHome();
    }
  }

  private async markRead({ id }: InboxNotification): Promise<void> {
    await this.inbox.setNotificationOpened(id);
    await this.showChange();
  }

  protected async delete(notification: InboxNotification, row: HTMLElement): Promise<void> {
    this.haptics.impact();
    await Promise.all([this.inbox.setNotificationsDeleted([notification.id]), foldAway(row)]);
    await this.showChange();
  }

  /** A long press begins a selection. During one, it does the same as a tap. */
  protected switchEliminar({ id }: InboxNotification): void {
    this.selected.update((selected) => {
      const next = new Set(selected);
      if (!next.delete(id)) next.add(id);
      return next;
    });
  }
  protected cancelEliminar(): void {
    this.selected.set(null);
  }
  protected selectAll(): void {
    this.selected.set(new Set(this.allNotifications()?.map(({ id }) => id)));
  }
  protected async borrarTodos(): Promise<void> {
    const ids = [...this.selected()!];
    this.haptics.impact();
    this.cancelEliminar();
    await this.inbox.setNotificationsDeleted(ids);
    await this.showChange();
  }

  private async showChange(): Promise<void> {
    await this.loadNotifications();
    this.globalVars.showBadgeNotification = await firstValueFrom(this.inbox.hasShowBadgeNotification());
  }
}
