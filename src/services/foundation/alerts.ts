import { inject, Injectable } from '@angular/core';
import type { AlertOptions } from '@ionic/core';
import { Subject } from 'rxjs';
import { AlertController } from './overlays';
import { TranslateProvider } from './translate';

/** The result of `cancelOk` when the user accepts. */
export const SIMPLE_ALERT_OK = 'ok';

interface Button {
  text: string;
  role: string;
}
type Options = Omit<AlertOptions, 'buttons'> & { buttons: Button[] };

/**
 * Shows alerts with short questions and messages. Their texts are always shown as plain text, never as HTML. A second
 * call with the same texts, as after a double tap, opens no second alert. It waits until the first one is closed and
 * then returns no answer.
 */
@Injectable({ providedIn: 'root' })
export class SimpleAlertProvider {
  /** Emits the result of each `cancelOk`: "ok", "cancel", or null if the alert closed without a button. */
  readonly listenerAlertBtn = new Subject<string | null>();

  private readonly controller = inject(AlertController);
  private readonly translate = inject(TranslateProvider);
  private readonly openAlerts = new Map<string, Promise<unknown>>();

  /**
   * Asks the user to accept or to cancel. `accept` and `cancel` are dictionary keys. The result also goes to
   * `listenerAlertBtn`.
   */
  async cancelOk(title: string, message: string, accept = 'aceptar', cancel = 'cancelar'): Promise<string | null> {
    const { role } = await this.show({ header: title, message, buttons: this.choice(accept, cancel) });
    this.listenerAlertBtn.next(role);
    return role;
  }

  /** Asks for a line of text. Returns null if the user cancels. */
  async ask(
    title: string,
    placeholder: string,
    accept = 'aceptar',
    { message, type }: { message?: string; type?: 'email' } = {},
  ): Promise<string | null> {
    const attributes = { 'aria-label': placeholder, autocomplete: type ?? 'off' };
    const inputs = [{ name: 'text', placeholder, type, attributes }];
    const { role, data } = await this.show({ header: title, message, inputs, buttons: this.choice(accept) });
    return role === SIMPLE_ALERT_OK ? (data?.values as { text: string }).text : null;
  }

  /**
   * Shows a message. Resolves when the user has closed it. A `button`, a dictionary key, says what happens next. Such a
   * message doesn't close without it.
   */
  async accept(title: string, message: string, button?: string): Promise<void> {
    const buttons = this.choice(button ?? 'aceptar').slice(0, 1);
    await this.show({ header: title, message, buttons, backdropDismiss: !button });
  }

  /** Closes a message that no longer holds, if it is still open. */
  async takeBack(message: string): Promise<void> {
    const open = [...document.querySelectorAll('ion-alert')];
    await open.find((alert) => alert.message === message)?.dismiss();
  }

  /** Asks the user to choose one of two options, given as dictionary keys. Returns true for the first one. */
  async either(question: string, first: string, second: string, message?: string): Promise<boolean> {
    const buttons = this.choice(first, second);
    return (await this.show({ header: question, message, buttons, backdropDismiss: false })).role === SIMPLE_ALERT_OK;
  }

  private choice(accept: string, other = 'cancelar'): Button[] {
    return [
      { text: this.translate.instant(accept), role: SIMPLE_ALERT_OK },
      { text: this.translate.instant(other), role: 'cancel' },
    ];
  }

  /** `role` is null if the alert closed without a button. */
  private async show(options: Options): Promise<{ role: string | null; data?: { values?: unknown } }> {
    const words = JSON.stringify([options.header, options.message]);
    const before = this.openAlerts.get(words);
    if (before) return before.then(() => ({ role: null }));
    const forget = () => this.openAlerts.delete(words);
    const shown = this.present(options, forget);
    shown.catch(forget);
    this.openAlerts.set(words, shown);
    return shown;
  }

  private async present(options: Options, closing: () => void) {
    // Without a title, screen readers use the message as the alert's name
    const htmlAttributes = options.header ? {} : { 'aria-label': String(options.message) };
    const alert = await this.controller.create({ ...options, htmlAttributes });
    // Not when it has closed: while it fades out, the same message can be due again.
    alert.addEventListener('ionAlertWillDismiss', closing);
    await alert.present();
    const { role, data } = await alert.onDidDismiss();
    return { role: options.buttons.some((button) => button.role === role) ? role! : null, data };
  }
}
