/*
 * Lets the user pick a card's month and year on two independent wheels, starting from the given
 * expiry or the current month. Each wheel writes its own signal, and accepting joins the two as
 * "YYYY-MM" and dismisses the sheet with it. Cancelling dismisses it without a value.
 */
import { Component, computed, CUSTOM_ELEMENTS_SCHEMA, inject, input, linkedSignal } from '@angular/core';
import { defineCustomElement as definePicker } from '@ionic/core/components/ion-picker.js';
import { defineCustomElement as defineColumn } from '@ionic/core/components/ion-picker-column.js';
import { defineCustomElement as defineOption } from '@ionic/core/components/ion-picker-column-option.js';
import { ModalController } from '@services/foundation/overlays';
import dayjs from 'dayjs';
import type { ExpiryPickerOptions } from './pickers';

// The template uses these Ionic elements directly, so the browser must know all three.
for (const define of [definePicker, defineColumn, defineOption]) define();

/** Two wheels for the month and year on a card. */
@Component({
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <h2>{{ options().title }}</h2>
    <ion-picker>
      <ion-picker-column
        aria-label="Mes"
        [value]="month()"
        (ionChange)="month.set($any($event).detail.value)"
        (click)="monthWheel.scrollActiveItemIntoView(true)"
        #monthWheel
      >
        @for (each of months; track each) {
          <ion-picker-column-option [value]="each">{{ each }}</ion-picker-column-option>
        }
      </ion-picker-column>
      <ion-picker-column
        aria-label="Año"
        [value]="year()"
        (ionChange)="year.set($any($event).detail.value)"
        (click)="yearWheel.scrollActiveItemIntoView(true)"
        #yearWheel
      >
        @for (each of years(); track each) {
          <ion-picker-column-option [value]="each">{{ each }}</ion-picker-column-option>
        }
      </ion-picker-column>
    </ion-picker>
    <button class="btn wide" (click)="close(year() + '-' + month())">{{ options().accept }}</button>
    <button class="btn soft wide" (click)="close()">{{ options().cancel }}</button>
  `,
  styleUrl: './picker.css',
})
export class ExpiryPickerComponent {
  readonly options = input.required<ExpiryPickerOptions>();

  private readonly modals = inject(ModalController);

  /**
   * An empty expiry also falls back to the current month. "2027-05" splits into the year at 0 and
   * the month at 1.
   */
  private readonly start = computed(() => (this.options().expiry || dayjs().format('YYYY-MM')).split('-'));
  /**
   * Two digits, so that a month matches the one cut from the start value: "05", not "5".
   */
  protected readonly months = Array.from({ length: 12 }, (_, at) => `${at + 1}`.padStart(2, '0'));
  /**
   * The current year comes on top of the given number: with 20 years, 2027 would give 21 entries,
   * 2027 to 2047.
   */
  protected readonly years = computed(() =>
    Array.from({ length: this.options().years + 1 }, (_, at) => `${dayjs().year() + at}`),
  );
  /**
   * Linked signals let the wheels overwrite the month and year, but start again from the options
   * when these give a new start value.
   */
  protected readonly month = linkedSignal(() => this.start()[1]!);
  protected readonly year = linkedSignal(() => this.start()[0]!);

  protected close(expiry?: string): void {
    void this.modals.dismiss(expiry);
  }
}
