/*
 * Fetches store data, scripts and style sheets ahead of their use, with the dictionary deciding
 * much of what is loaded. `loadContent` first compares the image cache token and then starts six
 * independent steps without waiting for them. Most of the fetched data isn't kept here: the
 * requests are made for their effect on the services behind them. The style sheet step also
 * reports to `SplashProtocol`, which needs that report before it reveals the content.
 */
import { inject, Injectable } from '@angular/core';
import type { NewsQuery } from '@services/api/records/content';
import { ApiResourcesProvider } from '@services/api/resources';
import { type Chain, chains } from '@services/foundation/chains';
import { AppConstants } from '@services/foundation/constants';
import { BackgroundProcessProvider } from '@services/foundation/background-process';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { LogProvider } from '@services/foundation/log';
import { ScriptLoaderProvider } from '@services/foundation/script-loader';
import { TranslateProvider } from '@services/foundation/translate';
import { PushNotificationsProvider } from '@services/engagement/push-inbox';
import { clearImageCache } from '@ui-kit/components/img-loader/image-cache';
import { firstValueFrom } from 'rxjs';
import { SplashProtocol } from './splash';

const NEWS_PRELOAD = 'cargaNoticias';

/** Loads content in advance, once the dictionary has arrived, so that the first pages can show it immediately. */
@Injectable({ providedIn: 'root' })
export class StartContent {
  private readonly api = inject(ApiResourcesProvider);
  private readonly background = inject(BackgroundProcessProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly scripts = inject(ScriptLoaderProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly inbox = inject(PushNotificationsProvider);
  private readonly splash = inject(SplashProtocol);

  /** Starts all steps at the same time. If one fails, the error is logged and the others continue. */
  loadContent(): void {
    this.invalidImageCache();
    const steps: [string, () => Promise<unknown>][] = [
      ['inbox', () => this.inbox.refresh()],
      ['categories', () => Promise.all(chains.map((chain) => this.prefetchCategories(chain)))],
      ['news', () => this.prefetchNews()],
      ['scripts', () => this.loadScripts()],
      ['style sheets', () => this.loadLinks()],
      ['product content', () => this.loadProductContentScript()],
    ];
    for (const [name, step] of steps) {
      // Nothing awaits the steps, so `loadContent` returns while they are still running. The catch
      // belongs to one step, and the logged name tells which one failed.
      step().catch((error) => this.log.warn('AppComponent', 'loadContent', name, error));
    }
  }

  /**
   * The token works as a version mark for the cached images. If 'a' is in `localStorage` and the
   * dictionary brings 'b', then 'b' is stored and the cache is cleared; at the next launch both
   * are 'b' and the images stay. Without a token in the dictionary nothing is touched.
   */
  private invalidImageCache(): void {
    const token = this.translate.setting('image-cache-token');
    if (!token || token === localStorage.getItem('image-cache-token')) return;
    localStorage.setItem('image-cache-token', token);
    clearImageCache();
  }

  /** Fills the response cache, which the store home reads first. */
  private async prefetchCategories({ name, storeId }: Chain): Promise<void> {
    const excluded = this.translate.list(`excludes-categoria-id-${name}`);
    const top = await firstValueFrom(this.api.findTopCategories(storeId, 'HTTP'));
    // A response without categories counts as an empty list. If nothing is left after the
    // exclusions, the second request is skipped.
    const ids = (top.catalogGroupView ?? [])
      .map((category) => category.uniqueID)
      .filter((id) => !excluded.includes(id));
    if (ids.length) await firstValueFrom(this.api.findCategoryByUniqueIds(ids, storeId));
  }

  private async prefetchNews(): Promise<void> {
    for (const { ubicacion } of chains) await firstValueFrom(this.api.getBanner(ubicacion, true));

    this.background.backgroundProcessAdd(NEWS_PRELOAD);
    try {
      const places = [AppConstants.UBICACION_GLOBAL, ...chains.map(({ ubicacion }) => ubicacion)];
      // The requests run one after another, the small ones first: each place gets its 3 items
      // before any place asks for 20. With two chains there are three places, so six requests.
      for (const ubicacion of places) await this.news({ limit: 3, ubicacion });
      for (const ubicacion of places) await this.news({ limit: 20, page: 1, ubicacion });
    } finally {
      // Runs after a failed request too, so the entry added above doesn't stay behind.
      this.background.backgroundProcessRemove(NEWS_PRELOAD);
    }
  }

  private news(query: NewsQuery): Promise<unknown> {
    return firstValueFrom(this.api.getNoticias(query, true, 'HTTP'));
  }

  private async loadScripts(): Promise<void> {
    // Each script is loaded before the next one is requested, so a script can rely on those before
    // it in the list. A failure skips the rest of the list.
    for (const src of this.translate.list('scripts-load')) {
      await firstValueFrom(this.scripts.loadScript({ src }, null, true, false));
    }
  }

  private async loadLinks(): Promise<void> {
    MPerformanceProvider.start(PerformanceMeasures.CARGA_APP.CSS);
    try {
      await Promise.all(
        this.translate.list('links-load-app').map((src) => firstValueFrom(this.scripts.loadLinks({ src }))),
      );
      // Reached only when all style sheets have loaded, so a failed load isn't measured.
      MPerformanceProvider.measure(PerformanceMeasures.CARGA_APP.CSS);
    } finally {
      // Published after a failure as well, because `SplashProtocol` can't reveal the content
      // without this step. An empty list also gets here at once.
      this.splash.publish('links-loaded');
    }
  }

  private async loadProductContentScript(): Promise<void> {
    // The key contains the app version, so `versionApp` has to be set first. `StartUp.begin` does
    // that before it applies a stored dictionary.
    const src = this.translate.setting(`script-sdkjs-syndigo-${this.globalVars.versionApp}`) ?? '';
    this.globalVars.syndigoSrc = src;
    if (src) await firstValueFrom(this.scripts.loadScript({ src }));
  }
}
