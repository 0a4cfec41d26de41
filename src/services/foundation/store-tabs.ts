import { Injectable } from '@angular/core';
import type { PageStack } from './navigation';

/** The tab page that is open, for those who lead the shopper back to the store home from elsewhere. */
export interface OpenTabs {
  /** The first tab's own stack. */
  home: PageStack;
  select(index: number): void;
  selected(): number;
}

@Injectable({ providedIn: 'root' })
export class StoreTabsProvider {
  private tabs?: OpenTabs;

  opened(tabs: OpenTabs): void {
    this.tabs = tabs;
  }
  closed(tabs: OpenTabs): void {
    if (this.tabs === tabs) this.tabs = undefined;
  }

  /** Fulfilled once the store home stands in the first tab. */
  async homeStands(): Promise<void> {
    await this.tabs?.home.ready;
  }

  /** Selects the first tab; false when there is none or it is selected already. */
  selectHome(): boolean {
    if (!this.tabs?.selected()) return false;
    this.tabs.select(0);
    return true;
  }

  /** A fresh store home in the first tab; the other tabs keep their pages. Does nothing before a chain was chosen. */
  async showHome(): Promise<void> {
    await this.tabs?.home.setRoot('TiendaV4Page', undefined, { animate: false, direction: 'forward' });
    this.tabs?.select(0);
  }
}
