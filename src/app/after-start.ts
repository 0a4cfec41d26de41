import { computed, effect, inject, Injectable } from '@angular/core';
import { BackButton } from '@platform/back-button';
import { Device } from '@platform/device';
import { EventBus } from '@platform/event-bus';
import { KeyValueStorage } from '@platform/key-value-storage';
import { PushService } from '@platform/push';
import { addDeviceConsole } from '@platform/sandbox-only';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { BackgroundProcessProvider } from '@services/foundation/background-process';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import type { PersonWebApp } from '@services/api/records/person';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { LogProvider } from '@services/foundation/log';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { preloadOverlays } from '@services/foundation/overlays';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { WayBack } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { isValid, wait } from '@services/foundation/values';
import { PurchaseNews } from '@services/payments/purchase-news';
import { GuestCarts } from '@services/shop/guest-carts';
import { PendingPayoffs } from '@services/shop/pending-payoffs';
import { GeofencerProvider } from '@services/engagement/geofencer';
import { PushNotificationsProvider } from '@services/engagement/push-inbox';
import { interval, take } from 'rxjs';
import { DeepLinkRouting } from './deep-links';
import { keepDoubleTapsTogether } from './double-taps';
import { guideFocus } from './focus';
import { PushRouting } from './push-routing';
import { SessionRestore } from './session';
import { MenuItems } from './side-menu/menu-items';
import { SplashProtocol } from './splash';
import { StartContent } from './start-content';

