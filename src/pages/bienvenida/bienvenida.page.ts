/*
 * Leads a new user through three slides and then opens the store as a guest. `siguiente` is the
 * common way forward: the permission buttons end in it, and on the last slide it calls
 * `generateTokens`. That method opens the guest session, stores that the welcome is done and
 * replaces this page with the store. `StartUp` reads the stored mark at the next launch to choose
 * between the two pages.
 */
import { Component, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { Device } from '@platform/device';
import { EventBus } from '@platform/event-bus';
import { KeyValueStorage } from '@platform/key-value-storage';
import { Permissions } from '@platform/permissions';
import { PushService } from '@platform/push';
import { SalesforceMcProvider } from '@services/engagement/salesforce-mc';
import { PushNotificationsProvider } from '@services/engagement/push-inbox';
import { SettingsPrompt } from '@services/foundation/settings-prompt';
import { AcceptedVersionProvider } from '@services/shop/accepted-version';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Failures } from '@services/shop/failures';
import { GuestSession } from '@services/shop/guest-session';
import { LoaderProvider } from '@services/foundation/loader';
import { maskForLog } from '@services/foundation/log-mask';
import { pageDrawn, PageStack } from '@services/foundation/navigation';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { SlidesDirective } from '@ui-kit/directives/slides.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { Subscription } from 'rxjs';
import { LocationPermission } from './location-permission';

