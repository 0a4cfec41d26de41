import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { screenOf } from './screen-of';

type Code = string | number;

/**
 * A tap makes this button the only active one among the filter buttons of the screen. These have the class
 * "btn-filtro".
 */
@Directive({ selector: '[btn-click-active]', host: { '(click)': 'choose()' } })
export class BtnClickActiveDirective {
  readonly value = input<Code>(0);
  /** The current value of the filter. The button with this value is active from the start. */
  readonly setValue = input<Code | null>();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onSelect = output<Code>();

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => {
      if (this.setValue() === this.value()) this.activate();
    });
  }

  protected choose(): void {
    this.activate();
    this.onSelect.emit(this.value());
  }

  private activate(): void {
    for (const button of screenOf(this.button).querySelectorAll('.btn-filtro')) {
      button.classList.toggle('btn-active', button === this.button);
      // A disabled button can't keep the focus, which users of a keyboard need to go on from here.
      button.toggleAttribute('disabled', button === this.button && button !== document.activeElement);
    }
  }
}
