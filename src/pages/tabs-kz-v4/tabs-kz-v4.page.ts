import { Component, computed, inject, type OnDestroy, signal, viewChildren } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Device } from '@platform/device';
import { ChainProvider } from '@services/shop/chain';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { type OpenTabs, StoreTabsProvider } from '@services/foundation/store-tabs';
import { IconComponent } from '@ui-kit/components/icon/icon.component';

/**
 * The main screen of the app: three tabs, each with its own stack of pages, and the button to switch between the
 * chains.
 */
@Component({
  selector: 'page-tabs-kz-v4',
  imports: [IonNav, PageStack, IconComponent],
  templateUrl: './tabs-kz-v4.page.html',
  styleUrl: './tabs-kz-v4.page.css',
})
export class TabsKzV4Page implements OnDestroy {
  protected readonly chain = inject(ChainProvider);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly outerStack = inject(PageStack);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly stacks = viewChildren(PageStack);

  protected readonly tabs = [
    { icon: 'home', label: 'Tienda', root: 'TiendaV4Page' },
    { icon: 'paper', label: 'Noticias', root: 'NoticiasV4Page' },
    { icon: 'bell', label: 'Notificaciones', root: 'NotificacionesPage' },
  ] as const;
  protected readonly selected = signal(0);
  /** The stack of a tab is created when the tab is first selected. */
  protected readonly visited = signal<ReadonlySet<number>>(new Set([0]));
  protected readonly showBadge = computed(() => this.globalVars.showBadgeNotification);

  private readonly keyboard = this.device.keyboard.subscribe((open) =>
    document.body.classList.toggle('keyboard-is-open', open),
  );
  private openTabs?: OpenTabs;

  ionViewWillEnter(): void {
    const home = this.stack(0)!;
    this.openTabs = { home, select: (index) => this.select(index), selected: this.selected };
    this.storeTabs.opened(this.openTabs);
    // Push messages and links open their pages here, even if the user came without choosing a chain.
    this.globalVars.navCtrlTiendaPrincipal = this.outerStack;
  }

  ngOnDestroy(): void {
    this.keyboard.unsubscribe();
    if (this.openTabs) this.storeTabs.closed(this.openTabs);
  }

  /** The selected tab keeps its pages, and the others return to their first page. */
  protected select(index: number): void {
    for (const other of this.visited()) {
      if (other !== index) void this.stack(other)?.popToRoot({ animate: false });
    }
    const before = this.selected();
    if (before === index) return;
    this.visited.update((visited) => new Set(visited).add(index));
    this.selected.set(index);
    void this.stack(before)?.announce('leave');
    // The stack of a new tab only exists after the next rendering.
    setTimeout(() => void this.stack(index)?.announce('enter'));
  }

  protected async openMenu(event: Event): Promise<void> {
    const { data } = await this.navigation.openPopover('CambioTiendaV4Page', undefined, {
      cssClass: 'cambio-tienda',
      event,
    });
    if (!data) return;
    this.chain.switchTo(data);
    await this.storeTabs.showHome();
  }

  private stack(index: number): PageStack | undefined {
    return this.stacks().find((stack) => stack.pageStack() === this.tabs[index].root);
  }
}
