import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BrowserWindow, type OpenedBrowser } from '@platform/browser';
import { Device } from '@platform/device';
import { fromEvent, Subject } from 'rxjs';
import { isValidHttpUrl } from './values';

/** Opens web addresses outside the app. */
@Injectable({ providedIn: 'root' })
export class OpenLinkProvider {
  /** The phone has a browser view of its own that can stand over the app. */
  isAvailable = false;
  /**
   * Answers every `toUrl` at least once: what the browser view tells ("opened", later "closed"), or nothing where the
   * address went to another app or was refused.
   */
  readonly listenerOpenedUrl = new Subject<string | undefined>();
  /** The code scanner opens. */
  readonly listenerOpenBarcode = new Subject<void>();

  private readonly browser = inject(BrowserWindow);
  private readonly lifetime = inject(DestroyRef);
  private view?: OpenedBrowser;
  private listening = false;

  constructor() {
    void inject(Device)
      .ready()
      .then(() => this.checkView())
      .then((available) => (this.isAvailable = available));
  }

  toUrl(url: string): void {
    void this.open(url).catch(() => this.listenerOpenedUrl.next(undefined));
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
      this.toUrl(url);
    });
  }

  /** Closes the browser view. */
  async hide(): Promise<void> {
    this.view?.close();
  }

  private async open(url: string): Promise<void> {
    if (!isValidHttpUrl(url)) return this.listenerOpenedUrl.next(undefined);
    if (await this.checkView()) {
      this.view = this.browser.openSystemView(url);
      this.view.loadStart.subscribe(() => this.listenerOpenedUrl.next('opened'));
      this.view.exit.subscribe(() => this.listenerOpenedUrl.next('closed'));
    } else {
      this.browser.openOutside(url);
      this.listenerOpenedUrl.next(undefined);
    }
  }

  private checkView(): Promise<boolean> {
    return this.browser.isSystemViewAvailable().catch(() => false);
  }
}
