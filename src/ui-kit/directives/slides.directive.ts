import { Directive, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { MouseDragDirective } from './mouse-drag.directive';

/** Slides side by side. The user swipes between them, or the page calls `show`. */
@Directive({
  selector: '[slides]',
  exportAs: 'slides',
  hostDirectives: [MouseDragDirective],
  host: { '[class.moving]': 'moving()', '(scroll)': 'onScroll()', '(pointerdown)': 'onTouch()' },
})
export class SlidesDirective implements OnDestroy {
  private readonly track = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly current = signal(0);
  /** The slide in view, or the one that `show` is scrolling to. */
  readonly index = this.current.asReadonly();

  /** Parts of two slides are in view. */
  protected readonly moving = signal(false);

  private scrollEndTimer?: ReturnType<typeof setTimeout>;
  /** The slide that `show` is scrolling to. Null when it has been reached, or when the user touches the slides. */
  private target: number | null = null;

  ngOnDestroy(): void {
    clearTimeout(this.scrollEndTimer);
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
   * Scrolling is over when no more scroll events come: not every phone has a `scrollend` event. A slow phone may pause
   * on the way to the target or stop one slide before it, so we scroll there again. This has to be a smooth scroll:
   * such a phone adds an instant jump to the distance that is left, and ends one slide too far.
   */
  protected onScroll(): void {
    this.moving.set(true);
    clearTimeout(this.scrollEndTimer);
    this.scrollEndTimer = setTimeout(() => {
      const place = this.track.scrollLeft / this.track.clientWidth;
      const at = Math.round(place);
      if (this.target !== null && at !== this.target) return this.glide();
      this.target = null;
      this.current.set(at);
      this.moving.set(Math.abs(place - at) > 0.01);
    }, 120);
  }
}
