import { type AfterContentInit, Directive, ElementRef, inject } from '@angular/core';
import { type ControlValueAccessor, NgControl } from '@angular/forms';
import { digitsOf } from '@services/foundation/values';
import { digitsAfterEdit } from '../components/input-tarjeta/grouped-digits';

/** What people write before the ten digits of a Mexican number: the country's code, or the prefixes of earlier years. */
const PREFIX = /^(?:(?:00)?521?|01|04[45])(?=[2-9]\d{9}$)/;

/**
 * A telephone number can be typed, pasted or filled in with blanks, hyphens and the country's code. The form gets its
 * digits alone, and all of them: a number that is cut to the right length looks valid, but is somebody else's. If the
 * field has a placeholder such as "000 000 0000", the number is shown in the same groups.
 *
 * A postal code is read in the same way, but takes no more than its five digits.
 */
@Directive({
  selector: 'input[phone-number], input[postal-code]',
  host: { '(input)': 'read($event)', '(blur)': 'touched()' },
})
export class PhoneNumberDirective implements ControlValueAccessor, AfterContentInit {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly form = inject(NgControl, { self: true });
  private readonly most = this.field.hasAttribute('postal-code') ? 5 : Infinity;
  private digits = '';

  private changed = (_: string) => {};
  protected touched = () => {};

  constructor() {
    this.form.valueAccessor = this;
  }

  ngAfterContentInit(): void {
    this.tidy();
  }
  writeValue(number: string | null): void {
    this.digits = digitsOf(number ?? '').replace(PREFIX, '');
    this.field.value = this.inGroups(this.digits);
    this.tidy();
  }
  registerOnChange(changed: (number: string) => void): void {
    this.changed = changed;
  }
  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  protected read(event: Event): void {
    const { value, selectionStart } = this.field;
    const caret = selectionStart ?? value.length;
    const { inputType = '' } = event as InputEvent;
    const edit = { before: digitsOf(value.slice(0, caret)), after: value.slice(caret), inputType };
    const { digits, typed } = digitsAfterEdit(this.digits, edit, this.most);
    const known = this.digits;
    this.digits = digits.replace(PREFIX, '');
    this.field.value = this.inGroups(this.digits);
    const before = this.digits.slice(0, Math.max(0, typed - digits.length + this.digits.length));
    const place = this.inGroups(before).length;
    if (document.activeElement === this.field) this.field.setSelectionRange(place, place);
    // A digit too many changes nothing, so the form needn't check the field again.
    if (this.digits !== known) this.changed(this.digits);
  }

  /** Gives the form the digits of a stored number that was written differently. */
  private tidy(): void {
    const { control } = this.form;
    if (control?.value && control.value !== this.digits) {
      control.setValue(this.digits, { emitModelToViewChange: false });
    }
  }

  private inGroups(digits: string): string {
    const { placeholder } = this.field;
    let shown = '';
    for (const digit of digits) {
      if (placeholder[shown.length] === ' ') shown += ' ';
      shown += digit;
    }
    return shown;
  }
}
