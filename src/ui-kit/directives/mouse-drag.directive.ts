import { Directive, ElementRef, inject } from '@angular/core';

/** How many pixels the mouse may move during a click. Beyond that it is a drag. */
const CLICK_SPACE = 5;

/** Lets a mouse drag content that scrolls sideways, as a finger does. */
@Directive({
  selector: '[mouse-drag]',
  host: {
    '(pointerdown)': 'onDown($event)',
    '(pointermove)': 'onMove($event)',
    '(pointerup)': 'letGo()',
    '(pointercancel)': 'letGo()',
    '(dragstart)': '$event.preventDefault()',
  },
})
export class MouseDragDirective {
  private readonly strip = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The positions of the mouse and of the content when the drag began. */
  private held: { pointer: number; scroll: number } | null = null;
  private pulled = false;

  constructor() {
    // Stops the click after a drag before it reaches the content, so that the drag doesn't open a slide
    this.strip.addEventListener('click', (event) => this.pulled && event.stopPropagation(), { capture: true });
  }

  protected onDown({ pointerType, button, clientX, target }: PointerEvent): void {
    this.pulled = false;
    // There, a drag selects text
    if ((target as Element).matches('input, textarea')) return;
    if (pointerType === 'mouse' && button === 0) this.held = { pointer: clientX, scroll: this.strip.scrollLeft };
  }

  protected onMove({ clientX, pointerId }: PointerEvent): void {
    if (!this.held) return;
    const way = clientX - this.held.pointer;
    if (!this.pulled && Math.abs(way) > CLICK_SPACE) {
      this.pulled = true;
      this.strip.setPointerCapture(pointerId);
      this.strip.style.scrollSnapType = 'none';
    }
    if (this.pulled) this.strip.scrollLeft = this.held.scroll - way;
  }

  protected letGo(): void {
    const start = this.held?.scroll;
    this.held = null;
    if (start === undefined || !this.pulled) return;
    setTimeout(() => (this.pulled = false));
    const { clientWidth, scrollWidth, scrollLeft, style } = this.strip;
    const free = () => (style.scrollSnapType = '');
    // Content that snaps to slides moves on to the next slide, or back
    if (getComputedStyle(this.strip.firstElementChild!).scrollSnapAlign === 'none') return void free();
    // A row with buttons beside it moves only as far as these are wide.
    const step = Math.min(clientWidth, scrollWidth - clientWidth) || clientWidth;
    const next = Math.abs(scrollLeft - start) > step / 5 ? Math.sign(scrollLeft - start) : 0;
    this.strip.scrollTo({ left: (Math.round(start / step) + next) * step, behavior: 'smooth' });
    setTimeout(free, 500);
  }
}
