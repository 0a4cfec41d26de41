import { Component, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { TrimValueDirective } from '../../directives/trim-value.directive';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FormFieldComponent } from '../form-field/form-field.component';

/** The field for the digits on the back of a card. */
@Component({
  selector: 'security-code',
  imports: [FormFieldComponent, ReactiveFormsModule, TranslatePipe, TrimValueDirective],
  // A code that is too long has no message: the text below the field says how long it is
  template: `<form-field [label]="label()" [reasons]="{ invalidPhoneNumber: 'caracteres-no-validos', maxlength: '' }">
    <span class="box">
      <input type="tel" [formControl]="control()" maxlength="4" autocomplete="new-password" />
      <img [src]="'cvv-tarjeta-url' | translate" alt="" />
    </span>
    <small>{{ '3-numeros-dorso-tarjeta' | translate }}</small>
  </form-field>`,
  styles: `
    /* Hides the digits as in a password field, but keeps the number keypad of type "tel" */
    input {
      -webkit-text-security: disc;
    }
  `,
})
export class SecurityCodeComponent {
  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
}
