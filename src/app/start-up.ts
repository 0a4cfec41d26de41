import { inject, Injectable, Injector, signal } from '@angular/core';
import { Device } from '@platform/device';
import type { KeyValueStorage } from '@platform/key-value-storage';
import { NetworkProvider } from '@services/api/network';
import { mainChain } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { pageDrawn } from '@services/foundation/navigation';
import type { PageName } from '@services/foundation/page-names';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { trace } from '@services/foundation/stream';
import { type Dictionary, TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { ChainProvider } from '@services/shop/chain';
import { pageRegistry } from './page-registry';
import { SessionRestore } from './session';
import { SplashProtocol } from './splash';

const LONGEST_WAIT_FOR_FIRST_SCREEN = 3000;

/** The stored data that the first page depends on. */
interface Kept {
  welcomed: unknown;
  texts: Dictionary | null;
}

export async function readKept(storage: KeyValueStorage): Promise<Kept> {
  const read = <T>(key: string) => storage.get<T>(key).catch(() => null);
  const [welcomed, texts] = await Promise.all([read('bienvenida'), read<Dictionary>('translations')]);
  return { welcomed, texts };
}

/** Shows the first page as soon as possible. Everything else is started by `AfterStart`. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly injector = inject(Injector);
  private readonly device = inject(Device);
  private readonly config = inject(AppConfigProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly splash = inject(SplashProtocol);

  /** The first page, and the page to show instead when the user may not open that one. */
  readonly rootPage = signal<{ page: PageName; instead: PageName } | null>(null);

  constructor() {
    inject(NetworkProvider); // starts watching the connection
  }

  async begin({ welcomed, texts }: Kept, show: () => unknown): Promise<void> {
    trace.on = this.config.env.miscellaneous.debug;
    this.splash.initSplah();
    MPerformanceProvider.start(PerformanceMeasures.CARGA_APP.TOTAL);

    await this.device.ready();
    // All switches are off until the version is known.
    await this.device.appVersion().then(
      (version) => (this.globalVars.versionApp = version),
      (error) => this.log.error('StartUp', 'version', error),
    );
    if (texts) this.translate.begin(texts);
    await this.chooseRootPage(welcomed === true);
    show();
    await Promise.race([pageDrawn(), wait(LONGEST_WAIT_FOR_FIRST_SCREEN)]);
    const { AfterStart } = await import('./after-start');
    await this.injector.get(AfterStart).begin();
  }

  private async chooseRootPage(welcomed: boolean): Promise<void> {
    const usual = welcomed ? 'TiendaPrincipalV4Page' : 'BienvenidaPage';
    // The URL can name a page by its segment. Such a page may need to know who is signed in.
    const segment = location.hash.replace(/^#\/?/, '');
    const named = (Object.keys(pageRegistry) as PageName[]).find(
      (name) => pageRegistry[name].segment === segment && !pageRegistry[name].dependent,
    );
    if (named && named !== usual) {
      const session = this.injector.get(SessionRestore);
      await session.readUser().catch(() => false); // without the phone's storage, the page opens for a guest
      // A page opened by its URL belongs to the main chain, because the user hasn't chosen one.
      this.injector.get(ChainProvider).switchTo(mainChain.storeId);
    }
    this.rootPage.set({ page: named ?? usual, instead: usual });
    // Only the usual first pages publish the step that hides the splash screen.
    if (named) this.device.hideSplash();
  }
}
