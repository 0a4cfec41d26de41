import { inject, Injectable } from '@angular/core';
import { EventBus } from '@platform/event-bus';
import type { OpeningArguments } from '@services/foundation/navigation';
import type { PageName } from '@services/foundation/page-names';
import { map } from 'rxjs';

/** Events with which the pages of the sign-in control the log-in modal. */
@Injectable({ providedIn: 'root' })
export class LogInEvents {
  private readonly events = inject(EventBus);

  readonly page = this.events.on('PushPageFromTabs').pipe(map((args) => args as [PageName, object?]));
  readonly tab = this.events.on('InicioRegistroSlideTab').pipe(map(([index]) => index as number));
  readonly offerAnswered = this.events.on('onClickActivarTouchId');

  /** Opens a page over the tabs. */
  openPage<P extends PageName>(page: P, ...[params]: OpeningArguments<P>): void {
    this.events.publish('PushPageFromTabs', page, params);
  }
  showTab(index: number): void {
    this.events.publish('InicioRegistroSlideTab', index);
  }
  /** Called when the user has accepted or declined to sign in with fingerprint or face from now on. */
  answerOffer(): void {
    this.events.publish('onClickActivarTouchId');
  }
}
