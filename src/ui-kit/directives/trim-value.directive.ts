import { type AfterContentInit, Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';

/**
 * Trims the text of a form field when the user leaves it. The selector matches every field with a form control, so
 * importing the directive is enough.
 */
@Directive({
  selector: 'ion-input[formControlName], input[formControlName], input[formControl]',
  // A bound `[type]` only reaches this directive, so the directive sets it on the element
  host: { '[attr.type]': 'type()', '(focusout)': 'trim()', '(keydown.enter)': 'trim()' },
})
export class TrimValueDirective implements AfterContentInit {
  readonly type = input<string>();

  private readonly field = inject(NgControl, { self: true });

  ngAfterContentInit(): void {
    if (this.type()) this.trim();
  }

  protected trim(): void {
    const { control } = this.field;
    if (!control || control.disabled || this.type() === 'password') return;
    if (typeof control.value !== 'string' || !control.value) return;
    control.markAsTouched();
    const text = control.value.trim();
    if (text !== control.value) control.setValue(text);
  }
}
