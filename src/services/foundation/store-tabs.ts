import { Injectable, signal } from '@angular/core';
import { type NavOptions, PageStack } from './navigation';

/** The open page with the tabs. Other parts of the app use it to return to the store home. */
export interface OpenTabs {
  /** The first tab's own stack. */
  home: PageStack;
  /** Selects a tab. The others return to their first page. */
  select(index: number): void;
  selected(): number;
}

@Injectable({ providedIn: 'root' })
export class StoreTabsProvider {
  private tabs?: OpenTabs;
  /** Whether the user has entered a store. */
  readonly entered = signal(false);

  opened(tabs: OpenTabs): void {
    this.tabs = tabs;
    this.entered.set(true);
  }
  closed(tabs: OpenTabs): void {
    if (this.tabs === tabs) this.tabs = undefined;
  }

  /** Resolves when the store home is open in the first tab. */
  async homeStands(): Promise<void> {
    await this.tabs?.home.ready;
  }

  /** Selects the first tab. Returns false if there are no tabs or the first one is already selected. */
  selectHome(): boolean {
    if (!this.tabs?.selected()) return false;
    this.tabs.select(0);
    return true;
  }

  /** Opens a new store home in the first tab. Opens the tabs too if the user came to the page in view without them. */
  async showHome(options: NavOptions = { animate: false, direction: 'forward' }): Promise<void> {
    if (!this.tabs) return void (await PageStack.inView()?.setRoot('TabsKzV4Page', undefined, options));
    await this.tabs.home.setRoot('TiendaV4Page', undefined, options);
    this.tabs.select(0);
  }
}
