/*
 * Holds the menu's entries in a signal that starts with the built-in ones, so there is something
 * to show before load() has finished. Being offline and failing online differ: the first sets the
 * stored or built-in entries, the second leaves the signal alone.
 */
import { inject, Injectable, signal } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';
import { ApiResourcesProvider } from '@services/api/resources';
import type { MenuItem } from '@services/api/records/content';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { firstValueFrom, timeout } from 'rxjs';

const builtIn = JSON.parse(AppConstants.DEFAULT_MENU_JSON) as MenuItem[];

/** The entries of the side menu: from the server or, while offline, the stored or the built-in ones. */
@Injectable({ providedIn: 'root' })
export class MenuItems {
  private readonly api = inject(ApiResourcesProvider);
  private readonly storage = inject(KeyValueStorage);
  private readonly globalVars = inject(GlobalVarsProvider);

  readonly pages = signal<MenuItem[]>(builtIn);

  async load(): Promise<void> {
    if (!this.globalVars.isConnectNetwork) {
      const kept = await this.storage.get<MenuItem[]>('menu');
      // An empty stored list counts as none.
      this.pages.set(kept?.length ? kept : builtIn);
      return;
    }
    try {
      // An answer that takes over ten seconds throws, and is treated like any other failure.
      const answer = await firstValueFrom(this.api.getMenu().pipe(timeout(10_000)));
      // A successful answer without menus does empty the menu.
      this.pages.set(answer?.data?.menus ?? []);
    } catch {
      // Keep the current entries.
    }
  }
}
