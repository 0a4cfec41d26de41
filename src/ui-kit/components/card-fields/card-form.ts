import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { ValidationProvider } from '@services/foundation/validation';

/** What a person types of a card. `cardExpiry` reads the picked expiry. */
export const cardForm = (rules: ValidationProvider) =>
  new FormGroup({
    numeroTarjeta: text(Validators.minLength(16)),
    titular: text(rules.validUserWithOutSpecialWithOutNumberWithWhiteSpace),
    fechaExpiracion: text(),
    cvv: securityCode(rules),
  });
export type CardForm = ReturnType<typeof cardForm>;

/** All that a saved card needs. */
export const securityCode = (rules: ValidationProvider) => text(Validators.maxLength(4), rules.validPhoneNumber);

const text = (...rules: ValidatorFn[]) =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, ...rules] });
