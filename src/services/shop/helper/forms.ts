import type { FormGroup } from '@angular/forms';

/** Shows or takes back an error that the form's own rules don't know, such as a server's. It stands alone. */
export function toggleErrorField(form: FormGroup, name: string, on: boolean, error = 'required'): void {
  const control = form.get(name);
  if (on) {
    control?.markAsTouched();
    control?.setErrors({ [error]: true });
  } else {
    control?.markAsUntouched();
    control?.updateValueAndValidity();
  }
}

export function toggleErrorRequired(form: FormGroup, name: string, on: boolean): void {
  toggleErrorField(form, name, on);
}

/** As `toggleErrorField`, but leaves the field's other errors standing. */
export function toggleErrorsField(form: FormGroup, name: string, on: boolean, error = 'required'): void {
  const control = form.get(name);
  if (!control) return;
  const { [error]: _, ...others } = control.errors ?? {};
  if (on) {
    control.markAsTouched();
    control.setErrors({ ...others, [error]: true });
  } else {
    control.markAsUntouched();
    control.updateValueAndValidity();
    if (Object.keys(others).length) control.setErrors({ ...control.errors, ...others });
  }
}
