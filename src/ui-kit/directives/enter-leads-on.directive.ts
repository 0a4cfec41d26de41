import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Enter moves to the next field of the form, and submits the form from the last one. The Enter key of the on-screen
 * keyboard shows which of the two it does.
 */
@Directive({
  selector: 'form[enter-leads-on]',
  host: { '(focusin)': 'label($event.target)', '(keydown.enter)': 'leadOn($event)' },
})
export class EnterLeadsOnDirective {
  private readonly form = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected label(field: EventTarget | null): void {
    if (this.fields.includes(field as HTMLInputElement)) {
      (field as HTMLInputElement).enterKeyHint = this.after(field) ? 'next' : 'go';
    }
  }
  protected leadOn(event: Event): void {
    const next = this.after(event.target);
    if (!next) return;
    event.preventDefault();
    next.focus();
  }

  private after(field: EventTarget | null): HTMLInputElement | undefined {
    const place = this.fields.indexOf(field as HTMLInputElement);
    return place < 0 ? undefined : this.fields[place + 1];
  }
  private get fields(): HTMLInputElement[] {
    return [...this.form.querySelectorAll<HTMLInputElement>('input:enabled:not([type=checkbox], [type=radio])')];
  }
}
