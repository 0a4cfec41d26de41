import { booleanAttribute, Component, computed, contentChild, effect, input, signal } from '@angular/core';
import { NgControl } from '@angular/forms';
import { debounceTime, merge } from 'rxjs';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FieldErrorComponent } from '../field-error/field-error.component';

/** Dictionary keys of the messages for common errors, by the name of the error. */
const REASONS: Record<string, string> = {
  required: 'campo-requerido',
  invalidEmail: 'el-campo-no-es-un-correo-valido',
  invalidPhoneNumber: 'numero-de-telefono-no-valido',
};
const PAUSE_MS = 1200;
const OTHER_REASON = 'el-campo-contiene-caracteres-no-permitidos';

/**
 * A form field: its label, the page's own input, and an error message when the value is invalid. To show an error from
 * the servers, set the message itself on the control: `setErrors({ server: '…' })`.
 *
 *     <form-field label="correo-electronico" [reasons]="{ minlength: '…' }"><input formControlName="logonId" /></form-field>
 */
@Component({
  selector: 'form-field',
  imports: [FieldErrorComponent, TranslatePipe],
  template: `<div class="field" [class.wrong]="reason()">
    <!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -- the page adds the input -->
    <label>
      <span
        >{{ label() | translate }}{{ marked() ? '*' : '' }}
        @if (optional()) {
          <small>(opcional)</small>
        }
      </span>
      <ng-content />
    </label>
    @if (reason(); as text) {
      <em field-error role="alert">{{ text | translate }}</em>
    }
    @if (hint()) {
      <small>{{ hint() | translate }}</small>
    }
  </div>`,
  styles: `
    /*
     * The error message stands outside the label, so that it isn't read aloud as a part of it. Without a box of its
     * own, the label's content is laid out beside the message.
     */
    label {
      display: contents;
      grid-template-columns: inherit;
    }
  `,
})
export class FormFieldComponent {
  readonly label = input.required<string>();
  /** Adds a star to the label, for pages that explain it as "required". */
  readonly marked = input(false, { transform: booleanAttribute });
  readonly optional = input(false, { transform: booleanAttribute });
  /** A text below the field. */
  readonly hint = input('');
  /**
   * Messages for the errors of this field, by the name of the error. Errors of the whole form are shown here too when
   * they are listed.
   */
  readonly reasons = input<Record<string, string>>({});

  private readonly field = contentChild(NgControl);
  /** A control is not a signal. This number changes with each of its events, so that `reason` is computed again. */
  private readonly events = signal(0);
  /** Typing has paused. The error of a typed value is shown then, or when the field is left. */
  private readonly paused = signal(false);

  protected readonly reason = computed(() => {
    this.events();
    const control = this.field()?.control;
    if (!control?.touched && !(control?.value && (control.pristine || this.paused()))) return null;
    const ofForm = Object.entries(control.parent?.errors ?? {}).filter(([name]) => name in this.reasons());
    const [error] = [...Object.entries(control.errors ?? {}), ...ofForm];
    if (!error) return null;
    const [name, detail] = error;
    return typeof detail === 'string' ? detail : (this.reasons()[name] ?? REASONS[name] ?? OTHER_REASON);
  });

  constructor() {
    effect((onCleanup) => {
      const control = this.field()?.control;
      if (!control) return;
      const events = merge(control.events, control.parent?.events ?? []).subscribe(() => this.count());
      events.add(control.valueChanges.pipe(debounceTime(PAUSE_MS)).subscribe(() => this.paused.set(control.dirty)));
      this.count();
      onCleanup(() => events.unsubscribe());
    });
  }

  private count(): void {
    this.events.update((count) => count + 1);
  }
}
