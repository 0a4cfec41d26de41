/*
 * Takes a scan from the tap in the menu to the landing of the scanned text. The camera and its
 * permission are checked first, then the scanner runs while its frame in the host page is shown.
 * The frame's back control, the phone's back button and a change of page all end in the same
 * clean-up, which hides and destroys the scanner. One flag keeps a second scan from starting while
 * the first is under way.
 */
import { inject, Injectable } from '@angular/core';
import { BackButton } from '@platform/back-button';
import { Permissions } from '@platform/permissions';
import { QrScanner } from '@platform/scanner';
import { SettingsPrompt } from '@services/engagement/settings-prompt';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { HelperProvider } from '@services/shop/helper';
import { LoaderProvider } from '@services/foundation/loader';
import { pageChanged } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';

/** The scanner's frame, which lies in the host page beside the app, and the scan that the side menu starts. */
@Injectable({ providedIn: 'root' })
export class QrOverlay {
  private readonly backButton = inject(BackButton);
  private readonly permissions = inject(Permissions);
  private readonly scanner = inject(QrScanner);
  private readonly settingsPrompt = inject(SettingsPrompt);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly helper = inject(HelperProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly translate = inject(TranslateProvider);
  private open = false;

  async initEventsBoxQr(): Promise<void> {
    element('.back-qr').addEventListener('click', () => this.leave());
    const torch = element('.icon-lampara');
    torch.addEventListener('click', () => {
      this.haptics.impact();
      void this.scanner.toggleTorch();
    });
    // The second argument forces the class: the lamp is hidden when there is no torch and shown
    // when there is one.
    torch.classList.toggle('no-display', !(await this.scanner.torchAvailable()));
  }

  /** Asks for the camera where needed, then scans. Whatever happens, the loader goes and the person is told. */
  async onClickQr(): Promise<void> {
    if (this.open) return;
    // Set before the first await, so that a quick second tap already finds it. The finally block
    // resets it on every way out, early returns included.
    this.open = true;
    await this.loader.createAndPresent();
    try {
      if (!(await this.scanner.hasCamera())) return this.fail('no-se-detecto-camara-en-dispositivo');
      let status = await this.permissions.camera();
      // Somebody who refuses in this very dialog isn't sent to the settings. That prompt is for a
      // status that was already neither granted nor open to asking.
      if (status === 'NOT_REQUESTED') {
        status = await this.permissions.requestCamera();
        if (status !== 'GRANTED') return void this.loader.dismiss();
      }
      // The await matters: with a plain return, a failed scan would bypass the catch, and the flag
      // would be reset while the scan still runs.
      if (status === 'GRANTED') return await this.switchToQR();
      this.loader.dismiss();
      await this.settingsPrompt.show(
        this.translate.instant('app-kz-ha-sido-denegada-para-usar-la-camara'),
        this.translate.instant('te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso'),
        'app',
      );
    } catch {
      this.fail('favor-de-intentar-de-nuevo-en-unos-momentos');
      // The scanner may have failed halfway, so it is taken down here too. An error while doing so
      // is ignored because the person has already been told.
      await this.leave().catch(() => undefined);
    } finally {
      this.open = false;
    }
  }

  private async switchToQR(): Promise<void> {
    this.openLink.listenerOpenBarcode.next();
    await this.scanner.show();
    const frame = element('.container-lector-qr');
    const releaseBack = this.backButton.take(frame, () => this.leave());
    // A message or link that is opened meanwhile shows its page: the scanner makes way.
    const otherPage = pageChanged.subscribe(() => this.leave());
    // However the scan ends, the back button is given up and the page is no longer watched.
    const scan = this.scanner.scan().finally(() => {
      releaseBack();
      otherPage.unsubscribe();
    });
    // The frame appears only if the scan is still running after 500 ms. A scan that ends after 200
    // ms wins the race with false and the frame stays hidden; one that fails rejects here and
    // reaches the catch in onClickQr().
    const stillOpen = await Promise.race([wait(500).then(() => true), scan.then(() => false)]);
    if (stillOpen) {
      element('app-root').classList.add('move-botom');
      frame.classList.remove('no-display');
      element('.back-qr').focus();
    }
    this.loader.dismiss();
    const text = await scan;
    if (text === null) return; // the person has left
    await this.leave();
    await this.loader.createAndPresent();
    this.helper.landBrowser(text, this.loader, this.openLink);
  }

  /**
   * Callers that await this continue 250 ms after the box was hidden.
   */
  private async leave(): Promise<void> {
    await this.scanner.hide();
    await this.scanner.destroy();
    HelperProvider.hideBoxQr();
    await wait(250);
  }

  private fail(key: string): void {
    this.helper.simpleLoaderAlert(
      this.loader,
      this.translate.instant('ha-ocurrido-algo-inesperado'),
      this.translate.instant(key),
    );
  }
}

/**
 * The elements must already be in the page: the result is asserted, not checked, so a missing one
 * fails at its first use.
 */
const element = (selector: string) => document.querySelector<HTMLElement>(selector)!;
