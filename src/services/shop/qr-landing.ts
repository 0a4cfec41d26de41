import { inject, Injectable } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { LoaderProvider } from '@services/foundation/loader';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { isValidHttpUrl } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';
import { Failures } from './failures';

/** Opens the web page that a scanned code or a link leads to. */
@Injectable({ providedIn: 'root' })
export class QrLanding {
  private readonly api = inject(ApiResourcesProvider);
  private readonly failures = inject(Failures);
  private readonly loader = inject(LoaderProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly translate = inject(TranslateProvider);

  async landBrowser(text: string): Promise<void> {
    await this.loader.createAndPresent();
    const url = await this.addressIn(text);
    // Wait until the loader has closed. The browser suspends the app, so the loader would stay.
    await this.loader.dismiss();
    if (url === null) {
      await this.failures.alertUnexpected(this.translate.instant('favor-de-intentar-de-nuevo-en-unos-momentos'));
    } else if (isValidHttpUrl(url)) await this.openLink.toUrl(url);
    else await this.failures.alert(this.translate.instant('producto-no-encontrado-modo-tienda'));
  }

  /**
   * Our own codes contain a token, for which the QR service returns the URL, or null if that failed. Other codes contain
   * the URL itself, or something that leads nowhere, such as the part number on a shelf label.
   */
  private async addressIn(text: string): Promise<string | null> {
    if (!this.translate.list('url-qr-landing').some((host) => text.includes(host))) return text;
    const landing = await firstValueFrom(this.api.getQR(text)).catch(() => null);
    return (Number(landing?.error) === 0 && landing?.url) || null;
  }
}
