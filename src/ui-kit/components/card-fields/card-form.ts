import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { ValidationProvider } from '@services/foundation/validation';

/** The form for `<card-fields>`. `cardExpiry` converts the value of `fechaExpiracion`. */
export const cardForm = (rules: ValidationProvider) =>
  formWith(rules.validUserWithOutSpecialWithOutNumberWithWhiteSpace, securityCode(rules));
/** The same, but the holder's name may contain digits. */
export const anyNameCardForm = (rules: ValidationProvider, longestCode?: number) =>
  formWith(rules.validUserWithOutSpecialWithWhiteSpace, securityCode(rules, longestCode));
/** The same for cards whose security code has at most three digits. */
export const shortCodeCardForm = (rules: ValidationProvider) => anyNameCardForm(rules, 3);
export type CardForm = ReturnType<typeof cardForm>;

/** The only field that a saved card needs. */
export const securityCode = (rules: ValidationProvider, longest = 4) =>
  text(Validators.maxLength(longest), rules.validPhoneNumber);

const formWith = (holderRule: ValidatorFn, cvv: FormControl<string>) =>
  new FormGroup({
    numeroTarjeta: text(Validators.minLength(16)),
    titular: text(holderRule),
    fechaExpiracion: text(),
    cvv,
  });

const text = (...rules: ValidatorFn[]) =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, ...rules] });
