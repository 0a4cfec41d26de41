import { Component, computed, CUSTOM_ELEMENTS_SCHEMA, inject, input, linkedSignal } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-datetime.js';
import { ModalController } from '@services/foundation/overlays';
import dayjs from 'dayjs';
import type { DatePickerOptions } from './pickers';

defineCustomElement();

@Component({
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <ion-datetime
      presentation="date"
      preferWheel
      size="cover"
      locale="es-MX"
      [value]="chosen()"
      [max]="max()"
      (ionChange)="chosen.set($any($event).detail.value)"
    />
    <button class="btn wide" (click)="accept()">{{ options().accept }}</button>
    <button class="btn soft wide" (click)="close()">{{ options().cancel }}</button>
  `,
  styleUrl: './picker.css',
})
export class DatePickerComponent {
  readonly options = input.required<DatePickerOptions>();

  private readonly modals = inject(ModalController);

  protected readonly max = computed(() => {
    const { maxDate } = this.options();
    return maxDate && dayjs(maxDate).format('YYYY-MM-DD');
  });
  protected readonly chosen = linkedSignal(() => dayjs(this.options().date).format('YYYY-MM-DD'));

  protected accept(): void {
    this.close(dayjs(this.chosen()).toDate());
  }
  protected close(date?: Date): void {
    void this.modals.dismiss(date);
  }
}
