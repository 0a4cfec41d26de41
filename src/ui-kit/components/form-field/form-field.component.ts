import { booleanAttribute, Component, computed, contentChild, effect, input, signal } from '@angular/core';
import { NgControl } from '@angular/forms';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** What to say of each rule that a value breaks. */
const REASONS: Record<string, string> = {
  required: 'campo-requerido',
  invalidEmail: 'el-campo-no-es-un-correo-valido',
  invalidPhoneNumber: 'numero-de-telefono-no-valido',
};
const OTHER_REASON = 'el-campo-contiene-caracteres-no-permitidos';

/**
 * A field of a form: its label, the page's own input, and the reason why the value isn't taken. A refusal by the
 * servers is an error of the control whose value is the sentence to show: `setErrors({ server: '…' })`.
 *
 *     <form-field label="correo-electronico" [reasons]="{ minlength: '…' }"><input formControlName="logonId" /></form-field>
 */
@Component({
  selector: 'form-field',
  imports: [TranslatePipe],
  template: `<!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -- the page puts it in -->
    <label class="field" [class.wrong]="reason()">
      <span
        >{{ label() | translate }}
        @if (optional()) {
          <small>(opcional)</small>
        }
      </span>
      <ng-content />
      @if (reason(); as text) {
        <em role="alert">{{ text | translate }}</em>
      }
    </label>`,
})
export class FormFieldComponent {
  readonly label = input.required<string>();
  readonly optional = input(false, { transform: booleanAttribute });
  /** The sentences of this field's own rules, by the error's name. */
  readonly reasons = input<Record<string, string>>({});

  private readonly field = contentChild(NgControl);
  /** Controls are no signals: this counts what has happened to ours. */
  private readonly events = signal(0);

  protected readonly reason = computed(() => {
    this.events();
    const control = this.field()?.control;
    const [error] = Object.entries((control?.touched && control.errors) || {});
    if (!error) return null;
    const [name, detail] = error;
    return typeof detail === 'string' ? detail : (this.reasons()[name] ?? REASONS[name] ?? OTHER_REASON);
  });

  constructor() {
    effect((onCleanup) => {
      const events = this.field()?.control?.events.subscribe(() => this.events.update((count) => count + 1));
      this.events.update((count) => count + 1);
      onCleanup(() => events?.unsubscribe());
    });
  }
}
