/*
 * Collects the names of finished start-up steps from the event bus and acts when certain sets of
 * them are complete. `publish` puts a step on the bus, and the subscription made in `initSplah`
 * records it and tests both sets again. `StartUp.begin` calls `initSplah` before it chooses the
 * first page, so the list is already being filled when the pages report.
 */
import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { EventBus } from '@platform/event-bus';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { MPerformanceProvider, PerformanceMeasures } from '@services/foundation/performance';
import { Subject } from 'rxjs';

/** Collects the finished start-up steps, to know when to hide the splash screen and when to open waiting links. */
@Injectable({ providedIn: 'root' })
export class SplashProtocol {
  private readonly events = inject(EventBus);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);

  readonly eventNameFullLoad: string[] = [];
  /** Emits when the content of the first page is ready. May emit several times. */
  readonly listenLoadContent = new Subject<void>();

  initSplah(): void {
    this.events.on(AppConstants.EVENT_SPLASH_HIDE).subscribe(([step]) => {
      this.eventNameFullLoad.push(step as string);
      // Names are never removed from the list, so the order of arrival doesn't matter:
      // 'get-config' followed by 'links-loaded' reveals the content at the second event. Once a
      // set is complete, its branch runs again for each later step.
      if (this.received(...AppConstants.SPLASH_MILESTONES)) {
        MPerformanceProvider.start(PerformanceMeasures.CARGA_APP.CONTENIDO_DINAMICO);
        this.device.hideSplash();
      }
      if (this.received('links-loaded', 'get-config')) this.revealContent();
    });
  }

  publish(step: string): void {
    this.events.publish(AppConstants.EVENT_SPLASH_HIDE, step);
  }

  private received(...steps: string[]): boolean {
    return steps.every((step) => this.eventNameFullLoad.includes(step));
  }

  private revealContent(): void {
    this.globalVars.hideAnimateContent = true;
    MPerformanceProvider.measure(PerformanceMeasures.CARGA_APP.CONTENIDO_DINAMICO);
    MPerformanceProvider.measure(PerformanceMeasures.CARGA_APP.TOTAL);
    this.listenLoadContent.next();
  }
}
