/*
 * Starts the attribution SDK and sends it events such as logins, searches and purchases. The
 * tracking methods all pass through `trackEvent`, which cleans the values, checks the switch and
 * then hands the event to the SDK. They return at once, and errors from the SDK are logged so that
 * a failed report doesn't disturb the caller. The SDK's keys and the switch come from the
 * dictionary, partly by app version.
 */
import { inject, Injectable } from '@angular/core';
import { AttributionSdk } from '@platform/attribution';
import { PushService } from '@platform/push';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from './global-vars';
import { LogProvider } from './log';
import { TranslateProvider } from './translate';
import { isValid } from './values';

export const AppsflyerRegistrationMethod = {
  FACEBOOK: 'facebook',
  EMAIL: 'correo electrónico',
  GUEST: 'invitado',
  APPLE: 'apple',
} as const;

type Payload = Record<string, unknown>;

/** Reports the customer's main actions to the attribution service, if the dictionary has this switched on. */
@Injectable({ providedIn: 'root' })
export class AppsflyerProvider {
  private readonly sdk = inject(AttributionSdk);
  private readonly push = inject(PushService);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly translate = inject(TranslateProvider);

  readonly currency = 'MXN';

  /**
   * Starts the SDK first, then registers the push token, and stops tracking last if the switch is
   * off. An error is logged and not passed on, so the caller can't tell from the promise whether
   * the start worked.
   */
  async init(): Promise<void> {
    try {
      const answer = await this.sdk.start({
        devKey: this.setting('appsflyer-devkey'),
        isDebug: this.setting('appsflyer-isdebug') === '1',
        appId: this.setting('appsflyer-ios-appid'),
      });
      this.log.info('appsflyer', 'init', answer);
      await this.registerUninstall();
      const active = this.isEnabledAppsFlyer();
      this.log.info('appsflyer', 'init', 'tracking stopped', !active);
      if (!active) this.sdk.stopTracking(true);
    } catch (error) {
      this.log.error('appsflyer', 'init', error);
    }
  }

  /**
   * Gives the SDK the push token of this device. Without a token it does nothing. It catches its
   * own errors, so that `init` still goes on to check the switch.
   */
  async registerUninstall(): Promise<void> {
    try {
      const state = await this.push.deviceState();
      if (!state?.pushToken) return;
      this.sdk.registerUninstall(state.pushToken);
      this.log.info('AppsflyerProvider', 'registerUninstall');
    } catch (error) {
      this.log.error('AppsflyerProvider', 'registerUninstall', error);
    }
  }

  trackCompleteRegistration(payload: Payload): void {
    void this.trackEvent('af_complete_registration', payload);
  }
  trackLogin(): void {
    void this.trackEvent('af_login');
  }
  trackSearch(payload: Payload): void {
    void this.trackEvent('af_search', payload);
  }
  trackListView(payload: Payload): void {
    void this.trackEvent('af_list_view', payload);
  }
  trackRemoveFromCart(payload: Payload): void {
    void this.trackEvent('remove_from_cart', payload);
  }
  /**
   * The names in the last argument are the fields to convert to numbers, since prices can arrive
   * as text such as "1649.50".
   */
  trackContentView(payload: Payload): void {
    void this.trackEvent('af_content_view', this.priced(payload), ['af_price']);
  }
  trackAddToWishlist(payload: Payload): void {
    void this.trackEvent('af_add_to_wishlist', this.priced(payload), ['af_price']);
  }
  trackAddToCart(payload: Payload): void {
    void this.trackEvent('af_add_to_cart', this.priced(payload), ['af_price', 'af_quantity']);
  }
  trackInitiatedCheckout(payload: Payload): void {
    void this.trackEvent('af_initiated_checkout', this.priced(payload), ['af_price', 'af_quantity']);
  }
  trackPurchase(payload: Payload): void {
    void this.trackEvent('af_purchase', this.priced(payload), ['af_revenue', 'af_quantity', 'af_price']);
  }
  trackFirstPurchase(payload: Payload): void {
    void this.trackEvent('first_purchase', this.priced(payload), ['af_revenue', 'af_quantity', 'af_price']);
  }

  /**
   * Sends one event. `numbers` names the fields whose values, or list entries, are converted to
   * numbers.
   */
  async trackEvent(name: string, payload?: Payload, numbers: string[] = []): Promise<void> {
    const values = payload && this.clean(name, payload, numbers);
    // The device id is only written to the log, so a failure to get it must not stop the event.
    const deviceId = await this.sdk.deviceId().catch((error) => this.log.warn('appsflyer', 'trackEvent', name, error));
    // The switch is read again for each event, so the state at `init` doesn't decide for later
    // ones.
    const active = this.isEnabledAppsFlyer();
    this.log.info('appsflyer', 'trackEvent', name, values, active, deviceId);
    if (!active) return;
    await this.sdk.logEvent(name, values).catch((error) => this.log.error('appsflyer', 'trackEvent', name, error));
  }

  /**
   * One positive answer is enough. `isActive` is asked only if `isOn` returns false.
   */
  isEnabledAppsFlyer(): boolean {
    const key = 'appsflyer-activo';
    return this.translate.isOn(key) || this.translate.isActive(key);
  }

  /**
   * Returns the ids in the order of the entries, or an empty list for null.
   */
  catalogEntryViewToList(entries?: CatalogEntryView[] | null): string[] {
    return (entries ?? []).map((entry) => entry.uniqueID);
  }

  /**
   * Returns a copy, so the caller's payload stays unchanged. The currency is written last and
   * replaces one already in the payload.
   */
  private priced(payload: Payload): Payload {
    return { ...payload, af_currency: this.currency };
  }

  /**
   * Removes empty values, and then every list that is shorter than the longest one. All lists of an event describe the
   * same products, so a shorter list has lost some of them.
   */
  private clean(name: string, payload: Payload, numbers: string[]): Payload {
    // Inside lists, 0, empty strings and null are dropped before any conversion. The text "0" is
    // kept and can still become the number 0.
    const members = Object.entries(payload)
      .map(([key, value]) => [key, Array.isArray(value) ? value.filter(Boolean) : value] as const)
      .filter(([key, value]) => {
        if (isValid(value)) return true;
        this.log.warn('appsflyer', 'trackEvent', name, 'parámetro no válido', key, value);
        return false;
      })
      .map(([key, value]) => {
        if (!numbers.includes(key)) return [key, value] as const;
        return [key, Array.isArray(value) ? value.map(Number) : Number(value)] as const;
      });
    // The 0 covers events without lists, for which `Math.max` would otherwise return -Infinity.
    const longest = Math.max(0, ...members.map(([, value]) => (Array.isArray(value) ? value.length : 0)));
    // With one id, one price and two content types, the longest length is 2 and only the content
    // types stay. Single values are kept whatever the lengths.
    return Object.fromEntries(members.filter(([, value]) => !Array.isArray(value) || value.length === longest));
  }

  /** If a setting is missing or holds "use-default", the one for this version of the app is used. */
  private setting(key: string): string {
    // For version 9, "appsflyer-devkey" is tried first, then "appsflyer-devkey-9". If neither has
    // a value, the result is an empty string, so callers always get text.
    return this.translate.setting(key) ?? this.translate.setting(`${key}-${this.globalVars.versionApp}`) ?? '';
  }
}
