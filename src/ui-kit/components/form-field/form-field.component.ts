import { booleanAttribute, Component, computed, contentChild, effect, input, signal } from '@angular/core';
import { NgControl } from '@angular/forms';
import { debounceTime, merge } from 'rxjs';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';

/** What to say of each rule that a value breaks. */
const REASONS: Record<string, string> = {
  required: 'campo-requerido',
  invalidEmail: 'el-campo-no-es-un-correo-valido',
  invalidPhoneNumber: 'numero-de-telefono-no-valido',
};
const PAUSE_MS = 1200;
const OTHER_REASON = 'el-campo-contiene-caracteres-no-permitidos';

/**
 * A field of a form: its label, the page's own input, and the reason why the value isn't taken. A refusal by the
 * servers is an error of the control whose value is the sentence to show: `setErrors({ server: '…' })`.
 *
 *     <form-field label="correo-electronico" [reasons]="{ minlength: '…' }"><input formControlName="logonId" /></form-field>
 */
@Component({
  selector: 'form-field',
  imports: [IconComponent, TranslatePipe],
  template: `<div class="field" [class.wrong]="reason()">
    <!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -- the page puts it in -->
    <label>
      <span
        >{{ label() | translate }}
        @if (optional()) {
          <small>(opcional)</small>
        }
      </span>
      <ng-content />
    </label>
    @if (reason(); as text) {
      <em role="alert"><app-icon name="alert" small />{{ text | translate }}</em>
    }
    @if (hint()) {
      <small>{{ hint() | translate }}</small>
    }
  </div>`,
  styles: `
    /* What is wrong is no part of the field's name. */
    label {
      display: contents;
      grid-template-columns: inherit;
    }
  `,
})
export class FormFieldComponent {
  readonly label = input.required<string>();
  readonly optional = input(false, { transform: booleanAttribute });
  /** Stands below the field. */
  readonly hint = input('');
  /** The sentences of this field's own rules, and of the form's rules that belong here, by the error's name. */
  readonly reasons = input<Record<string, string>>({});

  private readonly field = contentChild(NgControl);
  /** Controls are no signals: this counts what has happened to ours. */
  private readonly events = signal(0);
  /** A wrong value is told when the field is left, or when the typing pauses. */
  private readonly paused = signal(false);

  protected readonly reason = computed(() => {
    this.events();
    const control = this.field()?.control;
    if (!control?.touched && !(this.paused() && control?.value)) return null;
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
