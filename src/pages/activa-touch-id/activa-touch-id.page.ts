/*
 * Offers to turn on biometric sign-in and closes with an answer that says whether it was
 * activated. Accepting leads through the phone's recognition to the activation; declining, by the
 * close or back button, first asks for confirmation. Both paths end in `close`.
 */
import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { BiometricAccess, type BiometricType } from '@services/foundation/biometric-access';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { LogInEvents } from '../tabs-inicio-registro/log-in-events';

export interface ActivaTouchIdResult {
  activated: boolean;
}

/**
 * This merges an entry into `PageAnswers`, so the type of the answer is declared beside the page
 * that gives it.
 */
declare module '@services/foundation/navigation' {
  interface PageAnswers {
    ActivaTouchIdPage: ActivaTouchIdResult;
  }
}

/** Asks a signed-in customer whether they want to sign in with fingerprint or face from now on. */
@Component({
  selector: 'page-activa-touch-id',
  imports: [IconComponent, IonContent, TranslatePipe],
  templateUrl: './activa-touch-id.page.html',
  styleUrl: './activa-touch-id.page.css',
})
export class ActivaTouchIdPage {
  private readonly access = inject(BiometricAccess);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly events = inject(LogInEvents);
  private readonly page = thisPage<'ActivaTouchIdPage'>();
  private readonly translate = inject(TranslateProvider);

  protected readonly type = signal<BiometricType | null>(null);
  private busy = false;

  constructor() {
    this.page.onBack(() => this.onClickClose());
    void this.access.type().then((type) => this.type.set(type));
  }

  /**
   * Until the type has arrived, or if there is none, the texts for 'Touch' are used.
   */
  protected keyFor(stem: string): string {
    return this.access.textFor(stem, this.type() ?? 'Touch');
  }

  protected async onClickActivar(): Promise<void> {
    const credentials = this.access.ownCredentials();
    if (!credentials) {
      return this.alerts.accept('', this.translate.instant('error-msj-repetir-proceso-biometrico'));
    }
    // Ignores a second tap while the recognition or activation is still running.
    if (this.busy) return;
    this.busy = true;
    try {
      // If the recognition doesn't succeed, nothing is activated and the page stays open.
      // `finally` clears `busy`, so the customer can try again.
      if (!(await this.access.recognise())) return;
      await this.access.activate(credentials);
      await this.close(true);
    } finally {
      this.busy = false;
    }
  }

  protected async onClickClose(): Promise<void> {
    const [title, message] = ['titulo-confirmacion-cerrar-activar-touch-id', this.keyFor('mensaje-salir')];
    const answer = await this.alerts.cancelOk(this.translate.instant(title), this.translate.instant(message));
    if (answer === SIMPLE_ALERT_OK) await this.close(false);
  }

  /**
   * Reports the offer as answered whatever the customer decided, and does so before the page
   * closes.
   */
  private async close(activated: boolean): Promise<void> {
    this.events.answerOffer();
    await this.page.close({ activated });
  }
}
