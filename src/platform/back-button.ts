import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

type Handler = () => unknown;
type BackButtonEvent = CustomEvent<{ register(priority: number, handler: Handler): void }>;

/** What may lie over the screens. The framework closes the uppermost of these itself where a tap beside it does too. */
const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover';
/** Above the framework's own handlers. */
const FIRST = 101;

const uppermost = (selector: string) => [...document.querySelectorAll<HTMLIonModalElement>(selector)].at(-1);

/**
 * The phone's own back button. It belongs to what lies uppermost: there to the screen that asked for it last,
 * else to the framework. Nothing under it ever moves. With nothing over the screens the open side menu comes first.
 */
@Injectable({ providedIn: 'root' })
export class BackButton {
  private taken: { handler: Handler; on: Element | undefined }[] = [];

  constructor() {
    fromEvent<BackButtonEvent>(document, 'ionBackButton')
      .pipe(takeUntilDestroyed())
      .subscribe(({ detail: { register } }) => {
        const overlay = uppermost(OVERLAYS);
        const handler = this.taken.findLast(({ on }) => on === overlay)?.handler;
        if (handler) register(overlay ? FIRST : 10, handler);
        else if (overlay && !overlay.backdropDismiss) register(FIRST, () => undefined);
      });
  }

  /** Gives the button to the handler until the answered function is called. */
  take(handler: Handler): () => void {
    const entry = { handler, on: uppermost('ion-modal, ion-popover') };
    this.taken.push(entry);
    return () => (this.taken = this.taken.filter((other) => other !== entry));
  }
}
