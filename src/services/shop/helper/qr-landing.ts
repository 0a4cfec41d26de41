/*
 * Sends a scanned text down one of two routes: a text with one of our hosts in it is first
 * exchanged for an address at the QR service, another is taken as the address itself. Both meet in
 * `open`, which follows a valid address and shows an alert otherwise.
 */
import { inject } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { catchError, of } from 'rxjs';
import type { LoaderProvider } from '@services/foundation/loader';
import type { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { isValidHttpUrl } from '@services/foundation/values';
import type { ErrorOperations } from './errors';

/** Opens what a scanned code or a link leads to. */
export function qrLandingOperations({ simpleLoaderAlert }: Pick<ErrorOperations, 'simpleLoaderAlert'>) {
  const api = inject(ApiResourcesProvider);
  const translate = inject(TranslateProvider);

  function open(url: string | undefined, loader: LoaderProvider, openLink: OpenLinkProvider): void {
    if (!url || !isValidHttpUrl(url)) {
      const again = translate.instant('favor-de-intentar-de-nuevo-en-unos-momentos');
      return simpleLoaderAlert(loader, translate.instant('ha-ocurrido-algo-inesperado'), again);
    }
    // The loader goes away whether the opening succeeds or fails.
    void openLink.toUrl(url).finally(() => loader.dismiss());
  }

  return {
    /** Our own codes hold a token, for which the QR service knows the address; others hold the address itself. */
    landBrowser(text: string, loader: LoaderProvider, openLink: OpenLinkProvider): void {
      const ours = translate.list('url-qr-landing').some((host) => text.includes(host));
      if (!ours) return open(text, loader, openLink);
      // A failed request becomes null, and `Number(undefined)` is NaN, so it ends in the alert
      // like a non-zero `error`; both 0 and '0' pass.
      api
        .getQR(text)
        .pipe(catchError(() => of(null)))
        .subscribe((landing) => open(Number(landing?.error) === 0 ? landing?.url : undefined, loader, openLink));
    },
  };
}
