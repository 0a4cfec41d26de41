import { Component, CUSTOM_ELEMENTS_SCHEMA, ElementRef, inject, input, output } from '@angular/core';
import { defineCustomElement as defineColumn } from '@ionic/core/components/ion-picker-column.js';
import { defineCustomElement as defineOption } from '@ionic/core/components/ion-picker-column-option.js';
import { formatDate } from '../../formats';

defineColumn();
defineOption();

export interface Wheel {
  /** The numbers that can be picked, with two digits or more. */
  values: string[];
  value: string;
  /** The date up to this part, such as "1991-04" for the month. */
  date: string;
}

/** One wheel of the date picker. Its `aria-label` must be a fixed text, because Ionic reads it only once. */
@Component({
  selector: 'ion-picker-column[wheel]',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `@for (value of wheel().values; track value) {
    <ion-picker-column-option [value]="value">{{ monthNames() ? monthName(value) : value }}</ion-picker-column-option>
  }`,
  host: {
    class: 'ion-focusable', // Ionic adds "ion-focused" when it gets the focus by keyboard.
    '[value]': 'wheel().value',
    '(ionChange)': 'picked.emit(`${$event.detail.value}`)',
    '(click)': 'column.scrollActiveItemIntoView(true)',
  },
})
export class WheelComponent {
  readonly wheel = input.required<Wheel>();
  readonly monthNames = input(false);
  readonly picked = output<string>();

  protected readonly column = inject<ElementRef<HTMLIonPickerColumnElement>>(ElementRef).nativeElement;

  protected monthName(month: string): string {
    return formatDate(`2000-${month}-01T00:00`, 'MMMM');
  }
}
