import { DestroyRef, Directive, inject, output } from '@angular/core';

const LONG = 500;
/** Pixels that a resting finger may move. */
const STEADY = 10;

/** A finger that rests on the element. The click that may follow, when it is lifted, is none. */
@Directive({
  selector: '[longPress]',
  host: {
    '(pointerdown)': 'begin($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'end()',
    '(pointercancel)': 'end()',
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
    this.timer = setTimeout(() => this.press(), LONG);
  }
  protected move({ clientX, clientY }: PointerEvent): void {
    if (Math.hypot(clientX - this.start.clientX, clientY - this.start.clientY) > STEADY) this.end();
  }
  protected end(): void {
    clearTimeout(this.timer);
  }

  private press(): void {
    this.longPress.emit();
    // Something else may lie under the finger by now, so the click is caught wherever it lands.
    const noClick = (event: MouseEvent) => {
      if (!event.detail) return; // by keyboard
      event.preventDefault();
      event.stopPropagation();
    };
    document.addEventListener('click', noClick, { capture: true, once: true });
    const nextTouch = () => document.removeEventListener('click', noClick, { capture: true });
    document.addEventListener('pointerdown', nextTouch, { capture: true, once: true });
  }
}
