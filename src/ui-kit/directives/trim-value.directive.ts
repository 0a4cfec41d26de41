import { type AfterContentInit, Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';

/** Takes the blanks around a text away when its field is left. It comes with every field of a form. */
@Directive({
  selector: 'ion-input[formControlName], input[formControlName], input[formControl]',
  // A bound type goes to the directive alone: the field gets it from here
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
