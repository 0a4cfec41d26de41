import { inject, Injectable } from '@angular/core';
import { BrowserWindow, type OpenedBrowser } from '@platform/browser';
import { Device } from '@platform/device';
import { delay, filter, firstValueFrom, map, merge, type Observable } from 'rxjs';
import { ReturnLinks } from './return-links';

/** A return link may come a moment after the view that it came from has closed. */
const LATEST_LINK_MS = 1000;

/** Payment pages outside the app. Each is answered once: by what it comes back with, or by null where it was closed. */
@Injectable({ providedIn: 'root' })
export class PaymentPages {
  private readonly browser = inject(BrowserWindow);
  private readonly device = inject(Device);
  private readonly returnLinks = inject(ReturnLinks);

  /** Whether the phone has a browser view that can stand over the app. */
  hasView(): Promise<boolean> {
    return this.browser.isSystemViewAvailable().catch(() => false);
  }

  /** Shows the page in that view, until it comes back with a link of this gateway. Answers the link's status. */
  inView(url: string, gateway: string): Promise<string | null> {
    return firstAnswer(this.browser.openSystemView(url), this.returnLinks.of(gateway), LATEST_LINK_MS);
  }

  /** Shows the page in the app's own browser, until it goes to an address that `read` knows. */
  inApp(url: string, read: (address: string) => string | null): Promise<string | null> {
    const page = this.browser.openInApp(url);
    this.device.showKeyboardBar(true);
    return firstAnswer(page, page.loadStart.pipe(map(read)), 0).finally(() => this.device.showKeyboardBar(false));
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
