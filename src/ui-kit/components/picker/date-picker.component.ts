/*
 * Lets the user pick a date on wheels that hold only existing dates up to the latest one allowed.
 * The parts the user picked are kept as they are, and the wheels are computed from them in order:
 * year, then month, then day, each building on the date of the larger one. Accepting dismisses the
 * sheet with the date of the smallest wheel, cancelling with nothing.
 */
import { Component, computed, CUSTOM_ELEMENTS_SCHEMA, inject, input, linkedSignal } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-picker.js';
import { ModalController } from '@services/foundation/overlays';
import dayjs from 'dayjs';
import type { DatePickerOptions } from './pickers';
import { type Wheel, WheelComponent } from './wheel.component';

defineCustomElement();

const numbers = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, at) => `${first + at}`.padStart(2, '0'));

/** Wheels for the day, month and year of a date, or only for month and year. */
@Component({
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  imports: [WheelComponent],
  template: `
    <h2>{{ options().title }}</h2>
    <ion-picker>
      @if (day(); as day) {
        <ion-picker-column aria-label="Día" [wheel]="day" (picked)="pick(2, $event)" />
      }
      <ion-picker-column aria-label="Mes" [wheel]="month()" [monthNames]="!!day()" (picked)="pick(1, $event)" />
      <ion-picker-column aria-label="Año" [wheel]="year()" (picked)="pick(0, $event)" />
    </ion-picker>
    <button class="btn wide" (click)="close((day() ?? month()).date)">{{ options().accept }}</button>
    <button class="btn soft wide" (click)="close()">{{ options().cancel }}</button>
  `,
  styleUrl: './picker.css',
})
export class DatePickerComponent {
  readonly options = input.required<DatePickerOptions>();

  private readonly modals = inject(ModalController);

  /** The picked year, month and perhaps day. The wheels correct a day that the month doesn't have. */
  private readonly picked = linkedSignal(() => this.options().date.split('-'));

  /**
   * Counts back from the latest year: 4 years up to 2006 give 2003 to 2006.
   */
  protected readonly year = computed(() => {
    const last = dayjs(this.options().latest).year();
    return this.wheel(0, numbers(last - this.options().years + 1, last));
  });
  protected readonly month = computed(() => this.wheel(1, numbers(1, 12), this.year()));
  /**
   * Three parts mean a full date; "2027-05" has two, so there is no day wheel.
   */
  protected readonly day = computed(() =>
    this.picked().length === 3
      ? this.wheel(2, numbers(1, dayjs(this.month().date).daysInMonth()), this.month())
      : undefined,
  );

  /**
   * Replaces one part and leaves the others, even if they don't fit the new one.
   */
  protected pick(at: number, value: string): void {
    this.picked.update((picked) => picked.map((part, other) => (other === at ? value : part)));
  }
  protected close(date?: string): void {
    void this.modals.dismiss(date);
  }

  private wheel(at: number, numbers: string[], larger?: Wheel): Wheel {
    const before = larger ? `${larger.date}-` : '';
    // Compares as text, which works because the parts are padded and go from large to small. A
    // prefix sorts first, so "2006" and "2006-05" both pass for "2006-05-17", while "2006-06"
    // doesn't.
    const values = numbers.filter((value) => before + value <= this.options().latest);
    // Takes the closest value that isn't above the picked one, so day 31 becomes 28 in February
    // 2003. If all are above it, the first is used.
    const value = values.findLast((value) => value <= this.picked()[at]!) ?? values[0]!;
    return { values, value, date: before + value };
  }
}
