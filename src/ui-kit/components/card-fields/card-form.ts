import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { ValidationProvider } from '@services/foundation/validation';

/** The form for `<card-fields>`. `cardExpiry` converts the value of `fechaExpiracion`. */
export const cardForm = (rules: ValidationProvider) =>
  new FormGroup({
    numeroTarjeta: text(Validators.minLength(16)),
    titular: text(rules.validUserWithOutSpecialWithOutNumberWithWhiteSpace),
    fechaExpiracion: text(),
    cvv: securityCode(rules),
  });
export type CardForm = ReturnType<typeof cardForm>;

/** The only field that a saved card needs. */
export const securityCode = (rules: ValidationProvider) => text(Validators.maxLength(4), rules.validPhoneNumber);

const text = (...rules: ValidatorFn[]) =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, ...rules] });
