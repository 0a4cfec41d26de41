import { booleanAttribute, Component, computed, inject, Injector, input, signal } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR, NgControl } from '@angular/forms';
import { TranslateProvider } from '@services/foundation/translate';
import { cardExpiry } from '@services/foundation/values';
import { DATE_FORMAT_YMD, formatDate } from '../../formats';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FieldErrorComponent } from '../field-error/field-error.component';
import { IconComponent } from '../icon/icon.component';
import { type PickerItem, Pickers } from '../picker/pickers';

type Value = PickerItem['value'];

/**
 * A form control whose value is picked: from a list, as a date that isn't in the future ("YYYY-MM-DD"), or as the
 * expiry of a card ("YYYY-MM").
 *
 *     <form-field label="talla"><pick formControlName="talla" title="tallas" [items]="sizes" /></form-field>
 *     <form-field label="fecha-de-nacimiento"><pick formControlName="dateOfBirth" date /></form-field>
 *     <form-field label="vencimiento"><pick formControlName="expiry" expiry /></form-field>
 *     <div class="picks"><pick formControlName="colonia" label="colonia" [items]="place()?.neighbourhoods ?? []" /></div>
 */
@Component({
  selector: 'pick',
  imports: [FieldErrorComponent, IconComponent, TranslatePipe],
  template: `<button
      type="button"
      class="pick"
      [attr.aria-description]="text()"
      [disabled]="disabled() || !(date() || expiry() || choices().length)"
      (click)="open()"
    >
      @if (label()) {
        <span
          >{{ label() | translate }}<ng-content />{{ marked() ? '*' : '' }}
          @if (optional()) {
            <small>(opcional)</small>
          }
        </span>
      }
      <span [class.none]="!text()">{{ text() || (placeholder() | translate) }}</span>
      <app-icon name="down" small />
    </button>
    @if (isMissing()) {
      <em field-error role="alert">{{ 'campo-requerido' | translate }}</em>
    }`,
  styles: `
    :host {
      display: block;
    }
    .pick small {
      color: var(--ink-2);
      font-size: inherit;
      font-weight: var(--regular);
    }
  `,
  // Otherwise the browser shows the key as a tooltip.
  host: { '[attr.title]': 'null' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: PickComponent, multi: true }],
})
export class PickComponent implements ControlValueAccessor {
  /** The choices: texts, or values with their texts. */
  readonly items = input<readonly (string | PickerItem)[]>([]);
  readonly date = input(false, { transform: booleanAttribute });
  readonly expiry = input(false, { transform: booleanAttribute });
  /** The last day that can be picked; today by default. */
  readonly latest = input<Date>();
  /** A label inside the button, for use without `<form-field>`. The element's own content continues it. */
  readonly label = input('');
  /** Adds a star to this label, as `<form-field>` does. */
  readonly marked = input(false, { transform: booleanAttribute });
  readonly optional = input(false, { transform: booleanAttribute });
  /** Shows an error when the value is missing, for use without `<form-field>`. */
  readonly needed = input(false, { transform: booleanAttribute });
  /** The title of the sheet; the label by default. */
  readonly title = input('');

  readonly placeholder = input('selecciona-uno');

  private readonly injector = inject(Injector);
  private readonly pickers = inject(Pickers);
  private readonly translate = inject(TranslateProvider);

  private readonly value = signal<Value>(null);
  protected readonly disabled = signal(false);
  protected readonly wasOpened = signal(false);
  protected readonly choices = computed(() =>
    this.items().map((item) => (typeof item === 'string' ? { text: item, value: item } : item)),
  );
  protected readonly text = computed(() => {
    const value = this.value();
    if (this.date()) return value && formatDate(`${value}T00:00`);
    if (this.expiry()) return value && cardExpiry(String(value)).text;
    return this.choices().find((item) => item.value === value)?.text ?? value;
  });

  /** Not a computed signal, because the page can mark the control as touched. */
  protected isMissing(): boolean {
    if (!this.needed() || this.text() || !this.choices().length) return false;
    return this.wasOpened() || !!this.injector.get(NgControl, null, { self: true })?.touched;
  }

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
    if (picked !== undefined && picked !== this.value()) {
      this.value.set(picked);
      this.changed(picked);
    }
    this.wasOpened.set(true);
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
    const latest = formatDate(this.latest() ?? new Date(), DATE_FORMAT_YMD);
    const date = await this.pickers.date({
      title: this.translate.instant(this.title() || this.label() || 'seleccionar'),
      accept: this.translate.instant('seleccionar'),
      cancel: this.translate.instant('cancelar'),
      date: String(this.value() || latest),
      latest,
      years: 120,
    });
    return date ?? undefined;
  }
  private async pickExpiry(): Promise<Value | undefined> {
    const thisYear = new Date().getFullYear();
    const years = Number(this.translate.instant('years-to-expiration-card')) || 20;
    const expiry = await this.pickers.date({
      title: this.translate.instant('fecha-de-expiracion'),
      accept: this.translate.instant('aceptar'),
      cancel: this.translate.instant('cancelar'),
      date: String(this.value() || formatDate(new Date(), 'YYYY-MM')),
      latest: `${thisYear + years}-12`,
      years: years + 1,
    });
    return expiry ?? undefined;
  }
}
