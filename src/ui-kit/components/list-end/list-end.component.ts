import { Component, computed, DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { fromEvent, switchMap, take, timer } from 'rxjs';
import type { PagedList } from '../../paged-list';
import type { PortionedList } from '../../portioned-list';
import { LoadStateComponent } from '../load-state/load-state.component';

/** Emits when its element scrolls into view. */
@Directive({ selector: '[nearScreen]' })
export class NearScreenDirective {
  readonly nearScreen = output<void>();

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const observer = new IntersectionObserver((entries) => entries.at(-1)!.isIntersecting && this.nearScreen.emit());
    observer.observe(element);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}

/** After a page has failed, the user may still be scrolling. Only a scroll after this pause loads it again. */
const PAUSE_MS = 1000;

/**
 * Goes below the rows of a `PagedList` or `PortionedList`. Asks it for more rows when the user scrolls near the end, and
 * shows when the list is loading, empty or failed. A failed page is loaded again by a button or by the next scroll.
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
    /* Reaches up into the list, so that the next page loads before the last row is in view. */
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
  readonly list = input.required<PagedList<unknown> | PortionedList<unknown>>();
  /** The text for an empty list, and a line below it. */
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
      const nextScroll = timer(PAUSE_MS).pipe(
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
