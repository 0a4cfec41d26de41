import { inject, Injectable } from '@angular/core';
import type { AlertOptions } from '@ionic/core';
import { Subject } from 'rxjs';
import { AlertController } from './overlays';
import { TranslateProvider } from './translate';

/** How `cancelOk` ends when the person accepts. */
export const SIMPLE_ALERT_OK = 'ok';

interface Button {
  text: string;
  role: string;
}
type Options = Omit<AlertOptions, 'buttons'> & { buttons: Button[] };

/**
 * Short questions and messages over the screen. Their texts are shown as they are, never as markup. The same words at
 * the same time, as after a double tap, show once, and only the first tap is answered.
 */
@Injectable({ providedIn: 'root' })
export class SimpleAlertProvider {
  /** How each `cancelOk` ended: "ok", "cancel", or null when no button was used. */
  readonly listenerAlertBtn = new Subject<string | null>();

  private readonly controller = inject(AlertController);
  private readonly translate = inject(TranslateProvider);
  private readonly standing = new Map<string, Promise<unknown>>();

  /** Asks to cancel or to accept, by the dictionary's words for them; also answers how it ended. */
  async cancelOk(title: string, message: string, accept = 'aceptar', cancel = 'cancelar'): Promise<string | null> {
    const { role } = await this.show({ header: title, message, buttons: this.choice(accept, cancel) });
    this.listenerAlertBtn.next(role);
    return role;
  }

  /** Asks for a line of text. Null: the person has thought better of it. */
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

  /** Says something; done when the person has closed it. */
  async accept(title: string, message: string): Promise<void> {
    await this.show({ header: title, message, buttons: this.choice('aceptar').slice(0, 1) });
  }

  /** Offers two ways on by the dictionary's words for them; one has to be taken. True for the first. */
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

  /** The role is null when no button was used. */
  private async show(options: Options): Promise<{ role: string | null; data?: { values?: unknown } }> {
    const words = JSON.stringify([options.header, options.message]);
    const before = this.standing.get(words);
    if (before) return before.then(() => ({ role: null }));
    const shown = this.present(options).finally(() => this.standing.delete(words));
    this.standing.set(words, shown);
    return shown;
  }

  private async present(options: Options) {
    // Without a title the message names it for screen readers
    const htmlAttributes = options.header ? {} : { 'aria-label': String(options.message) };
    const alert = await this.controller.create({ ...options, htmlAttributes });
    await alert.present();
    const { role, data } = await alert.onDidDismiss();
    return { role: options.buttons.some((button) => button.role === role) ? role! : null, data };
  }
}
