import { Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { phone } from './phone';
import { askPerson } from './phone-sheet';

export interface OpenedBrowser {
  /** Every address that is shown. A browser tells only those of the app's own origin, beside the first. */
  loadStart: Observable<string>;
  exit: Observable<void>;
  close(): void;
}

/** Browser windows over the app: the system's own view, the in-app one, or the outside browser. */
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
    // A browser opens windows only shortly after a tap.
    let asks = !opened;
    if (asks) {
      void askPerson('Se abre una página', { Abrir: true }).then((open) => {
        if (open) opened = window.open(url, '_blank');
        asks = false;
      });
    }
    let shown = new URL(url, document.baseURI).href;
    queueMicrotask(() => loadStart.next(shown));
    const watch = setInterval(() => {
      if (asks) return;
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
    return null; // of another origin
  }
}

/** Links of the app's own scheme that the phone hands over. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  readonly links = phone.links.asObservable();
}
