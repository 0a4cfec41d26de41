import { Injectable } from '@angular/core';
import type { PageStack } from './navigation';

/** The tab page that is open, for those who lead the shopper back to the store home from elsewhere. */
export interface OpenTabs {
  /** The first tab's own stack. */
  home: PageStack;
  select(index: number): void;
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

  /** A fresh store home in the first tab; the other tabs keep their pages. Does nothing before a chain was chosen. */
  async showHome(): Promise<void> {
    await this.tabs?.home.setRoot('TiendaV4Page', {}, { animate: false, direction: 'forward' });
    this.tabs?.select(0);
  }
}
