import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular';
import { Subject, type Subscription } from 'rxjs';
import { TranslateProvider } from './translate';
import { cleanSubscription } from './values';

/** How `cancelOk` ends when the person accepts. */
export const SIMPLE_ALERT_OK = 'ok';

/** Short questions and messages over the screen. Their texts are shown as they are, never as markup. */
@Injectable({ providedIn: 'root' })
export class SimpleAlertProvider {
  /** How each `cancelOk` ended: "ok", "cancel", or null when no button was used. */
  readonly listenerAlertBtn = new Subject<string | null>();

  private readonly controller = inject(AlertController);
  private readonly translate = inject(TranslateProvider);
  private readonly messages = new Map<string, Promise<unknown>>();

  /** Asks to cancel or to accept. */
  async cancelOk(title: string, message: string): Promise<void> {
    const result = await this.show(title, message, [
      { text: this.translate.instant('aceptar'), role: SIMPLE_ALERT_OK },
      { text: this.translate.instant('cancelar'), role: 'cancel' },
    ]);
    this.listenerAlertBtn.next(result);
  }

  /** Says something; done when the person has closed it. The same words at the same time, as after a double tap, show once. */
  async accept(title: string, message: string): Promise<void> {
    const words = JSON.stringify([title, message]);
    const shown =
      this.messages.get(words) ??
      this.show(title, message, [{ text: this.translate.instant('aceptar'), role: SIMPLE_ALERT_OK }]);
    this.messages.set(words, shown);
    await shown.finally(() => this.messages.delete(words));
  }

  cleanListener(subscription?: Subscription): void {
    cleanSubscription(subscription);
  }

  private async show(header: string, message: string, buttons: { text: string; role: string }[]) {
    const alert = await this.controller.create({ header, message, buttons });
    await alert.present();
    const { role } = await alert.onDidDismiss();
    return buttons.some((button) => button.role === role) ? role! : null;
  }
}
