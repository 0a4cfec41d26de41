import { Directive, ElementRef, inject, type OnInit } from '@angular/core';

/** Keeps an amount field to digits with at most one point and two decimals. */
@Directive({ selector: '[app-two-digit-decimal-number]' })
export class TwoDigitDecimalNumberDirective implements OnInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnInit(): void {
    // On the way down to the field: before the form reads it
    this.element.addEventListener('beforeinput', (event) => this.refuse(event), { capture: true });
    this.element.addEventListener('input', (event) => this.tidy(event.target as HTMLInputElement), { capture: true });
  }

  private refuse(event: InputEvent): void {
    if (event.inputType !== 'insertText' || !event.data) return;
    const { value, selectionStart, selectionEnd } = event.target as HTMLInputElement;
    const next =
      value.slice(0, selectionStart ?? value.length) + event.data + value.slice(selectionEnd ?? value.length);
    if (!/^\d*\.?\d{0,2}$/.test(next) || isNothing(next)) event.preventDefault();
  }

  /** Some keyboards, and every paste, put their text in without asking. */
  private tidy(field: HTMLInputElement): void {
    const [whole, ...decimals] = field.value.replace(/[^\d.]/g, '').split('.');
    const amount = decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole;
    const tidied = isNothing(amount) ? '' : amount;
    if (tidied !== field.value) field.value = tidied;
  }
}

/** An amount begins with a digit from 1 to 9. */
const isNothing = (amount: string) => amount === '.' || amount === '0';
