import { inject, Injectable } from '@angular/core';
import { AlertController } from './overlays';
import { Permissions } from '@platform/permissions';
import { TranslateProvider } from './translate';

/** Offers to open the system settings after a permission was denied. */
@Injectable({ providedIn: 'root' })
export class SettingsPrompt {
  private readonly alerts = inject(AlertController);
  private readonly permissions = inject(Permissions);
  private readonly translate = inject(TranslateProvider);

  /** Returns whether the user chose to open the settings. `accept` is the dictionary key of the button for it. */
  async show(title: string, subTitle: string, page: 'app' | 'location', accept = 'aceptar'): Promise<boolean> {
    const alert = await this.alerts.create({
      header: title,
      subHeader: subTitle,
      buttons: [
        { text: this.translate.instant(accept), role: 'settings' },
        { text: this.translate.instant('cancelar'), role: 'cancel' },
      ],
    });
    await alert.present();
    const accepted = (await alert.onDidDismiss()).role === 'settings';
    if (accepted) this.permissions.openSettings(page);
    return accepted;
  }
}
