import { inject, Injectable } from '@angular/core';
import { BrowserWindow } from '@platform/browser';
import { DeepLinks } from '@platform/deep-links';
import { Device } from '@platform/device';
import { AppConfigProvider } from '@services/foundation/config';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { delay, filter, firstValueFrom, map, merge, type Observable } from 'rxjs';

/** A link back to the app may arrive a moment after the page that sent it has closed. */
const LATEST_LINK_MS = 1000;

/** Reads how a payment went from an address: null if the address doesn't say. */
type ReadOutcome = (address: string) => string | null;

interface OpenPage {
  /** Where the outcome can be read: the links that reach the app, or the addresses that the page goes to. */
  addresses: Observable<string>;
  closed: Observable<unknown>;
  close?(): void;
}

/** Web pages on which a gateway, or the customer's bank, asks the customer something during a payment. */
@Injectable({ providedIn: 'root' })
export class GatewayPages {
  private readonly browser = inject(BrowserWindow);
  private readonly deepLinks = inject(DeepLinks);
  private readonly device = inject(Device);
  private readonly env = inject(AppConfigProvider).env;
  private readonly openLink = inject(OpenLinkProvider);

  /** The address of a page that our own web services serve. */
  addressOf(page: string): string {
    return this.env.webapp.urlApiPasarela + this.env.versiones.webAppApiPasarela + page;
  }

  /**
   * Shows a page until it comes back with an outcome or is closed, which returns null. The phone's browser comes back
   * with a link to the app. In the app's browser we see the addresses that the page goes to.
   */
  visit(url: string, browser: 'phone' | 'app', read: ReadOutcome): Promise<string | null> {
    const page = browser === 'app' ? this.openInApp(url) : this.openInPhone(url);
    const outcome = page.addresses.pipe(
      map(read),
      filter((each) => each !== null),
    );
    return firstValueFrom(merge(outcome, page.closed.pipe(map(() => null)))).finally(() => page.close?.());
  }

  private openInApp(url: string): OpenPage {
    const { loadStart, exit, close } = this.browser.openInApp(url);
    this.device.showKeyboardBar(true);
    return {
      addresses: loadStart,
      closed: exit,
      close: () => {
        this.device.showKeyboardBar(false);
        close();
      },
    };
  }

  /**
   * Over the app if the phone can do that, else outside: then only the customer's return tells that they have left it.
   */
  private openInPhone(url: string): OpenPage {
    const view = this.openLink.isAvailable ? this.browser.openSystemView(url) : null;
    if (!view) this.browser.openOutside(url);
    const closed = (view?.exit ?? this.device.resume).pipe(delay(LATEST_LINK_MS));
    return { addresses: this.deepLinks.links, closed, close: view?.close };
  }
}

/** Reads the status in a gateway's link back to the app. Links of other gateways say nothing. */
export const returnLinkOf =
  (gateway: string): ReadOutcome =>
  (link) => {
    const query = queryOf(link);
    const isOurs = query.get('action') === 'regresarApp' && query.get('pasarela') === gateway;
    return isOurs ? (query.get('status') ?? '') : null;
  };

export const queryOf = (address: string) => new URLSearchParams(address.split('?')[1]);
