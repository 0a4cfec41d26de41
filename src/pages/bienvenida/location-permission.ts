import { inject, Injectable } from '@angular/core';
import { AlertController } from '@services/foundation/overlays';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { Permissions } from '@platform/permissions';
import type { PermissionStatus } from '@platform/phone';
import { LocationTrackerProvider } from '@services/engagement/location-tracker';
import { SalesforceMcProvider } from '@services/engagement/salesforce-mc';
import { SettingsPrompt } from '@services/foundation/settings-prompt';
import { LogProvider } from '@services/foundation/log';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom, Subject } from 'rxjs';

/** After so many refusals of "always", Android users are sent to the system settings. */
const MOST_ATTEMPTS = 3;

/**
 * Asks for the location permission that nearby offers need. Android and iOS, and their versions, have different rules
 * for it.
 */
@Injectable()
export class LocationPermission {
  private readonly alerts = inject(AlertController);
  private readonly device = inject(Device);
  private readonly storage = inject(KeyValueStorage);
  private readonly permissions = inject(Permissions);
  private readonly tracker = inject(LocationTrackerProvider);
  private readonly settingsPrompt = inject(SettingsPrompt);
  private readonly marketing = inject(SalesforceMcProvider);
  private readonly log = inject(LogProvider);
  private readonly translate = inject(TranslateProvider);

  /** Emits when there is nothing left to ask, so that the welcome can continue. */
  readonly done = new Subject<void>();

  private readonly versionMajor = Number.parseInt(this.device.osVersion);
  private fullLocationPermissions = false;
  private fullLocationPermissionsAttempts = 0;
  private appState: 'fromSettings' | null = null;
  private preventDuplicate = false;

  async activarTracking(): Promise<void> {
    if (this.fullLocationPermissions) return this.done.next();
    const oldIos = this.device.isIos && this.versionMajor >= 11 && this.versionMajor < 13;
    const status = await this.request(oldIos ? 'always' : 'when_in_use');
    if (!status) return this.explainRestriction();
    if (this.device.isIos) return this.checkStatusPermission(status);

    const full = status === 'GRANTED';
    const inUse = full || status === 'GRANTED_WHEN_IN_USE';
    if (this.versionMajor >= 10 && !full) {
      if (this.fullLocationPermissionsAttempts >= MOST_ATTEMPTS) this.openSettings('location');
      else await this.showAlertPermissionsBackground();
    } else if (this.versionMajor <= 9 && !inUse) this.openSettings('location');
    else this.watchAndGoOn();
  }

  /** The phone doesn't ask for a restricted permission, so without this message the button would seem to do nothing. */
  private async explainRestriction(): Promise<void> {
    if ((await this.permissions.location()) !== 'RESTRICTED') return;
    await this.settingsPrompt.show(
      this.translate.instant('app-kz-ha-sido-denegada-para-acceder-tu-localizacion'),
      this.translate.instant('te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso'),
      'app',
    );
  }

  /** When the user comes back from the system settings, checks what they chose there. */
  async platformResume(): Promise<void> {
    const returned = this.appState === 'fromSettings';
    this.appState = null;
    if (!returned) return;
    const status = await this.permissions.location();
    if (this.device.isIos) {
      if (status === 'GRANTED') this.done.next();
      else await this.showAlertPermissionsBackgroundIOS();
    } else if (status === 'GRANTED') {
      this.fullLocationPermissions = true;
      this.watchAndGoOn();
    } else if (status === 'GRANTED_WHEN_IN_USE') await this.showAlertPermissionsBackground();
    else if (status === 'DENIED_ALWAYS') this.done.next();
  }

  private async checkStatusPermission(status: PermissionStatus): Promise<void> {
    if (this.versionMajor < 11) return;
    if (status === 'GRANTED') return this.watchAndGoOn();
    if (status === 'DENIED_ALWAYS') return this.showAlertPermissionsBackgroundIOS();
    if (this.versionMajor < 13) {
      if (status === 'GRANTED_WHEN_IN_USE') await this.showAlertPermissionsBackgroundIOS();
      return;
    }
    if (status !== 'GRANTED_WHEN_IN_USE' && status !== 'NOT_REQUESTED') return;
    if ((await this.storage.get('firstRequestLocation')) === true) return this.showAlertPermissionsBackgroundIOS();
    await this.storage.set('firstRequestLocation', true);
    await this.ask('mensaje-alerta-permisos-ubicacion-background-always', 'ir-activar-always', async () => {
      await this.checkStatusPermission(await this.permissions.requestLocation('always'));
    });
  }

  private showAlertPermissionsBackground(): Promise<void> {
    return this.ask('mensaje-alerta-permisos-ubicacion-background', 'ir-activar', () =>
      this.requestLocationPermissionsBackground(),
    );
  }

  private async requestLocationPermissionsBackground(): Promise<void> {
    this.appState = null;
    this.fullLocationPermissionsAttempts++;
    const status = await this.request('always');
    if (!status) return;
    if (status === 'GRANTED') {
      this.fullLocationPermissions = true;
      this.watchAndGoOn();
    } else if (this.fullLocationPermissionsAttempts >= MOST_ATTEMPTS) {
      this.permissions.openSettings('location');
      setTimeout(() => (this.appState = 'fromSettings'), 1000);
    } else await this.showAlertPermissionsBackground();
  }

  private async showAlertPermissionsBackgroundIOS(): Promise<void> {
    if (this.preventDuplicate) return;
    this.preventDuplicate = true;
    await this.ask('mensaje-alerta-permisos-ubicacion-background-ios', 'ir-configuraciones', () =>
      this.openSettings('app'),
    );
    this.preventDuplicate = false;
  }

  /** Shows an alert with a button to continue and one to cancel. Resolves when the alert has closed. */
  private async ask(message: string, goOn: string, handler: () => unknown): Promise<void> {
    const alert = await this.alerts.create({
      message: this.translate.instant(message),
      backdropDismiss: false,
      buttons: [
        { text: this.translate.instant(goOn), handler: () => void handler() },
        { text: this.translate.instant('cancelar'), role: 'cancel' },
      ],
    });
    await alert.present();
    await alert.onDidDismiss();
  }

  private async request(mode: 'when_in_use' | 'always'): Promise<PermissionStatus | null> {
    try {
      return await firstValueFrom(this.tracker.requestLocationAuthorization(mode));
    } catch (error) {
      this.log.warn('BienvenidaPage', 'requestLocationAuthorization', error);
      return null;
    }
  }

  private openSettings(page: 'app' | 'location'): void {
    this.appState = 'fromSettings';
    this.permissions.openSettings(page);
  }

  private watchAndGoOn(): void {
    this.marketing.startWatchingLocation().subscribe({ error: () => undefined });
    this.done.next();
  }
}
