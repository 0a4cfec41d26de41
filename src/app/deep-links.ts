import { inject, Injectable } from '@angular/core';
import { DeepLinks } from '@platform/deep-links';
import { KeyValueStorage } from '@platform/key-value-storage';
import { chainOf } from '@services/foundation/chains';
import { FeatureFlags } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { QrLanding } from '@services/shop/qr-landing';
import { StoreEntry } from '@services/shop/store-entry';
import { firstValueFrom, race, timer } from 'rxjs';
import { SplashProtocol } from './splash';

const ACTION_GO_TO_STORE = '1';
const LONGEST_WAIT_FOR_CONTENT = 10_000;

/** Opens links with the app's own URL scheme. */
@Injectable({ providedIn: 'root' })
export class DeepLinkRouting {
  private readonly deepLinks = inject(DeepLinks);
  private readonly storage = inject(KeyValueStorage);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly qrLanding = inject(QrLanding);
  private readonly splash = inject(SplashProtocol);
  private readonly storeEntry = inject(StoreEntry);

  subscribeRoutes(): void {
    if (!FeatureFlags.deeplinks) return;
    this.deepLinks.links.subscribe((link) =>
      this.follow(link).catch((error) => this.log.warn('AppComponent', 'routingDeepLink', error)),
    );
  }

  private async follow(link: string): Promise<void> {
    if ((await this.storage.get('bienvenida')) !== true) return;
    const { storeId } = this.globalVars;
    if (!this.globalVars.hideAnimateContent) {
      await firstValueFrom(race(this.splash.listenLoadContent, timer(LONGEST_WAIT_FOR_CONTENT)));
    }
    // Check this only now: `qrActivo` comes from the dictionary, which may arrive after the link that started the app.
    if (!this.globalVars.qrActivo) return;
    // The token can contain a plus, which would be read as a space.
    const query = new URL(link.replaceAll('+', '%2B')).searchParams;
    // If the user has chosen a store in the meantime, they stay there.
    const hasChosen = this.globalVars.storeId !== storeId;
    if (!hasChosen || query.get('action') !== ACTION_GO_TO_STORE) await this.routingDeepLink(query);
  }

  private async routingDeepLink(query: URLSearchParams): Promise<void> {
    const token = query.get('token');
    const storeId = query.get('store_id');
    switch (query.get('action')) {
      case 'abrirLanding':
        if (token) await this.qrLanding.landBrowser(token);
        break;
      case ACTION_GO_TO_STORE:
        if (chainOf(storeId)) await this.storeEntry.open(storeId);
    }
  }
}
