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
  accept: string;
  cancel: string;
  date: Date;
  maxDate?: Date;
}

export interface ExpiryPickerOptions {
  title: string;
  accept: string;
  cancel: string;
  /** Such as "2027-05"; the current month by default. */
  expiry?: string | null;
  /** How many years after the current one can be picked. */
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

  async date(options: DatePickerOptions): Promise<Date | null> {
    const { DatePickerComponent } = await import('./date-picker.component');
    return this.open<Date>(DatePickerComponent, options);
  }

  /** Returns the expiry of a card, such as "2027-05". */
  async expiry(options: ExpiryPickerOptions): Promise<string | null> {
    const { ExpiryPickerComponent } = await import('./expiry-picker.component');
    return this.open<string>(ExpiryPickerComponent, options);
  }

  private async open<T>(component: Type<unknown>, options: object): Promise<T | null> {
    const sheet = await this.modals.create({ component, componentProps: { options }, cssClass: 'sheet-auto' });
    await sheet.present();
    return (await sheet.onDidDismiss<T>()).data ?? null;
  }
}
