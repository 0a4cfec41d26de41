import { inject, Injectable, type Type } from '@angular/core';
import { ModalController } from '@services/foundation/overlays';

export interface PickerItem {
  text: string;
  value: string | number | null;
}

export interface ListPickerOptions<T extends PickerItem> {
  title: string;
  cancel: string;
  items: T[];
  /** The value of the item that is marked as the current one. */
  selectedValue?: PickerItem['value'];
}

export interface DatePickerOptions {
  title: string;
  accept: string;
  cancel: string;
  /** The date that is shown first. "1991-04-18" lets a day be picked, "2027-05" only a month and a year. */
  date: string;
  /** The last date that can be picked. */
  latest: string;
  /** How many years can be picked, up to the latest one. */
  years: number;
}

/** Sheets at the bottom of the screen to pick a value. They return null when the user cancels. */
@Injectable({ providedIn: 'root' })
export class Pickers {
  private readonly modals = inject(ModalController);

  async fromList<T extends PickerItem>(options: ListPickerOptions<T>): Promise<T | null> {
    const { ListPickerComponent } = await import('./list-picker.component');
    return this.open<T>(ListPickerComponent, options);
  }

  /** Returns the date in the form of `options.date`. */
  async date(options: DatePickerOptions): Promise<string | null> {
    const { DatePickerComponent } = await import('./date-picker.component');
    return this.open<string>(DatePickerComponent, options);
  }

  private async open<T>(component: Type<unknown>, options: object): Promise<T | null> {
    const sheet = await this.modals.create({ component, componentProps: { options }, cssClass: 'sheet-auto' });
    await sheet.present();
    return (await sheet.onDidDismiss<T>()).data ?? null;
  }
}
