import { inject, Injectable } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { firstValueFrom, from, type Observable } from 'rxjs';
import { Failures } from './failures';
import { SessionEnd } from './session-end';

/** Asks the servers for what a tap wants. */
@Injectable({ providedIn: 'root' })
export class Servers {
  private readonly failures = inject(Failures);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly sessionEnd = inject(SessionEnd);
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
      await this.loader.dismiss();
      return answer;
    } catch (failure) {
      const over = !explain && (await this.sessionEnd.handle(failure, { stack: this.globalVars.navCtrlInTabs }));
      await this.loader.dismiss();
      if (explain) explain(failure);
      else if (!over) void this.failures.alert(failure);
      return undefined;
    } finally {
      this.asking = false;
    }
  }
}
