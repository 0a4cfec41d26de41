/*
 * Shows an alert with one button that opens the system settings and one that cancels.
 */
import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular';
import { Permissions } from '@platform/permissions';
import { TranslateProvider } from '@services/foundation/translate';

/** Offers to open the system settings after a permission was denied. */
@Injectable({ providedIn: 'root' })
export class SettingsPrompt {
  private readonly alerts = inject(AlertController);
  private readonly permissions = inject(Permissions);
  private readonly translate = inject(TranslateProvider);

  /**
   * `page` selects the settings page and is used only when the user accepts.
   */
  async show(title: string, subTitle: string, page: 'app' | 'location'): Promise<void> {
    const alert = await this.alerts.create({
      header: title,
      subHeader: subTitle,
      buttons: [
        { text: this.translate.instant('aceptar'), handler: () => this.permissions.openSettings(page) },
        { text: this.translate.instant('cancelar'), role: 'cancel' },
      ],
    });
    // The promise resolves once the alert is open, so callers don't learn what the user chose.
    await alert.present();
  }
}
