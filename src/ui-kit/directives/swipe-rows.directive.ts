import { Directive, ElementRef, inject } from '@angular/core';

/** A list whose rows can be swiped aside. Touching or focusing another row closes the open one. */
@Directive({
  selector: '[swipe-rows]',
  host: { '(pointerdown)': 'closeOthers($event)', '(focusin)': 'closeOthers($event)' },
})
export class SwipeRowsDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected closeOthers({ target }: Event): void {
    for (const row of this.list.querySelectorAll('.swipe')) {
      // Only rows in view: the browser would have to lay out the others to know whether they are swiped.
      const inView = row.checkVisibility({ contentVisibilityAuto: true });
      if (inView && row.scrollLeft && !row.contains(target as Element)) row.scrollTo({ left: 0, behavior: 'smooth' });
    }
  }
}
