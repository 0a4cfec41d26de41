import { booleanAttribute, Component, computed, effect, input, linkedSignal, output } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import type { Observable } from 'rxjs';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { digitsAfterEdit, groupDigits, maskDigits, placeOfDigit } from './grouped-digits';

export interface InputTarjetaEvent {
  /**
   * "onSMSArrive" sets the field to `value`. "evaluarCambios" is ignored: the field reads by itself what the phone
   * fills in.
   */
  evento: 'onSMSArrive' | 'evaluarCambios';
  value?: string;
}

/**
 * A field for card numbers, customer numbers and codes, which shows its digits in groups. It can be a form control. Put
 * it in a `<form-field>` or in an element with the class "field", which gives it its look.
 */
@Component({
  selector: 'input-tarjeta',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: InputTarjetaComponent, multi: true }],
  host: { '(focusout)': 'touched()' },
  imports: [IconComponent, TranslatePipe],
  templateUrl: './input-tarjeta.component.html',
  styleUrl: './input-tarjeta.component.css',
})
export class InputTarjetaComponent implements ControlValueAccessor {
  /** The highest number of digits. */
  readonly size = input(16);
  /** The number of digits in a group. */
  readonly valueSize = input(4);
  /** Shows the first twelve digits as "X". */
  readonly hiddenNumber = input(false, { transform: booleanAttribute });
  readonly value = input<string | null>('');
  readonly placeholderEnabled = input(false, { transform: booleanAttribute });
  readonly placeholder = input('0000');
  readonly label = input(false, { transform: booleanAttribute });
  readonly labelKeyTranslate = input('tarjeta');
  readonly showCardIcon = input(false, { transform: booleanAttribute });
  readonly events = input<Observable<InputTarjetaEvent>>();
  /** Lets the phone fill in a code from a text message. */
  readonly evaluarCambiosValue = input(false, { transform: booleanAttribute });

  /** Emits all digits, never masked, after each change. */
  readonly numeroFinal = output<string>();

  private readonly number = linkedSignal(() => (this.value() ?? '').replace(/\s/g, ''));
  protected readonly shown = computed(() => {
    const number = this.number();
    return groupDigits(this.hiddenNumber() ? maskDigits(number) : number, this.valueSize());
  });

  constructor() {
    effect((onCleanup) => {
      const listening = this.events()?.subscribe(({ evento, value }) => {
        if (evento === 'onSMSArrive') this.change((value ?? '').replace(/\s/g, ''));
      });
      onCleanup(() => listening?.unsubscribe());
    });
  }

  private changed = (_: string) => {};
  protected touched = () => {};

  writeValue(digits: string | null): void {
    this.number.set(digits ?? '');
  }
  registerOnChange(changed: (digits: string) => void): void {
    this.changed = changed;
  }
  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  /** Handles all input: keys, the on-screen keyboard, and what the phone fills in. */
  protected read(event: Event): void {
    const field = event.target as HTMLInputElement;
    const { inputType = '' } = event as InputEvent;
    if (/^insertFrom(Paste|Drop)/.test(inputType)) return this.refusePaste(event);

    const caret = field.selectionStart ?? field.value.length;
    const edit = { before: field.value.slice(0, caret), after: field.value.slice(caret), inputType };
    const { digits, typed } = digitsAfterEdit(this.number(), edit, this.size());
    if (digits !== this.number()) this.change(digits);
    // Also when the digits are the same: the field may show a character that was refused
    field.value = this.shown();
    const place = placeOfDigit(typed, this.valueSize());
    if (document.activeElement === field) field.setSelectionRange(place, place);
  }

  /** Numbers must be typed: pasting empties the field. */
  protected refusePaste(event: Event): void {
    event.preventDefault();
    this.change('');
    (event.target as HTMLInputElement).value = '';
  }

  private change(digits: string): void {
    this.number.set(digits);
    this.changed(digits);
    this.numeroFinal.emit(digits);
  }
}
