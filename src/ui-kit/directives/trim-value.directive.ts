import { type AfterContentInit, Directive, ElementRef, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';

/**
 * Trims the text of a form field when the user leaves it, but no hidden password. The selector matches every field with
 * a form control, so importing the directive is enough. What has `autocomplete="current-password"` is never trimmed.
 */
@Directive({
  selector:
    'ion-input[formControlName], input[formControlName]:not([autocomplete=current-password]), input[formControl]',
  // A bound `[type]` only reaches this directive, so the directive sets it on the element
  host: { '[attr.type]': 'type()', '(focusout)': 'trim()', '(keydown.enter)': 'trim()' },
})
export class TrimValueDirective implements AfterContentInit {
  readonly type = input<string>();

  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly field = inject(NgControl, { self: true });

  ngAfterContentInit(): void {
    if (this.type() && this.type() !== 'password') this.trim();
  }

  protected trim(): void {
    const { control } = this.field;
    if (!control || control.disabled || this.element.type === 'password') return;
    if (typeof control.value !== 'string' || !control.value) return;
    control.markAsTouched();
    const text = control.value.trim();
    if (text !== control.value) control.setValue(text);
  }
}
