/*
 * Looks up the name of the notice's spot in the translations and fetches the content of that spot
 * into a signal. An inactive notice clears the signal, whereas a failed or empty answer leaves
 * what it held before.
 */
import { inject, Injectable, signal } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { firstValueFrom } from 'rxjs';

/** The privacy notice as the commerce server keeps it; empty while it is switched off or not there. */
@Injectable({ providedIn: 'root' })
export class PrivacyNotice {
  private readonly api = inject(ApiResourcesProvider);
  private readonly config = inject(AppConfigProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);

  readonly content = signal('');

  async load(): Promise<void> {
    const spot = this.translate.instant('nombre-espot-aviso-privacidad');
    // The key of the switch is built from the translated name: for a spot named "x" it is
    // "activo-x".
    if (!this.translate.isActive(`activo-${spot}`)) return this.content.set('');
    const storeId = this.config.env.ecommerce.storeIdQuenforta;
    // A failed request counts as null, so it doesn't make load() reject.
    const content = await firstValueFrom(this.api.findByNameSpot(spot, storeId)).catch(() => null);
    if (content) this.content.set(content);
  }
}
