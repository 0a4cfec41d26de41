import { Directive, ElementRef, inject, type OnInit } from '@angular/core';

/** Accepts only digits, one point and two decimals in an amount field. */
@Directive({ selector: '[app-two-digit-decimal-number]' })
export class TwoDigitDecimalNumberDirective implements OnInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnInit(): void {
    // Capturing listeners run before the form reads the value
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

  /** `refuse` can't stop pasted text and the text of some keyboards, so it is cleaned afterwards. */
  private tidy(field: HTMLInputElement): void {
    const [whole, ...decimals] = field.value.replace(/[^\d.]/g, '').split('.');
    const amount = decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole;
    const tidied = isNothing(amount) ? '' : amount;
    if (tidied !== field.value) field.value = tidied;
  }
}

/** An amount can't start with a zero or a point. */
const isNothing = (amount: string) => amount === '.' || amount === '0';