/** Starts everything that the first page doesn't need. Runs after that page is displayed, to not slow it down. */
@Injectable({ providedIn: 'root' })
export class AfterStart {
  private readonly backButton = inject(BackButton);
  private readonly device = inject(Device);
  private readonly events = inject(EventBus);
  private readonly storage = inject(KeyValueStorage);
  private readonly purchaseNews = inject(PurchaseNews);
  private readonly push = inject(PushService);
  private readonly appsflyer = inject(AppsflyerProvider);
  private readonly background = inject(BackgroundProcessProvider);
  private readonly geofencer = inject(GeofencerProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly guestCarts = inject(GuestCarts);
  private readonly inbox = inject(PushNotificationsProvider);
  private readonly log = inject(LogProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly payoffs = inject(PendingPayoffs);
  private readonly wayBack = inject(WayBack);
  private readonly translate = inject(TranslateProvider);
  private readonly deepLinks = inject(DeepLinkRouting);
  private readonly pushRouting = inject(PushRouting);
  private readonly session = inject(SessionRestore);
  private readonly menu = inject(MenuItems);
  private readonly splash = inject(SplashProtocol);
  private readonly startContent = inject(StartContent);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly userId = computed(() => this.globalVars.person?.userId);

  constructor() {
    // When the customer enters a store after a restart, and when they sign in or out.
    effect(() => {
      if (this.storeTabs.entered() && this.userId()) void this.settlePurchases();
    });
  }

  /** The steps don't depend on each other. If one fails, the error is logged and the others continue. */
  async begin(): Promise<void> {
    // Map scripts call this once they have loaded.
    (window as { initMap?: () => void }).initMap = () => this.log.info('AppComponent', 'initMap');
    this.device.resume.subscribe(() => this.background.clear());
    void preloadOverlays();
    void this.log.loadConfiguration();
    void this.step('card payment', () => this.session.recuperarInformacion().then(() => this.payoffs.tellArrivals()));
    void this.step('guest carts', () => this.session.recuperarInformacion().then(() => this.guestCarts.moveIn()));
    await Promise.all([
      this.step('session', () => this.session.recuperarInformacion()),
      this.step('device', () => this.prepareDevice()).then(() => this.listenToDictionary()),
      this.step('first launch', () => this.rememberFirstLaunch()),
      this.step('web person', () => this.session.recuperarInformacion().then(() => this.restoreWebPerson())),
      ...this.startHelpers(),
    ]);
    // Last, because tests use `window.device` as soon as it exists, and all listeners must be ready by then.
    await addDeviceConsole();
  }

  /** Loads the code for payments after the store's home page, so that it doesn't delay that page. */
  private async settlePurchases(): Promise<void> {
    const since = Date.now();
    await this.storeTabs.homeStands();
    // Who has just signed in first gets the page for which they did so, and the messages that open with it.
    const isModalOpen = () => !!document.querySelector('ion-modal');
    while (isModalOpen()) {
      while (isModalOpen()) await wait(100);
      await wait(2000);
    }
    await this.purchaseNews.settle({ everywhere: true, since });
  }

  private async step<T>(name: string, work: () => T | Promise<T>): Promise<T | undefined> {
    try {
      return await work();
    } catch (error) {
      this.log.error('AppComponent', 'start', name, error);
      return undefined;
    }
  }

  private async prepareDevice(): Promise<void> {
    document.body.classList.add(this.device.isIos ? 'platform-ios-body' : 'platform-android-body');
    const keyboardClass = this.device.isIos ? 'keyboard-in-view-ios' : 'keyboard-in-view';
    this.device.keyboard.subscribe((open) => document.body.classList.toggle(keyboardClass, open));

    MPerformanceProvider.storage = this.storage;
    await this.step('status bar', () => this.device.statusBar(this.device.isIos ? 'default' : 'blackOpaque'));
    await this.step('push', () => this.pushRouting.handlerNotification());
    await this.step('inbox', async () => {
      if (this.device.isAndroid || (await this.push.isRegisteredForRemoteNotifications())) this.inbox.register();
    });
  }

  private async rememberFirstLaunch(): Promise<void> {
    const before = await this.storage.get<Date>('first-launch');
    this.globalVars.firstLaunch = before ?? new Date();
    if (!before) await this.storage.set('first-launch', this.globalVars.firstLaunch);
  }

  private async restoreWebPerson(): Promise<void> {
    const person = await this.storage.get<PersonWebApp>('personWebApp');
    if (person && isValid(person)) this.globalVars.personWebApp = person;
  }

  private startHelpers(): Promise<unknown>[] {
    return [
      this.step('background processes', () => {
        this.background.clear();
        this.background.startListenerCheckProcess();
      }),
      this.step('back button', () => void (this.backButton.usual = (page) => this.goBack(page))),
      this.step('links in content', () => this.openLink.listenClick()),
      this.step('double taps', () => keepDoubleTapsTogether()),
      this.step('focus', () => guideFocus()),
      this.step('marketing', () => this.pushRouting.initSalesforceMC()),
      this.step('deep links', () => this.deepLinks.subscribeRoutes()),
      this.step('geofences', () => {
        const log = (result: unknown) => this.log.info('AppComponent', 'geofences', result);
        this.geofencer.listenerRegisterGeoFences.subscribe(log);
      }),
    ];
  }

  /** Goes back like the button in the page's header. If there is nowhere to go, the app moves to the background. */
  private async goBack(page: Element | undefined): Promise<void> {
    if (!(await this.wayBack.from(page))) this.device.minimize();
  }

  /**
   * The dictionary can arrive twice: first the copy that is stored on the phone, then the fresh one. The content for the
   * first pages is loaded only after the last one.
   */
  private listenToDictionary(): void {
    MPerformanceProvider.start(PerformanceMeasures.CARGA_APP.DICC);
    this.translate.load().subscribe({
      next: () => {
        MPerformanceProvider.measure(PerformanceMeasures.CARGA_APP.DICC);
        this.readDictionary();
      },
      error: (error) => this.log.error('AppComponent', 'dictionary', error),
      complete: () => {
        this.startContent.loadContent();
        this.appsflyer.init();
        // Nothing in the app listens to this.
        interval(1000)
          .pipe(take(15))
          .subscribe(() => this.events.publish('diccionario:ready'));
      },
    });
    this.splash.publish('platform ready');
  }

  private readDictionary(): void {
    const text = (key: string) => this.translate.instant(key);
    this.globalVars.errorGenerico = text('ha-ocurrido-algo-inesperado');
    this.globalVars.optionsSexo = {
      selectedValue: 'Male',
      items: [
        { text: text('masculino'), value: 'Male' },
        { text: text('femenino'), value: 'Female' },
      ],
    };
    this.globalVars.qrActivo = this.translate.isActive('qr-activo');
    this.splash.publish('translate ready');
    void this.step('menu', () => this.menu.load());
  }
}
