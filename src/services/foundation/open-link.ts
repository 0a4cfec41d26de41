import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BrowserWindow } from '@platform/browser';
import { Device } from '@platform/device';
import { fromEvent, Subject } from 'rxjs';
import { isValidHttpUrl } from './values';

/** Opens web addresses outside the app. */
@Injectable({ providedIn: 'root' })
export class OpenLinkProvider {
  /** The phone has a browser view of its own that can stand over the app. */
  isAvailable = false;
  /** The code scanner opens. */
  readonly listenerOpenBarcode = new Subject<void>();

  private readonly browser = inject(BrowserWindow);
  private readonly lifetime = inject(DestroyRef);
  private listening = false;

  constructor() {
    void inject(Device)
      .ready()
      .then(() => this.checkView())
      .then((available) => (this.isAvailable = available));
  }

  /** Shows a web address over the app or, if the phone can't do that, in its browser. Ignores anything else. */
  async toUrl(url: string): Promise<void> {
    if (!isValidHttpUrl(url)) return;
    if (await this.checkView()) this.browser.openSystemView(url);
    else this.browser.openOutside(url);
  }

  /** Opens the web links in the app's content, which have a target or the class "link-web". */
  listenClick(): void {
    if (this.listening) return;
    this.listening = true;
    const clicks = fromEvent(document.body, 'click').pipe(takeUntilDestroyed(this.lifetime));
    clicks.subscribe((event) => {
      // The tap may have hit a picture or a bold word inside the link.
      const link = (event.target as Element).closest('[href]');
      const url = link?.getAttribute('href');
      if (!link || !url || !(link.classList.value.includes('link-web') || link.getAttribute('target'))) return;
      if (/^(tel|mailto):/i.test(url)) return;
      event.preventDefault(); // else the browser opens it a second time, or in place of the app
      void this.toUrl(url);
    });
  }

  private checkView(): Promise<boolean> {
    return this.browser.isSystemViewAvailable().catch(() => false);
  }
}
