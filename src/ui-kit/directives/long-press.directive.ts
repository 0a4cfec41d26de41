import { DestroyRef, Directive, inject, output } from '@angular/core';

const LONG_PRESS_MS = 500;
/** How many pixels a resting finger may move. */
const MAX_MOVE = 10;

/** Emits when a finger rests on the element. The click that can follow when the finger is lifted is ignored. */
@Directive({
  selector: '[longPress]',
  host: {
    '(pointerdown)': 'begin($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'end()',
    '(pointercancel)': 'end()',
    '(pointerleave)': 'end()',
    '(contextmenu)': '$event.preventDefault()',
  },
})
export class LongPressDirective {
  readonly longPress = output<void>();

  private timer?: ReturnType<typeof setTimeout>;
  private start = { clientX: 0, clientY: 0 };

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end());
  }

  protected begin({ clientX, clientY }: PointerEvent): void {
    this.start = { clientX, clientY };
    this.end();
    this.timer = setTimeout(() => this.press(), LONG_PRESS_MS);
  }
  protected move({ clientX, clientY }: PointerEvent): void {
    if (Math.hypot(clientX - this.start.clientX, clientY - this.start.clientY) > MAX_MOVE) this.end();
  }
  protected end(): void {
    clearTimeout(this.timer);
  }

  private press(): void {
    this.longPress.emit();
    // The page may have changed under the finger, so the click is caught wherever it lands.
    const noClick = (event: MouseEvent) => {
      if (!event.detail) return; // a click by keyboard
      event.preventDefault();
      event.stopPropagation();
    };
    document.addEventListener('click', noClick, { capture: true, once: true });
    const nextTouch = () => document.removeEventListener('click', noClick, { capture: true });
    document.addEventListener('pointerdown', nextTouch, { capture: true, once: true });
  }
}
