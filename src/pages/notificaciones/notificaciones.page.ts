import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { PushService } from '@platform/push';
import { NotificationType, type PushNotificationData } from '@services/engagement/notification-type';
import { type InboxNotification, PushNotificationsProvider } from '@services/engagement/push-inbox';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { isValid } from '@services/foundation/values';
import { ChainProvider } from '@services/shop/chain';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { LongPressDirective } from '@ui-kit/directives/long-press.directive';
import { MouseDragDirective } from '@ui-kit/directives/mouse-drag.directive';
import { SwipeRowsDirective } from '@ui-kit/directives/swipe-rows.directive';
import { foldAway } from '@ui-kit/fold-away';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';
import { SelectionHeaderComponent } from './selection-header.component';

const { NEWS, PRODUCT, PRODUCT_OFFER, STORE, SEARCH } = NotificationType;
/** The types of notifications that open a page. */
const LEADING: unknown[] = [NEWS, PRODUCT, PRODUCT_OFFER, STORE, SEARCH];

/**
 * Lists the push notifications that this phone has received. A long press starts a selection, to delete several of
 * them.
 */
@Component({
  selector: 'page-notificaciones',
  imports: [
    IonContent,
    IconComponent,
    LoadStateComponent,
    LongPressDirective,
    MouseDragDirective,
    NgTemplateOutlet,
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

  protected readonly allNotifications = signal<InboxNotification[] | null>(null);
  private readonly notificationsRead = signal<string[]>([]);
  protected readonly state = computed(() => {
    const all = this.allNotifications();
    return all ? (all.length ? 'shown' : 'empty') : 'loading';
  });
  /** The ids of the selected notifications, or null when there is no selection. */
  protected readonly selected = signal<ReadonlySet<string> | null>(null);

  constructor() {
    this.inbox.onNotificationAdded.pipe(takeUntilDestroyed()).subscribe(() => void this.loadNotifications());
    void this.loadNotifications();
  }

  ionViewDidEnter(): void {
    this.push.clearNotifications();
  }

  private async loadNotifications(): Promise<void> {
    const [read, all] = await Promise.all([this.inbox.opened(), this.inbox.list()]);
    this.notificationsRead.set(read);
    this.allNotifications.set(all);
    this.selected.update((selected) => selected && new Set(all.map(({ id }) => id).filter((id) => selected.has(id))));
  }

  protected isRead({ id }: InboxNotification): boolean {
    return this.notificationsRead().includes(id);
  }
  protected leads({ data }: InboxNotification): boolean {
    return LEADING.includes(data?.['tipo_notificacion']);
  }

  protected async btnNotification(notification: InboxNotification): Promise<void> {
    if (!this.isRead(notification)) void this.markRead(notification);
    const data = (notification.data ?? {}) as PushNotificationData;
    const { tipo_notificacion, noticia_id, product_id, search_term, store_id } = data;
    const opening = () => this.chain.follow(store_id);
    switch (tipo_notificacion) {
      case NEWS:
        if (isValid(noticia_id)) await this.stack.push('NoticiaV4Page', { id: noticia_id });
        return;
      case PRODUCT:
      case PRODUCT_OFFER:
        await this.stack.push('DetalleProductoV4Page', { id: product_id, storeId: store_id }, { opening });
        return;
      case STORE:
        this.chain.follow(store_id);
        return this.storeTabs.showHome();
      case SEARCH:
        await this.stack.push('ProductosV4Page', { searchTerm: search_term }, { opening });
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

  /** Called on a long press. */
  protected select({ id }: InboxNotification): void {
    this.selected.update((selected) => new Set([...(selected ?? []), id]));
  }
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
