import { Directive, ElementRef, inject, output } from '@angular/core';

/** Tells of a tap anywhere but on its element, or on one of the class "ignore-element-outside". */
@Directive({ selector: '[click-outside]', host: { '(document:click)': 'check($event)' } })
export class ClickOutsideDirective {
  readonly clickOutside = output<void>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected check(event: Event): void {
    const inside = (target: EventTarget) =>
      target === this.element || (target instanceof Element && target.classList.contains('ignore-element-outside'));
    if (!event.composedPath().some(inside)) this.clickOutside.emit();
  }
}
