import { Directive, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { MouseDragDirective } from './mouse-drag.directive';

/** Pages side by side, between which a finger or `show` leads. */
@Directive({
  selector: '[slides]',
  exportAs: 'slides',
  hostDirectives: [MouseDragDirective],
  host: { '[class.moving]': 'moving()', '(scroll)': 'onScroll()', '(pointerdown)': 'onTouch()' },
})
export class SlidesDirective implements OnDestroy {
  private readonly track = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly current = signal(0);
  /** The slide that stands in view, or is on its way there. */
  readonly index = this.current.asReadonly();

  /** Parts of two slides are in view. */
  protected readonly moving = signal(false);

  private standing?: ReturnType<typeof setTimeout>;
  /** Where a tap sends the slides, until they stand there or a finger takes them. */
  private target: number | null = null;

  ngOnDestroy(): void {
    clearTimeout(this.standing);
  }

  show(index: number): void {
    this.target = index;
    this.glide();
    this.current.set(index);
  }
  private glide(): void {
    this.track.scrollTo({ left: this.target! * this.track.clientWidth, behavior: 'smooth' });
  }

  protected onTouch(): void {
    this.target = null;
  }

  /**
   * The slides stand once no more news of them comes: not every phone says so itself. A busy phone may pause on the way
   * to a target, or stop at the slide before it: then it's asked again. Not for a jump, which such a phone adds to the
   * way that is left, and stands a slide too far.
   */
  protected onScroll(): void {
    this.moving.set(true);
    clearTimeout(this.standing);
    this.standing = setTimeout(() => {
      const place = this.track.scrollLeft / this.track.clientWidth;
      const at = Math.round(place);
      if (this.target !== null && at !== this.target) return this.glide();
      this.target = null;
      this.current.set(at);
      this.moving.set(Math.abs(place - at) > 0.01);
    }, 120);
  }
}