/** Shown at the first launch: a welcome, then buttons to allow location and notifications. The user can skip both. */
@Component({
  selector: 'page-bienvenida',
  imports: [IconComponent, SlidesDirective, TranslatePipe],
  providers: [LocationPermission],
  templateUrl: './bienvenida.page.html',
  styleUrl: './bienvenida.page.css',
})
export class BienvenidaPage implements OnInit, OnDestroy {
  private readonly device = inject(Device);
  private readonly events = inject(EventBus);
  private readonly failures = inject(Failures);
  private readonly guestSession = inject(GuestSession);
  private readonly storage = inject(KeyValueStorage);
  private readonly permissions = inject(Permissions);
  private readonly push = inject(PushService);
  private readonly marketing = inject(SalesforceMcProvider);
  private readonly notifications = inject(PushNotificationsProvider);
  private readonly settingsPrompt = inject(SettingsPrompt);
  private readonly acceptedVersion = inject(AcceptedVersionProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly location = inject(LocationPermission);
  private readonly stack = inject(PageStack);

  /**
   * `parseInt` stops at the first character that isn't a digit, so '13.1' gives 13. A version that
   * doesn't begin with a number gives NaN, which fails the comparisons below and leaves out the
   * buttons, except on iOS. Fields are initialised in order, so this one has to stand before
   * `slides`.
   */
  private readonly versionMajor = Number.parseInt(this.device.osVersion);
  private readonly subscriptions = new Subscription();
  private readonly track = viewChild.required(SlidesDirective);

  /**
   * Android asks for location while the app runs from version 6 on, and for notifications from
   * version 13 on. On older versions there is nothing to ask, so the slide has no button: version
   * 12 shows the one for location but not the one for notifications.
   */
  protected readonly slides = [
    {
      picture: 'bienvenida-1',
      title: 'bienvenido-app-kz',
      text: 'con-app-kz-podras-ver-las-novedades-y-ofertas-de-tus-marcas-favoritas-para-estar-siempre-listo',
    },
    {
      picture: 'bienvenida-2',
      title: 'app-kz-title-activar-gps',
      text: 'app-kz-descripcion-gps',
      button:
        this.device.isIos || this.versionMajor > 5
          ? { text: 'activar-localizacion', icon: 'pin' as const, press: () => this.location.activarTracking() }
          : undefined,
    },
    {
      picture: 'bienvenida-3',
      title: 'app-kz-title-activar-notificaciones',
      text: 'app-kz-descripcion-notificaciones',
      button:
        this.device.isIos || this.versionMajor >= 13
          ? { text: 'activar-notificaciones', icon: 'bell' as const, press: () => this.activarNotificaciones() }
          : undefined,
    },
  ];
  /** True when the first slide is on the screen. The other slides are only added then. */
  protected readonly drawn = signal(false);
  /** True while the guest session is being opened, so that a second tap doesn't open another one. */
  private ending = false;

  ngOnInit(): void {
    // The delayed step goes to the list in `SplashProtocol`, which may be waiting for it. The
    // splash screen over this page doesn't depend on it, because `hideSplash` is called directly
    // below.
    setTimeout(() => {
      this.events.publish(AppConstants.EVENT_SPLASH_HIDE, 'redirect-page');
      this.globalVars.hideAnimateContent = true;
    }, AppConstants.DELAY_REDIRECT_PAGE);
    // Both subscriptions are collected so that `ngOnDestroy` can end them together. Otherwise a
    // return to the app would still call `platformResume` for a page that is gone.
    this.subscriptions.add(this.device.resume.subscribe(() => this.location.platformResume()));
    this.subscriptions.add(this.location.done.subscribe(() => this.siguiente()));
    this.device.hideSplash();
    // The remaining slides and the version check wait until the first slide is visible, so they
    // don't delay it.
    void pageDrawn().then(() => {
      this.drawn.set(true);
      void this.acceptedVersion.check();
    });
  }

  ngOnDestroy(): void {
    this.subscriptions.unsubscribe();
  }

  protected siguiente(): void {
    const index = this.track().index();
    // With three slides, index 0 leads to 1 and 1 to 2. Index 2 is the last, so the next step
    // there is the guest session.
    if (index === this.slides.length - 1) void this.generateTokens();
    else this.track().show(index + 1);
  }

  private async activarNotificaciones(): Promise<void> {
    this.notifications.register();
    // Read before the prompt, because the prompt itself can change this state. At the first
    // refusal the state was still 'NOT_REQUESTED', so the user just stays on the slide; at a later
    // one `asked` is true and the way to the settings is offered.
    const asked = (await this.permissions.notifications()) !== 'NOT_REQUESTED';
    if (!(await this.push.prompt())) {
      // The phone shows its own question only once. After a refusal, the user has to go to the settings.
      if (asked) {
        await this.settingsPrompt.show(
          this.translate.instant('app-kz-ha-sido-denegada-para-recibir-notificaciones'),
          this.translate.instant('te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso'),
          'app',
        );
      }
      return;
    }
    // Not awaited, and an error is ignored, so the marketing service can't hold up the next slide.
    this.marketing.startWatchingLocation().subscribe({ error: () => undefined });
    this.siguiente();
  }

  /** Opens the guest session, which all other requests need, and then the page to choose a chain. */
  private async generateTokens(): Promise<void> {
    // Both the button and `location.done` can lead here through `siguiente`, so a call during a
    // running one is dropped.
    if (this.ending) return;
    this.ending = true;
    await this.loader.createAndPresent({ dismissOnPageChange: true });
    try {
      await this.guestSession.open();
      // Stored only after the session is open: if `open` fails, the next launch shows the welcome
      // again. It must be the boolean, because `StartUp` compares with `=== true` and wouldn't
      // accept the string 'true'.
      await this.storage.set('bienvenida', true);
      // Runs beside the navigation, and a failure to remove the value doesn't stop the user from
      // entering the store.
      this.secureStorage.removeValue('authorizationBasic').subscribe({ error: () => undefined });
      await this.stack.setRoot('TiendaPrincipalV4Page', undefined, AppConstants.NAV_OPTIONS_FORWARD);
      void this.loader.dismiss();
    } catch (error) {
      // Awaited here, unlike after a success, so that the loader is gone before the alert appears.
      await this.loader.dismiss();
      void this.failures.alertUnexpected(this.explain(error));
    } finally {
      // Cleared after a failure too, so that the user can tap again and repeat the attempt.
      this.ending = false;
    }
  }

  /**
   * The details are shown only if the error has a status other than 0 and the switch is on: a 500
   * then gives the masked error as JSON. An error without a status, such as one thrown by the
   * storage, gets the usual message. The masking comes before the conversion to text, because the
   * result is displayed to the user.
   */
  private explain(error: unknown): string {
    const status = (error as { status?: number } | null)?.status;
    return status && this.translate.isOn('show-logs-error')
      ? JSON.stringify(maskForLog(error))
      : this.failures.getErrorMsg(error);
  }
}
