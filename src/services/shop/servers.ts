import { inject, Injectable } from '@angular/core';
import { LoaderProvider } from '@services/foundation/loader';
import { firstValueFrom, from, type Observable } from 'rxjs';
import { Failures } from './failures';
import { type Check, SessionEnd } from './session-end';

interface Asking {
  /** The text of the loader. */
  content?: string;
  /** Gets every failure, on a page that shows its own texts for them. */
  explain?: (failure: unknown) => void;
  /** Which failures mean that the session is over. */
  check?: Check;
}

/** Sends the requests that the user starts with a tap. */
@Injectable({ providedIn: 'root' })
export class Servers {
  private readonly failures = inject(Failures);
  private readonly loader = inject(LoaderProvider);
  private readonly sessionEnd = inject(SessionEnd);
  private asking = false;

  /**
   * Shows the loader until the request has ended. Returns undefined when the caller has nothing more to do: the request
   * failed and the user was told why, the session is over, or this was a second tap.
   *
   *     const order = await this.servers.ask(() => this.api.addOrderItem(lines));
   *     if (!order) return;
   *
   * If a failure is a normal result for the page, such as 404 for "none yet", catch it in the request itself.
   */
  async ask<T>(
    request: () => Observable<T> | Promise<T>,
    { content, explain, check }: Asking = {},
  ): Promise<T | undefined> {
    if (this.asking) return undefined;
    this.asking = true;
    void this.loader.createAndPresent({ content });
    try {
      const answer = await firstValueFrom(from(request()));
      // Wait until the loader has closed: if a browser opens next, the app is suspended and the loader would stay.
      await this.loader.dismiss();
      return answer;
    } catch (failure) {
      const over = !explain && (await this.sessionEnd.handle(failure, check));
      await this.loader.dismiss();
      if (explain) explain(failure);
      else if (!over) void this.failures.alert(failure);
      return undefined;
    } finally {
      this.asking = false;
    }
  }
}
