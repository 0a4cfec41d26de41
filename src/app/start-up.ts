import { inject, Injectable, Injector, signal } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { NetworkProvider } from '@services/api/network';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { pageDrawn } from '@services/foundation/navigation';
import { PageNames } from '@services/foundation/page-names';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { trace } from '@services/foundation/stream';
import { type Dictionary, TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { ChainProvider } from '@services/shop/chain';
import { AfterStart } from './after-start';
import { pageRegistry } from './page-registry';
import { SessionRestore } from './session';
import { SplashProtocol } from './splash';

const LONGEST_WAIT_FOR_FIRST_SCREEN = 3000;

/** From the launch to the first screen, by the shortest way; all else follows in `AfterStart`. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly injector = inject(Injector);
  private readonly device = inject(Device);
  private readonly storage = inject(KeyValueStorage);
  private readonly config = inject(AppConfigProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly splash = inject(SplashProtocol);

  /** The page that the root navigation begins with, and the one to show when that may not be opened. */
  readonly rootPage = signal<{ page: string; instead: string } | null>(null);

  constructor() {
    inject(NetworkProvider); // watches the connection from now on
  }

  async begin(show: () => unknown): Promise<void> {
    const { storeIdQuenforta, storeIdKzstreet } = this.config.env.ecommerce;
    this.globalVars.storeIds = [storeIdQuenforta, storeIdKzstreet];
    trace.on = this.config.env.miscellaneous.debug;
    this.splash.initSplah();
    MPerformanceProvider.start(PerformanceMeasures.CARGA_APP.TOTAL);

    await this.device.ready();
    const [welcomed, texts] = await Promise.all([this.kept('bienvenida'), this.kept<Dictionary>('translations')]);
    if (texts) this.translate.begin(texts);
    await this.chooseRootPage(welcomed === true);
    show();
    await Promise.race([pageDrawn(), wait(LONGEST_WAIT_FOR_FIRST_SCREEN)]);
    await this.injector.get(AfterStart).begin();
  }

  private kept<T>(key: string): Promise<T | null> {
    return this.storage.get<T>(key).catch((error) => {
      this.log.error('AppComponent', 'start', key, error);
      return null;
    });
  }

  private async chooseRootPage(welcomed: boolean): Promise<void> {
    const usual = welcomed ? PageNames.TiendaPrincipalV4Page : PageNames.BienvenidaPage;
    // An address may name one page by its segment. Whether its visitor is signed in must be known before it opens.
    const segment = location.hash.replace(/^#\/?/, '');
    const named = [...pageRegistry.values()].find((page) => page.segment === segment && !page.dependent);
    if (named?.signedIn) await this.injector.get(SessionRestore).recuperarInformacion();
    // A page inside a store, opened without the chooser, stands in the main chain
    if (named && named.name !== usual) this.injector.get(ChainProvider).switchTo(this.globalVars.storeIds[0]);
    this.rootPage.set({ page: named?.name ?? usual, instead: usual });
    // Only the usual first pages report that they stand.
    if (named) this.device.hideSplash();
  }
}
