import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

type Handler = () => unknown;
type BackButtonEvent = CustomEvent<{ register(priority: number, handler: Handler): void }>;

/** What may lie over the screens. */
const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover';
/** Above the framework's own handlers, which close what lies over the screens. */
const FIRST = 101;

const LONGEST_MS = 1000;

/**
 * The framework hears no other press until the handler of this one is done: one that waits for something that never
 * comes must not keep the button.
 */
const forAWhile = (work: unknown) =>
  work instanceof Promise ? Promise.race([work, new Promise((passed) => setTimeout(passed, LONGEST_MS))]) : work;

const isShown = (element: Element) => element.isConnected && !element.closest('.ion-page-hidden, .no-display');

/** The page in view, or nothing where there is none: pages before it and other tabs stay in the document, hidden. */
function pageInView(within: ParentNode): Element | undefined {
  return [...within.querySelectorAll('.ion-page')].filter(isShown).at(-1);
}

/**
 * The phone's own back button. It belongs to the page in view, and there to whoever asked for it last. A page that is
 * hidden has no claim to it, whatever brought something else into view.
 */
@Injectable({ providedIn: 'root' })
export class BackButton {
  /** Where back leads from a page that has no way of its own. The app sets it. */
  usual: (page: Element | undefined) => unknown = () => undefined;

  private taken: { on: Element; handler: Handler }[] = [];

  constructor() {
    fromEvent<BackButtonEvent>(document, 'ionBackButton')
      .pipe(takeUntilDestroyed())
      .subscribe(({ detail: { register } }) => {
        const overlay = [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)].at(-1);
        if (!overlay) return register(10, () => forAWhile(this.press(pageInView(document))));
        // Messages and the loading indicator are the framework's; what has to be answered stays.
        if (overlay.matches('ion-alert, ion-loading')) {
          if (!overlay.backdropDismiss) register(FIRST, () => undefined);
          return;
        }
        const page = pageInView(overlay) ?? overlay;
        register(FIRST, () => forAWhile(this.press(page)));
      });
  }

  /** Gives the button to the handler while that element, a page or something on it, is in view. Answers how to give it back. */
  take(on: Element, handler: Handler): () => void {
    const entry = { on, handler };
    this.taken.push(entry);
    return () => (this.taken = this.taken.filter((other) => other !== entry));
  }

  /** What the button does on that page. */
  press(page: Element | undefined): unknown {
    const own = this.taken.findLast(({ on }) => isShown(on) && (page?.contains(on) || !on.closest('ion-app')));
    return own ? own.handler() : this.usual(page);
  }
}
