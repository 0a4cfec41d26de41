import { inject, Injectable } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { firstValueFrom, from, lastValueFrom, type Observable } from 'rxjs';
import { HelperProvider } from './helper';

/** Asks the servers for what a tap wants. */
@Injectable({ providedIn: 'root' })
export class Servers {
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly helper = inject(HelperProvider);
  private readonly loader = inject(LoaderProvider);
  private asking = false;

  /**
   * Answers behind the loader, which is closed again on every road. Undefined means: stop here, the person knows why.
   * The request has failed and that was said, its session has ended and another begun, or this was a second tap.
   *
   *     const order = await this.servers.ask(() => this.api.addOrderItem(lines));
   *     if (!order) return;
   *
   * A failure that isn't one for this page, such as 404 for "none yet", is caught in the request itself. A page that
   * has a word of its own for failures gives `explain`, and deals with them all.
   */
  async ask<T>(
    request: () => Observable<T> | Promise<T>,
    content?: string,
    explain?: (failure: unknown) => void,
  ): Promise<T | undefined> {
    if (this.asking) return undefined;
    this.asking = true;
    void this.loader.createAndPresent({ content });
    try {
      const answer = await firstValueFrom(from(request()));
      // Whoever opens the browser next leaves the app asleep, and what stands then stays.
      await lastValueFrom(this.loader.dismiss());
      return answer;
    } catch (failure) {
      if (explain) {
        await lastValueFrom(this.loader.dismiss());
        explain(failure);
        return undefined;
      }
      const told = firstValueFrom(this.helper.listenerCheckError);
      this.helper.checkErrorKey(failure, this.loader, this.globalVars.navCtrlInTabs);
      await told;
      return undefined;
    } finally {
      this.asking = false;
    }
  }
}
