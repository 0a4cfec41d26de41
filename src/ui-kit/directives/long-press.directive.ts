import { DestroyRef, Directive, inject, output } from '@angular/core';

const LONG = 500;
/** Pixels that a resting finger may move. */
const STEADY = 10;

/** A finger that rests on the element. The click that follows is not one. */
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
    this.timer = setTimeout(() => this.longPress.emit(), LONG);
  }
  protected move({ clientX, clientY }: PointerEvent): void {
    if (Math.hypot(clientX - this.start.clientX, clientY - this.start.clientY) > STEADY) this.end();
  }
  protected end(): void {
    clearTimeout(this.timer);
  }
}
