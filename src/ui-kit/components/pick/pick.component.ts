import { booleanAttribute, Component, computed, inject, Injector, input, signal } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR, NgControl } from '@angular/forms';
import { TranslateProvider } from '@services/foundation/translate';
import { cardExpiry } from '@services/foundation/values';
import { DATE_FORMAT_YMD, formatDate } from '../../formats';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { type PickerItem, Pickers } from '../picker/pickers';

type Value = PickerItem['value'];

/**
 * A form's control whose value is picked: from a list, a date that isn't in the future, as "YYYY-MM-DD", or a card's
 * expiry, as "YYYY-MM".
 *
 *     <form-field label="talla"><pick formControlName="talla" title="tallas" [items]="sizes" /></form-field>
 *     <form-field label="fecha-de-nacimiento"><pick formControlName="dateOfBirth" date /></form-field>
 *     <form-field label="vencimiento"><pick formControlName="expiry" expiry /></form-field>
 *     <div class="picks"><pick formControlName="colonia" label="colonia" [items]="place()?.neighbourhoods ?? []" /></div>
 */
@Component({
  selector: 'pick',
  imports: [IconComponent, TranslatePipe],
  template: `<button
      type="button"
      class="pick"
      [attr.aria-description]="text()"
      [disabled]="disabled() || !(date() || expiry() || choices().length)"
      (click)="open()"
    >
      @if (label()) {
        <span
          >{{ label() | translate }}
          @if (optional()) {
            <small>(opcional)</small>
          }
        </span>
      }
      <span [class.none]="!text()">{{ text() || (placeholder() | translate) }}</span>
      <app-icon name="down" small />
    </button>
    @if (needed() && reason(); as text) {
      <em role="alert"><app-icon name="alert" small />{{ text | translate }}</em>
    }`,
  styles: `
    :host {
      display: block;
    }
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: PickComponent, multi: true }],
})
export class PickComponent implements ControlValueAccessor {
  /** Words, or values with their words. */
  readonly items = input<readonly (string | PickerItem)[]>([]);
  readonly date = input(false, { transform: booleanAttribute });
  readonly expiry = input(false, { transform: booleanAttribute });
  /** The last day that can be picked; today when it isn't set. */
  readonly latest = input<Date>();
  /** Stands in the button, where no label is above it. */
  readonly label = input('');
  readonly optional = input(false, { transform: booleanAttribute });
  /** Says so when it is left empty or its value isn't taken, where no `<form-field>` does. */
  readonly needed = input(false, { transform: booleanAttribute });
  /** The sentences of this control's own rules, by the error's name. */
  readonly reasons = input<Record<string, string>>({});
  /** Of the list; the label when it isn't set. */
  readonly title = input('');

  /** Stands where nothing is picked yet. */
  readonly placeholder = input('selecciona-uno');

  private readonly injector = inject(Injector);
  private readonly pickers = inject(Pickers);
  private readonly translate = inject(TranslateProvider);

  private readonly value = signal<Value>(null);
  protected readonly disabled = signal(false);
  protected readonly left = signal(false);
  protected readonly choices = computed(() =>
    this.items().map((item) => (typeof item === 'string' ? { text: item, value: item } : item)),
  );
  protected readonly text = computed(() => {
    const value = this.value();
    if (this.date()) return value && formatDate(`${value}T00:00`);
    if (this.expiry()) return value && cardExpiry(String(value)).text;
    return this.choices().find((item) => item.value === value)?.text ?? value;
  });

  protected readonly reason = computed(() => {
    if (!this.text()) return this.left() && 'campo-requerido';
    // What the servers offer to pick may break a rule too
    const [error] = Object.keys(this.injector.get(NgControl, null, { self: true })?.errors ?? {});
    return error && (this.reasons()[error] ?? 'el-campo-contiene-caracteres-no-permitidos');
  });

  private isOpen = false;
  private changed = (_: Value) => {};
  private touched = () => {};

  writeValue(value: Value): void {
    this.value.set(value);
  }
  registerOnChange(changed: (value: Value) => void): void {
    this.changed = changed;
  }
  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }
  setDisabledState(disabled: boolean): void {
    this.disabled.set(disabled);
  }

  protected async open(): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    const picked = await this.pick().finally(() => (this.isOpen = false));
    if (picked !== undefined) {
      this.value.set(picked);
      this.changed(picked);
    }
    this.left.set(true);
    this.touched();
  }

  private pick(): Promise<Value | undefined> {
    if (this.date()) return this.pickDate();
    return this.expiry() ? this.pickExpiry() : this.pickItem();
  }
  private async pickItem(): Promise<Value | undefined> {
    const item = await this.pickers.fromList({
      title: this.translate.instant(this.title() || this.label() || 'seleccionar'),
      cancel: this.translate.instant('cancelar'),
      selectedValue: this.value(),
      items: this.choices(),
    });
    return item?.value;
  }
  private async pickDate(): Promise<Value | undefined> {
    const value = this.value();
    const date = await this.pickers.date({
      accept: this.translate.instant('seleccionar'),
      cancel: this.translate.instant('cancelar'),
      date: value ? new Date(`${value}T00:00`) : (this.latest() ?? new Date()),
      maxDate: this.latest() ?? new Date(),
    });
    return date ? formatDate(date, DATE_FORMAT_YMD) : undefined;
  }
  private async pickExpiry(): Promise<Value | undefined> {
    const expiry = await this.pickers.expiry({
      title: this.translate.instant('fecha-de-expiracion'),
      accept: this.translate.instant('aceptar'),
      cancel: this.translate.instant('cancelar'),
      expiry: this.value() as string | null,
      years: Number(this.translate.instant('years-to-expiration-card')) || 20,
    });
    return expiry ?? undefined;
  }
}
