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

  /** Answers whether the person goes there. `accept` is the key of the button that leads there. */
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
    const goes = (await alert.onDidDismiss()).role === 'settings';
    if (goes) this.permissions.openSettings(page);
    return goes;
  }
}
