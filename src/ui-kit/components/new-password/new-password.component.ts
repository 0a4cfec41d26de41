/*
 * Binds two controls of the page's form to two password inputs, each with a button that has the
 * `password-eye` attribute, and gives each field the texts for its errors. The controls belong to
 * the page: nothing here creates or validates them, so the rules must already be on them.
 */
import { Component, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PasswordEyeComponent } from '../password-eye/password-eye.component';

/**
 * The fields for a new password and its repetition. Their controls need the rules `newPassword` and `matchingPasswords`
 * of `ValidationProvider`.
 */
@Component({
  selector: 'new-password',
  imports: [FormFieldComponent, PasswordEyeComponent, ReactiveFormsModule],
  template: `
    <form-field [label]="label()" [hint]="hint()" [reasons]="rules">
      <span class="box">
        <input type="password" autocomplete="new-password" [formControl]="first()" />
        <button password-eye aria-label="Mostrar contraseña"></button>
      </span>
    </form-field>
    <form-field [label]="labelAgain()" [reasons]="{ mismatchedPasswords: 'las-contrasenas-no-coinciden' }">
      <span class="box">
        <input type="password" autocomplete="new-password" [formControl]="again()" />
        <button password-eye aria-label="Mostrar contraseña"></button>
      </span>
    </form-field>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class NewPasswordComponent {
  readonly first = input.required<FormControl<string>>();
  readonly again = input.required<FormControl<string>>();
  readonly label = input('escribe-tu-nueva-contrasena');
  readonly labelAgain = input('confirma-tu-nueva-contrasena');
  /**
   * Goes to the first field only.
   */
  readonly hint = input('');

  /**
   * The keys are the names of validation errors, the values translation keys. The limits of 6 and
   * 30 are only wording here; they must agree with the validators on the control.
   */
  protected readonly rules = {
    minlength: 'la-longitud-debe-de-ser-al-menos-6-caracteres',
    maxlength: 'la-longitud-debe-de-ser-de-hasta-30-caracteres',
    invalidPassword: 'la-contrasena-debe-tener-minimo-1-letra-1-numero',
  };
}
