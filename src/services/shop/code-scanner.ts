import { inject, Injectable } from '@angular/core';
import { BackButton } from '@platform/back-button';
import { Permissions } from '@platform/permissions';
import { QrScanner } from '@platform/scanner';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { LoaderProvider } from '@services/foundation/loader';
import { pageChanged } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { SettingsPrompt } from '@services/foundation/settings-prompt';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { Failures } from './failures';
import { showBtnWhatsapp } from './chat-button';

/**
 * Reads codes with the camera. The camera picture is behind the app, so the app slides away and the frame in
 * `index.html` appears instead.
 */
@Injectable({ providedIn: 'root' })
export class CodeScanner {
  private readonly backButton = inject(BackButton);
  private readonly permissions = inject(Permissions);
  private readonly scanner = inject(QrScanner);
  private readonly failures = inject(Failures);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly settingsPrompt = inject(SettingsPrompt);
  private readonly translate = inject(TranslateProvider);
  private open = false;

  /**
   * Returns the first code that `understand` accepts. For any other code, a message says that it is unknown, and the
   * camera continues to scan. Returns null if the user closes the scanner, or if the camera can't be used. In the
   * second case, the user knows why. With `insist`, somebody who has just refused the camera is asked to allow it after
   * all.
   */
  async read<T>(understand: (text: string) => T | null, insist = false): Promise<T | null> {
    if (this.open) return null;
    this.open = true;
    await this.loader.createAndPresent();
    try {
      return (await this.mayUseCamera(insist)) ? await this.show(understand) : null;
    } catch {
      void this.fail('favor-de-intentar-de-nuevo-en-unos-momentos');
      await this.close().catch(() => undefined);
      return null;
    } finally {
      this.open = false;
    }
  }

  private async mayUseCamera(insist: boolean): Promise<boolean> {
    if (!(await this.scanner.hasCamera())) {
      void this.fail('no-se-detecto-camara-en-dispositivo');
      return false;
    }
    const refusedBefore = (await this.permissions.camera()) !== 'NOT_REQUESTED';
    if (await this.permissions.mayUseCamera()) return true;
    void this.loader.dismiss();
    if (!refusedBefore && !insist) return false;
    await this.settingsPrompt.show(
      this.translate.instant('app-kz-ha-sido-denegada-para-usar-la-camara'),
      this.translate.instant('te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso'),
      'app',
    );
    return false;
  }

  private async show<T>(understand: (text: string) => T | null): Promise<T | null> {
    this.openLink.listenerOpenBarcode.next();
    await this.scanner.show();
    const releaseControls = this.connectControls();
    const code = this.scan(understand).finally(releaseControls);
    const stillOpen = await Promise.race([wait(500).then(() => true), code.then(() => false)]);
    if (stillOpen) {
      element('app-root').classList.add('move-botom');
      element('.container-lector-qr').classList.remove('no-display');
      element('.back-qr').focus();
    }
    void this.loader.dismiss();
    if ((await code) !== null) await this.close();
    return code;
  }

  private async scan<T>(understand: (text: string) => T | null): Promise<T | null> {
    for (;;) {
      const text = await this.scanner.scan();
      const code = text === null ? null : understand(text);
      if (text === null || code !== null) return code;
      element('.message-qr').textContent = this.translate.instant('producto-no-encontrado-modo-tienda');
    }
  }

  /**
   * Connects the buttons of the frame. The scanner closes with the frame's back button, with the phone's back button,
   * or when another page opens.
   */
  private connectControls(): () => void {
    const frame = element('.container-lector-qr');
    const torch = element('.icon-lampara');
    const close = () => void this.close();
    element('.back-qr').onclick = close;
    torch.onclick = () => {
      this.haptics.impact();
      void this.scanner.toggleTorch();
    };
    void this.scanner.torchAvailable().then((there) => torch.classList.toggle('no-display', !there));
    element('.message-qr').textContent = '';
    const releaseBack = this.backButton.take(frame, close);
    const otherPage = pageChanged.subscribe(close);
    return () => {
      releaseBack();
      otherPage.unsubscribe();
    };
  }

  private async close(): Promise<void> {
    await this.scanner.hide();
    await this.scanner.destroy();
    showBtnWhatsapp();
    element('.container-lector-qr').classList.add('no-display');
    // Let the app slide back into place.
    const app = element('app-root').classList;
    app.add('return');
    await wait(250);
    app.remove('move-botom', 'return');
    document.dispatchEvent(new Event('scannerDidClose'));
  }

  private async fail(key: string): Promise<void> {
    await this.loader.dismiss();
    await this.failures.alertUnexpected(this.translate.instant(key));
  }
}

const element = (selector: string) => document.querySelector<HTMLElement>(selector)!;
