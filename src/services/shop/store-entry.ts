import { computed, inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { GlobalVarsProvider, type PushNavigationRequest } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider, type PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { filter, firstValueFrom } from 'rxjs';
import { ChainProvider } from './chain';

type PageData = Omit<PushNavigationRequest['data'], 'storeId'>;

/** The way into a store from outside its screens: a push message or a link names the store and the page. */
@Injectable({ providedIn: 'root' })
export class StoreEntry {
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly root = toObservable(computed(() => this.globalVars.navCtrlTiendaPrincipal));
  /** Of several that are asked for at once the last one opens. */
  private latest?: symbol;
  private entering: Promise<unknown> = Promise.resolve();

  /**
   * Shows the store's home, which goes on to the page when one is named. What the page needs may still have
   * to be fetched. Anything but one of our stores means the current one.
   */
  async open(
    storeId: unknown,
    goTo: PushNavigationRequest['goTo'] = null,
    data: () => PageData | Promise<PageData> = () => ({}),
  ): Promise<void> {
    const request = (this.latest = Symbol());
    // Before the welcome is done there is nowhere to go, and nothing may cover it.
    const root = await firstValueFrom(this.root.pipe(filter((stack) => !!stack)));
    // While a payment runs its page must not be taken away; a message can be opened again from the inbox.
    if (!this.globalVars.returnToRoot) return;
    await this.navigation.closeOverlays();
    // It stays until the home stands: the page below belongs to the other chain by then.
    await this.loader.createAndPresentWithoutOverlay();
    const [pageData] = await Promise.all([data(), this.entering]);
    // A payment may have begun meanwhile; its loader stays.
    if (this.latest !== request || !this.globalVars.returnToRoot) return;
    this.chain.switchTo(storeId);
    this.globalVars.propParamsPush = { goTo, data: { storeId: this.globalVars.storeId, ...pageData } };
    try {
      await (this.entering = this.enter(root));
    } finally {
      void this.loader.dismiss();
    }
  }

  /** Done when the home stands, which has then taken over where to go. */
  private async enter(root: PageStack): Promise<void> {
    this.globalVars.reloadContent = true;
    await root.setRoot('TabsKzV4Page', undefined, { animate: false, direction: 'forward' });
    await this.storeTabs.homeStands();
  }
}
