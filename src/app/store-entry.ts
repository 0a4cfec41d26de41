import { inject, Injectable } from '@angular/core';
import { ChainProvider } from '@services/foundation/chain';
import { GlobalVarsProvider, type PushNavigationRequest } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider } from '@services/foundation/navigation';
import { PageNames } from '@services/foundation/page-names';
import { toObservable } from '@angular/core/rxjs-interop';
import { computed } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';

/** The way into a store from outside the screens: a push message or a link names the store and the page. */
@Injectable({ providedIn: 'root' })
export class StoreEntry {
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly root = toObservable(computed(() => this.globalVars.navCtrlTiendaPrincipal));

  /** Switches to the store when it is one of ours, and shows its home, which goes on to the asked page. */
  async open(storeId: string | number | undefined, request: PushNavigationRequest): Promise<void> {
    // Before the welcome is done there is nowhere to go.
    const root = await firstValueFrom(this.root.pipe(filter((stack) => !!stack)));
    // While a payment runs its page must not be taken away; a message can be opened again from the inbox.
    if (!this.globalVars.returnToRoot) return void this.loader.dismiss().subscribe();
    await this.navigation.closeOverlays();
    this.globalVars.propParamsPush = request;
    if (storeId !== undefined) this.chain.switchTo(storeId);
    this.globalVars.reloadContent = true;
    await root.setRoot(PageNames.TabsKzV4Page, {}, { animate: false, direction: 'forward' });
    this.loader.dismiss().subscribe();
  }
}
