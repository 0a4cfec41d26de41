import { Directive, ElementRef, inject, input } from '@angular/core';
import { screenOf } from './screen-of';

/** A tap on a label acts on the one field of its screen that has the name in the label's `for`. */
@Directive({ selector: '[label-focus]', host: { '(click)': 'act()' } })
export class LabelFocusDirective {
  /** What to do with the field. */
  readonly eventLabel = input<'focus' | 'click'>('focus');
  /** The field's kind of element; list pickers stand behind a "button". */
  readonly typeElement = input('input');

  private readonly label = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected act(): void {
    const name = this.label.getAttribute('for');
    if (!name) return;
    const fields = [...screenOf(this.label).querySelectorAll<HTMLElement>(this.typeElement())].filter(
      (field) => field.getAttribute('name') === name,
    );
    if (fields.length === 1) fields[0][this.eventLabel()]();
  }
}
