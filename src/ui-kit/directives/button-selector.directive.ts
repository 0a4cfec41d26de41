/*
 * Turns a tap on its element into a choice from a list. It hands copies of the items to the
 * picker, waits for the answer, writes the chosen value back into the caller's own options object
 * and then emits the chosen item. A flag ignores further taps while a list is open.
 */
import { booleanAttribute, DestroyRef, Directive, inject, input, output } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { type PickerItem, Pickers } from '../components/picker/pickers';

export interface SelectorOptions<T extends PickerItem = PickerItem> {
  title?: string;
  items?: T[];
  /** The current value. The directive changes it when the user chooses another one. */
  selectedValue?: T['value'];
}

/** A tap opens a list to choose from. */
@Directive({ selector: '[button-selector]', host: { '(click)': 'open()' } })
export class ButtonSelectorDirective<T extends PickerItem> {
  readonly options = input<SelectorOptions<T>>({});
  /** Emits null when the user cancels. */
  readonly emitOnCancel = input(false, { transform: booleanAttribute });
  readonly upper = input(false, { transform: booleanAttribute });
  readonly selectedValue = output<T | null>();

  private readonly pickers = inject(Pickers);
  private readonly dictionary = inject(TranslateProvider);
  private readonly lifetime = inject(DestroyRef);
  private isOpen = false;

  protected async open(): Promise<void> {
    const options = this.options();
    if (this.isOpen || !options.items?.length) return;
    this.isOpen = true;
    // The items are copied, so capitals for the picker (chica becomes CHICA) leave the caller's
    // texts alone. A picker that fails counts as a cancel.
    const chosen = await this.pickers
      .fromList({
        title: options.title ?? this.dictionary.instant('seleccionar'),
        cancel: this.dictionary.instant('cancelar'),
        selectedValue: options.selectedValue,
        items: options.items.map((item) => ({ ...item, text: this.upper() ? item.text.toUpperCase() : item.text })),
      })
      .catch(() => null);
    this.isOpen = false;
    // The screen can go away while the list is open, and Angular throws when a destroyed directive
    // emits.
    if (this.lifetime.destroyed) return;
    if (chosen) options.selectedValue = chosen.value;
    if (chosen || this.emitOnCancel()) this.selectedValue.emit(chosen);
  }
}
