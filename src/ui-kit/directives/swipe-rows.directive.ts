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
      if (row.scrollLeft && !row.contains(target as Element)) row.scrollTo({ left: 0, behavior: 'smooth' });
    }
  }
}
