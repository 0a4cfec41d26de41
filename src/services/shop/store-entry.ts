import { computed, inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { GlobalVarsProvider, type PushNavigationRequest } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider, type PageStack } from '@services/foundation/navigation';
import { OrderGate } from '@services/foundation/order-gate';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { filter, firstValueFrom } from 'rxjs';
import { ChainProvider } from './chain';

type PageData = Omit<PushNavigationRequest['data'], 'storeId'>;

/** Opens a store from outside its pages, for example when a push message or a link contains a store and a page. */
@Injectable({ providedIn: 'root' })
export class StoreEntry {
  private readonly chain = inject(ChainProvider);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly root = toObservable(computed(() => this.globalVars.navCtrlTiendaPrincipal));
  /** If several calls run at the same time, only the last one opens something. */
  private readonly latest = new Latest();
  private entering: Promise<unknown> = Promise.resolve();

  /**
   * Opens the store home, which then opens the page `goTo` with the parameters in `data`. If `storeId` isn't one of our
   * stores, the current store is used.
   */
  async open(storeId: unknown, goTo: PushNavigationRequest['goTo'] = null, data: PageData = {}): Promise<void> {
    const counts = this.latest.ask();
    // Wait until the user has finished the welcome, which must not be covered.
    const root = await firstValueFrom(this.root.pipe(filter((stack) => !!stack)));
    // Don't leave the page of a payment in progress. The user can open a push message again from the inbox.
    if (!this.gate.isOpen) return;
    await this.navigation.closeOverlays();
    // Keep the loader until the store home is open. Until then, the old page is visible with the other chain already
    // selected.
    await this.loader.createAndPresentWithoutOverlay();
    await this.entering;
    // If a payment has started in the meantime, leave its loader open.
    if (!counts() || !this.gate.isOpen) return;
    this.chain.switchTo(storeId);
    this.globalVars.propParamsPush = { goTo, data: { storeId: this.globalVars.storeId, ...data } };
    try {
      await (this.entering = this.enter(root));
    } finally {
      void this.loader.dismiss();
    }
  }

  /** Resolves when the store home is open and has read `propParamsPush`. */
  private async enter(root: PageStack): Promise<void> {
    this.globalVars.reloadContent = true;
    await root.setRoot('TabsKzV4Page', undefined, { animate: false, direction: 'forward' });
    await this.storeTabs.homeStands();
  }
}
