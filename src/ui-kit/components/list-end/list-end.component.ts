import { Component, computed, DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { fromEvent, switchMap, take, timer } from 'rxjs';
import type { PagedList } from '../../paged-list';
import { LoadStateComponent } from '../load-state/load-state.component';

/** Tells when its element comes near the screen. */
@Directive({ selector: '[nearScreen]' })
export class NearScreenDirective {
  readonly nearScreen = output<void>();

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const observer = new IntersectionObserver(([entry]) => entry.isIntersecting && this.nearScreen.emit());
    observer.observe(element);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}

/** Milliseconds for the scroll that met a failure to end. */
const PAUSE = 1000;

/**
 * Below the rows of a `PagedList`: fetches the next page when it comes near, and says how the list stands. A page that
 * failed is asked for again by its button or by the next scroll.
 */
@Component({
  selector: 'list-end',
  imports: [LoadStateComponent, NearScreenDirective],
  template: `@if (list().state() === 'more') {
      <i (nearScreen)="list().next()"></i>
    }
    <load-state [state]="state()" [empty]="empty()" [hint]="hint()" [small]="!!list().items().length" (retry)="retry()">
      <ng-content />
    </load-state>`,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    /* Reaches up, so that the next page is there before the last row is. */
    i {
      position: absolute;
      inset: -900px 0 auto;
      height: 901px;
      visibility: hidden;
      pointer-events: none;
    }
  `,
})
export class ListEndComponent {
  readonly list = input.required<PagedList<unknown>>();
  /** What to say when the list has no rows, and a line below it. */
  readonly empty = input.required<string>();
  readonly hint = input('');

  protected readonly state = computed(() => {
    const state = this.list().state();
    if (state === 'loading' || state === 'failed') return state;
    return state === 'end' && !this.list().items().length ? 'empty' : 'shown';
  });

  constructor() {
    const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const content = host.closest('ion-content');
      if (!content || this.state() !== 'failed' || !this.list().items().length) return;
      const nextScroll = timer(PAUSE).pipe(
        switchMap(() => content.getScrollElement()),
        switchMap((scroller) => fromEvent(scroller, 'scroll')),
        take(1),
      );
      const waiting = nextScroll.subscribe(() => this.retry());
      onCleanup(() => waiting.unsubscribe());
    });
  }

  protected retry(): void {
    void this.list().next();
  }
}
