/*
 * Handles two separate jobs: asking for the location permission and reporting the position. For
 * the permission, a method per system resolves to an observable, because the outcome can be a
 * value, an error or an end without a value, and the public method flattens it for the caller.
 * Reporting needs a stored identity and doesn't go through the permission request.
 */
import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { Geolocation } from '@platform/location';
import { Permissions } from '@platform/permissions';
import type { PermissionStatus } from '@platform/phone';
import { ApiResourcesProvider } from '@services/api/resources';
import type { UserIdentity } from '@services/api/records/person';
import { LogProvider } from '@services/foundation/log';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { TranslateProvider } from '@services/foundation/translate';
import { defer, EMPTY, firstValueFrom, mergeMap, type Observable, of, throwError } from 'rxjs';
import { SettingsPrompt } from '@services/foundation/settings-prompt';

export type LocationAuthorizationStatus = PermissionStatus;
type Mode = 'when_in_use' | 'always';

/** Requests the location permission, and sends the user's position to the web services after sign-in. */
@Injectable({ providedIn: 'root' })
export class LocationTrackerProvider {
  private readonly device = inject(Device);
  private readonly permissions = inject(Permissions);
  private readonly geolocation = inject(Geolocation);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly log = inject(LogProvider);
  private readonly settingsPrompt = inject(SettingsPrompt);

  /**
   * Returns the permission that the user has given. After a refusal it fails, on Android with a message to display, on
   * iOS with the status. It completes without a value when the user can only change this in the system settings.
   */
  requestLocationAuthorization(mode: Mode = 'when_in_use'): Observable<LocationAuthorizationStatus> {
    // `defer` waits for a subscription, so each subscriber starts a new request. The promise
    // resolves to an observable, which `mergeMap` then unwraps.
    return defer(() => (this.device.isIos ? this.requestOnIos(mode) : this.requestOnAndroid(mode))).pipe(
      mergeMap((answer) => answer),
    );
  }

  /** Sends the current position to the web services, if the phone can determine it. */
  async updateTracking(): Promise<void> {
    // Failures of the position, the storage or the request end in the log, so callers never have
    // to handle a rejection.
    try {
      const { lat, lng } = await this.geolocation.currentPosition({
        maximumAge: 0,
        enableHighAccuracy: true,
        timeout: 5000,
      });
      const identity = (await this.secureStorage.get('userIdentity')) as UserIdentity | '' | null;
      if (!identity) return;
      // `firstValueFrom` rejects when the source completes without a value. The default makes an
      // empty answer count as success.
      await firstValueFrom(this.api.tracking({ latitude: lat, longitude: lng }, identity.userId), {
        defaultValue: null,
      });
    } catch (error) {
      this.log.warn('LocationTrackerProvider', 'error updateTracking', error);
    }
  }

  private async requestOnIos(mode: Mode): Promise<Observable<LocationAuthorizationStatus>> {
    let status = await this.permissions.location();
    // The user is asked only when there is no decision yet. An earlier decision is used as it
    // stands.
    if (status === 'NOT_REQUESTED') {
      status = await this.permissions.requestLocation(mode);
      // A refusal given just now is reported as an error and returns here, so the settings prompt
      // below appears only for an earlier one.
      if (status === 'NOT_REQUESTED' || status === 'DENIED') return throwError(() => status);
    }
    if (status === 'DENIED') void this.offerSettings();
    // DENIED and RESTRICTED aren't in the list, so they complete without a value. DENIED_ALWAYS is
    // emitted, so a value doesn't mean that access was given.
    return ['DENIED_ALWAYS', 'GRANTED', 'GRANTED_WHEN_IN_USE'].includes(status) ? of(status) : EMPTY;
  }

  private async requestOnAndroid(mode: Mode): Promise<Observable<LocationAuthorizationStatus>> {
    // Unlike on iOS, the request is made whatever the current status is.
    const status = await this.permissions.requestLocation(mode);
    switch (status) {
      case 'NOT_REQUESTED':
        return throwError(() => this.translate.instant('permiso-no-solicitado'));
      case 'DENIED':
        return throwError(() => this.translate.instant('permiso-denegado'));
      case 'DENIED_ALWAYS':
        // Not awaited, so the caller gets the error while the prompt may still be open.
        void this.offerSettings();
        return throwError(() => this.translate.instant('permiso-denegado-es-necesario-activacion-del-usuario'));
      // This includes DENIED_ONCE, so callers have to check the emitted status.
      default:
        return of(status);
    }
  }

  private async offerSettings(): Promise<void> {
    await this.settingsPrompt.show(
      this.translate.instant('app-kz-ha-sido-denegada-para-acceder-tu-localizacion'),
      this.translate.instant('te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso'),
      'app',
    );
  }
}
