import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/** `byPhone`: the phone's own button was pressed, not the arrow at the top of the page. */
type Handler = (byPhone: boolean) => unknown;
type BackButtonEvent = CustomEvent<{ register(priority: number, handler: () => unknown): void }>;

export const OVERLAYS = 'ion-alert, ion-loading, ion-modal, ion-popover';
/** A higher priority than the framework's own handlers, which close overlays. */
const FIRST = 101;

const LONGEST_MS = 1000;

/**
 * The framework ignores the back button until the handler of the last press has finished. The time limit makes sure
 * that a handler that never finishes doesn't block the button.
 */
const withTimeLimit = (work: unknown) =>
  work instanceof Promise ? Promise.race([work, new Promise((passed) => setTimeout(passed, LONGEST_MS))]) : work;

/** Whether the element is on a visible page. Earlier pages and other tabs stay in the document, but are hidden. */
export const isShown = (element: Element) => element.isConnected && !element.closest('.ion-page-hidden, .no-display');

/** Returns the visible page, if there is one. */
export function pageInView(within: ParentNode): Element | undefined {
  return [...within.querySelectorAll('.ion-page')].filter(isShown).at(-1);
}

/**
 * The back button of the phone. It calls the handler that was added last for the visible page. Handlers of hidden pages
 * are skipped, so a page doesn't need to remove its handler when another page covers it.
 */
@Injectable({ providedIn: 'root' })
export class BackButton {
  /** Called on pages without a handler of their own. The app sets it when it starts. */
  usual: (page: Element | undefined) => unknown = () => undefined;

  private taken: { on: Element; handler: Handler }[] = [];

  constructor() {
    fromEvent<BackButtonEvent>(document, 'ionBackButton')
      .pipe(takeUntilDestroyed())
      .subscribe(({ detail: { register } }) => {
        const overlay = [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)].at(-1);
        if (!overlay) return register(10, () => withTimeLimit(this.press(pageInView(document), true)));
        // The framework closes alerts and the loading indicator itself. Those that must stay open get a handler that
        // does nothing.
        if (overlay.matches('ion-alert, ion-loading')) {
          if (!overlay.backdropDismiss) register(FIRST, () => undefined);
          return;
        }
        const page = pageInView(overlay) ?? overlay;
        register(FIRST, () => withTimeLimit(this.press(page, true)));
      });
  }

  /** Adds a handler for as long as `on`, a page or an element on it, is visible. Returns a function that removes it. */
  take(on: Element, handler: Handler): () => void {
    const entry = { on, handler };
    this.taken.push(entry);
    return () => (this.taken = this.taken.filter((other) => other !== entry));
  }

  /** Does what the back button does on that page. */
  press(page: Element | undefined, byPhone = false): unknown {
    const own = this.taken.findLast(({ on }) => isShown(on) && (page?.contains(on) || !on.closest('ion-app')));
    return own ? own.handler(byPhone) : this.usual(page);
  }
}
