/*
 * Provides the content about delivery, returns and payment, and opens the topic that the user
 * picks. A caller gets the content from `read` and hands it back to `open`, which shows it in a
 * modal page or, for the help, opens a link instead. The dictionary decides the slot's name,
 * whether it is active and the address of the help.
 */
import { inject, Injectable } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { catchError, defer, type Observable, of } from 'rxjs';

/** Topics with more information. All except the help are sections of one content slot. */
export const FeatureLink = {
  DELIVERY: 'FeaturesProductModalLinks_Espot_envio_gratis',
  RETURNS: 'FeaturesProductModalLinks_Espot_devolucion',
  PAYMENT: 'FeaturesProductModalLinks_Espot_multiple_formas_pago',
  HELP: 'FeaturesProductModalLinks_Espot_tienes_dudas',
} as const;
/**
 * Has the name of the constant, so one import serves for both the values and their type.
 */
export type FeatureLink = (typeof FeatureLink)[keyof typeof FeatureLink];

/** Information about delivery, returns and payment methods. */
@Injectable({ providedIn: 'root' })
export class FeatureLinksProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly translate = inject(TranslateProvider);

  /** Emits the content slot, or null if it is switched off or can't be loaded. */
  read(): Observable<string | null> {
    // The dictionary is read at each subscription, not when `read` is called. An exception thrown
    // in here also reaches `catchError` and becomes null.
    return defer(() => {
      const name = this.translate.setting('nombre-espot-caracteristicas-producto-links') ?? '';
      return this.translate.isActive(`activo-${name}`) ? this.api.findByNameSpot(name) : of(null);
    }).pipe(catchError(() => of(null)));
  }

  /**
   * The help has an address for each store, such as `url-centro-de-ayuda-1` for store 1, and
   * ignores `content`. The other topics share the same content, so the page also receives the
   * name.
   */
  async open(name: FeatureLink, content: string | null): Promise<void> {
    if (name === FeatureLink.HELP) {
      this.openLink.toUrl(this.translate.instant(`url-centro-de-ayuda-${this.globalVars.storeId}`));
    } else await this.navigation.openModal('ModalLinksCaracteristicasProductoPage', { name, content });
  }
}
