import { computed, inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';
import { ChainProvider } from './chain';
import { GlobalVarsProvider, type PushNavigationRequest } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider } from '@services/foundation/navigation';
import { PageNames } from '@services/foundation/page-names';

type PageData = Omit<PushNavigationRequest['data'], 'storeId'>;

/** The way into a store from outside its screens: a push message or a link names the store and the page. */
@Injectable({ providedIn: 'root' })
export class StoreEntry {
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly root = toObservable(computed(() => this.globalVars.navCtrlTiendaPrincipal));

  /**
   * Shows the store's home, which goes on to the page when one is named. What the page needs may still have
   * to be fetched. Anything but one of our stores means the current one.
   */
  async open(
    storeId: unknown,
    goTo: string | null = null,
    data: () => PageData | Promise<PageData> = () => ({}),
  ): Promise<void> {
    // Before the welcome is done there is nowhere to go, and nothing may cover it.
    const root = await firstValueFrom(this.root.pipe(filter((stack) => !!stack)));
    // While a payment runs its page must not be taken away; a message can be opened again from the inbox.
    if (!this.globalVars.returnToRoot) return;
    await this.navigation.closeOverlays();
    await this.loader.createAndPresentWithoutOverlay({ dismissOnPageChange: true });
    const pageData = await data();
    this.chain.switchTo(storeId);
    this.globalVars.propParamsPush = { goTo, data: { storeId: this.globalVars.storeId, ...pageData } };
    this.globalVars.reloadContent = true;
    await root.setRoot(PageNames.TabsKzV4Page, {}, { animate: false, direction: 'forward' });
    this.loader.dismiss().subscribe();
  }
}
