import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { ApiResourcesProvider } from '@services/api/resources';
import { firstValueFrom, timeout } from 'rxjs';
import { AppConfigProvider } from '@services/foundation/config';
import { LogProvider } from '@services/foundation/log';
import { NavigationProvider } from '@services/foundation/navigation';

const LONGEST_WAIT = 10_000;

/** Asks the servers whether this version of the app may still be used. If not, shows the way to the app store. */
@Injectable({ providedIn: 'root' })
export class AcceptedVersionProvider {
  private readonly api = inject(ApiResourcesProvider);
  private readonly config = inject(AppConfigProvider);
  private readonly device = inject(Device);
  private readonly log = inject(LogProvider);
  private readonly navigation = inject(NavigationProvider);

  /**
   * Runs in the background. Nobody waits for the response, and without one the user can go on. If the version is too
   * old, a modal covers whatever page is open by then.
   */
  async check(): Promise<void> {
    if (this.config.env.miscellaneous.debug) return;
    let accepted: string[];
    try {
      const answer = await firstValueFrom(this.api.getVersionesApp('kz').pipe(timeout(LONGEST_WAIT)));
      if (!answer?.data) return;
      accepted = answer.data;
    } catch (error) {
      this.log.warn('AcceptedVersionProvider', 'check', error);
      return;
    }
    const installed = await this.device.appVersion();
    if (accepted.some((version) => String(version) === installed)) return;
    await this.navigation.openModal('ModalActualizarAppPage', undefined, { backdropDismiss: false });
  }
}
