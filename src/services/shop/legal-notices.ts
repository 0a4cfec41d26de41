/*
 * Both public methods hand `open` two dictionary keys: one for the name of a text on the commerce
 * server, one for the address of a web page. `open` tries the text first and shows it in a modal
 * page; in all other cases it opens the address.
 */
import { inject, Injectable } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { mainChain } from '@services/foundation/chains';
import { NavigationProvider } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { catchError, of } from 'rxjs';
import { Servers } from './servers';

/** Shows the privacy notice and the terms, either the text from the commerce server or, without one, the web page. */
@Injectable({ providedIn: 'root' })
export class LegalNotices {
  private readonly api = inject(ApiResourcesProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);

  openPrivacy(): Promise<void> {
    return this.open('nombre-espot-aviso-privacidad', 'url-aviso-de-privacidad');
  }
  openTerms(): Promise<void> {
    return this.open('nombre-espot-terminos-condiciones', 'url-terminos-y-condiciones');
  }

  private async open(spotKey: string, addressKey: string): Promise<void> {
    const spot = this.translate.instant(spotKey);
    // The switch is looked up by the spot's translated name, not by `spotKey`. While it is off,
    // `read` isn't called, so no request is sent.
    const content = this.translate.isActive(`activo-${spot}`) && (await this.read(spot));
    // False, null, undefined and an empty text all lead to the web page.
    if (!content) return this.openLink.toUrl(this.translate.instant(addressKey));
    const paramsStyle = { padding: '0 20px 20px' };
    await this.navigation.openModal('ModalLinksCaracteristicasProductoPage', {
      name: '',
      paramsStyle,
      content,
    });
  }

  private read(spot: string): Promise<string | null | undefined> {
    // A failed request becomes null here, so the customer gets the web page instead of an error.
    return this.servers.ask(() => this.api.findByNameSpot(spot, mainChain.storeId).pipe(catchError(() => of(null))));
  }
}
