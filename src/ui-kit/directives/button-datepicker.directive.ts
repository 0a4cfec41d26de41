import { DestroyRef, Directive, inject, input, output } from '@angular/core';
import { Pickers } from '../components/picker/pickers';
import { DATE_FORMAT_DMY, formatDate } from '../formats';

export interface DatepickerOptions {
  /** Where the picker starts. It writes the chosen date here. */
  date?: Date | string | number | null;
  /** Today when it isn't set: later dates can't be chosen. */
  maxDate?: Date | string | number | null;
  okText?: string;
  cancelText?: string;
}

export type DatepickerAnswer = { date: Date; dateFormat: string; error: false } | { error: true };

/** A tap opens a date picker. */
@Directive({ selector: '[button-datepicker]', host: { '(click)': 'open()' } })
export class ButtonDatepickerDirective {
  readonly options = input<DatepickerOptions>({});
  /** An error means that no date was chosen. */
  readonly outDate = output<DatepickerAnswer>();

  private readonly pickers = inject(Pickers);
  private readonly lifetime = inject(DestroyRef);
  private isOpen = false;

  protected async open(): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    const options = this.options();
    const date = await this.pickers
      .date({
        accept: options.okText ?? 'Seleccionar',
        cancel: options.cancelText ?? 'Cancelar',
        date: new Date(options.date || Date.now()),
        maxDate: new Date(options.maxDate || Date.now()),
      })
      .catch(() => null);
    this.isOpen = false;
    if (this.lifetime.destroyed) return;
    if (date) options.date = date;
    this.outDate.emit(date ? { date, dateFormat: formatDate(date, DATE_FORMAT_DMY), error: false } : { error: true });
  }
}
