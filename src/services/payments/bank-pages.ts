import { inject, Injectable } from '@angular/core';
import { BrowserWindow, type OpenedBrowser } from '@platform/browser';
import { Device } from '@platform/device';
import { AppConfigProvider } from '@services/foundation/config';
import { delay, filter, firstValueFrom, map, merge, type Observable } from 'rxjs';
import { ReturnLinks } from './return-links';

/** A return link may come a moment after the view that it came from has closed. */
const LATEST_LINK_MS = 1000;

/** The bank's pages, over the app. Each is answered once: by what it comes back with, or by null where it was closed. */
@Injectable({ providedIn: 'root' })
export class BankPages {
  private readonly browser = inject(BrowserWindow);
  private readonly device = inject(Device);
  private readonly env = inject(AppConfigProvider).env;
  private readonly returnLinks = inject(ReturnLinks);

  /** Whether the phone has a browser view of its own. */
  hasView(): Promise<boolean> {
    return this.browser.isSystemViewAvailable().catch(() => false);
  }

  /** Shows the page in that view, until a link of this gateway comes back. Answers the link's status. */
  inView(page: string, gateway: string): Promise<string | null> {
    return firstAnswer(this.browser.openSystemView(this.url(page)), this.returnLinks.of(gateway), LATEST_LINK_MS);
  }

  /** Shows the page in the app's own browser, until it goes to an address that `read` knows. */
  inApp(page: string, read: (address: string) => string | null): Promise<string | null> {
    const opened = this.browser.openInApp(this.url(page));
    this.device.showKeyboardBar(true);
    return firstAnswer(opened, opened.loadStart.pipe(map(read)), 0).finally(() => this.device.showKeyboardBar(false));
  }

  private url(page: string): string {
    return this.env.webapp.urlApiPasarela + this.env.versiones.webAppApiPasarela + page;
  }
}

function firstAnswer(page: OpenedBrowser, answers: Observable<string | null>, wait: number): Promise<string | null> {
  const given = answers.pipe(filter((answer) => answer !== null));
  const closed = page.exit.pipe(
    delay(wait),
    map(() => null),
  );
  return firstValueFrom(merge(given, closed)).finally(() => page.close());
}
