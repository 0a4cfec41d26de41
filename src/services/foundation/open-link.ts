import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BrowserWindow } from '@platform/browser';
import { Device } from '@platform/device';
import { fromEvent, Subject } from 'rxjs';
import { isValidHttpUrl } from './values';

/** Opens web addresses outside the app. */
@Injectable({ providedIn: 'root' })
export class OpenLinkProvider {
  /** Whether the phone has a browser view that opens on top of the app. */
  isAvailable = false;
  /** Emits when the code scanner opens. */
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

  /**
   * Opens a web address on top of the app or, if the phone can't do that, in its browser. Ignores other kinds of
   * addresses.
   */
  async toUrl(url: string | null): Promise<void> {
    if (!url || !isValidHttpUrl(url)) return;
    if (await this.checkView()) this.browser.openSystemView(url);
    else this.browser.openOutside(url);
  }

  /**
   * From now on, taps on web links in the app's content open them with `toUrl`. These links have a `target` or the
   * class "link-web".
   */
  listenClick(): void {
    if (this.listening) return;
    this.listening = true;
    const clicks = fromEvent(document.body, 'click').pipe(takeUntilDestroyed(this.lifetime));
    clicks.subscribe((event) => {
      // The tapped element may be a picture or a bold word inside the link.
      const link = (event.target as Element).closest('[href]');
      const url = link?.getAttribute('href');
      if (!link || !url || !(link.classList.value.includes('link-web') || link.getAttribute('target'))) return;
      if (/^(tel|mailto):/i.test(url)) return;
      event.preventDefault(); // otherwise the browser also opens the link, and may leave the app
      void this.toUrl(url);
    });
  }

  private checkView(): Promise<boolean> {
    return this.browser.isSystemViewAvailable().catch(() => false);
  }
}
