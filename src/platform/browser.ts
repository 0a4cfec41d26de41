import { Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { phone } from './phone';
import { askPerson } from './phone-sheet';

export interface OpenedBrowser {
  /**
   * Emits every address that is shown. A real browser only lets us see the first one and those of the app's own origin.
   */
  loadStart: Observable<string>;
  exit: Observable<void>;
  close(): void;
}

/** Opens web pages: in the browser view of the system, in the in-app browser, or in the phone's own browser. */
@Injectable({ providedIn: 'root' })
export class BrowserWindow {
  async isSystemViewAvailable(): Promise<boolean> {
    return phone.hasBrowserView;
  }
  openSystemView(url: string): OpenedBrowser {
    phone.note('browser', 'openSystemView', url);
    return this.open(url);
  }
  openInApp(url: string): OpenedBrowser {
    phone.note('browser', 'openInApp', url);
    return this.open(url);
  }
  openOutside(url: string): void {
    phone.note('browser', 'openOutside', url);
    window.open(url, '_blank', 'noopener');
  }

  private open(url: string): OpenedBrowser {
    const loadStart = new Subject<string>();
    const exit = new Subject<void>();
    let opened = window.open(url, '_blank');
    // Browsers only open a window right after a tap. If this one was refused, ask the user for a tap.
    let waitsForTap = !opened;
    if (waitsForTap) {
      void askPerson('Se abre una página', { Abrir: true }).then((open) => {
        if (open) opened = window.open(url, '_blank');
        waitsForTap = false;
      });
    }
    let shown = new URL(url, document.baseURI).href;
    queueMicrotask(() => loadStart.next(shown));
    const watch = setInterval(() => {
      if (waitsForTap) return;
      if (!opened || opened.closed) {
        clearInterval(watch);
        loadStart.complete();
        exit.next();
        exit.complete();
        return;
      }
      const address = addressOf(opened);
      if (address && address !== shown) loadStart.next((shown = address));
    }, 300);
    return { loadStart, exit, close: () => opened?.close() };
  }
}

function addressOf(opened: Window): string | null {
  try {
    const { href } = opened.location;
    return href === 'about:blank' ? null : href;
  } catch {
    return null; // a page of another origin can't be read
  }
}
