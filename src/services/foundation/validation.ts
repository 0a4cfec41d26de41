import { Injectable } from '@angular/core';
import { type AbstractControl, type ValidationErrors, type ValidatorFn, Validators } from '@angular/forms';

/** A family of promotion codes. A cart accepts only one of them. */
export const PLYR_COUPON_PATTERN = /[PLYR]{1}[0-9]{1,5}/;

const EMAIL = /^([\w-.]+@([\w-]+\.)+[\w-]{2,})?$/;
const NUMBERS_AND_LETTERS = /^[A-Za-z0-9 ]*$/;
/** The letters of Spanish names, and the space between them. */
const LETTERS = 'A-Za-z áéíóúüÁÉÍÓÚÜñÑ';
const PASSWORD = /^(?=.*\d)(?=.*[A-Za-z])[A-Za-z0-9`@~!#$%^&*()_=+\\';:"/?>.<,-]+$/;

/** Returns a rule that a text must match the pattern. Values of other types are always valid. */
const matching =
  (pattern: RegExp, error: string) =>
  (control: Pick<AbstractControl, 'value'>): ValidationErrors | null =>
    typeof control.value !== 'string' || pattern.test(control.value) ? null : { [error]: true };

/**
 * Applies rules only to what the user types. The value that the form was filled with stays valid, because the servers
 * have already accepted it.
 */
export function whenTyped(...rules: ValidatorFn[]): ValidatorFn {
  let filledWith: unknown;
  const rule = Validators.compose(rules)!;
  return (control) => {
    if (control.pristine) filledWith = control.value;
    return control.value === filledWith ? null : rule(control);
  };
}

/** The validation rules of the app's form fields. */
@Injectable({ providedIn: 'root' })
export class ValidationProvider {
  readonly validEmail = matching(EMAIL, 'invalidEmail');
  readonly isValidPassword = matching(PASSWORD, 'invalidPassword');
  readonly validPhoneNumber = matching(/^[\d._-]*$/, 'invalidPhoneNumber');
  readonly validUserWithOutSpecialWithWhiteSpace = matching(
    new RegExp(`^[${LETTERS}0-9]*$`),
    'invalidUserWithOutSpecialWithWhiteSpace',
  );
  readonly validUserWithOutSpecialWithOutNumberWithWhiteSpace = matching(
    new RegExp(`^[${LETTERS}]*$`),
    'invalidUserWithOutSpecialWithOutNumberWithWhiteSpace',
  );
  readonly validStreet = matching(new RegExp(`^[${LETTERS}0-9.,]*$`), 'invalidStreet');
  readonly validNumberAndLetters = matching(NUMBERS_AND_LETTERS, 'invalidNumberAndLetters');

  /** The rules for a new password. Its repetition is checked by `matchingPasswords`. */
  readonly newPassword: ValidatorFn[] = [Validators.required, Validators.minLength(6), this.isValidPassword];

  matchingPasswords(first: string, second: string): ValidatorFn {
    return (group) => (group.get(first)?.value === group.get(second)?.value ? null : { mismatchedPasswords: true });
  }

  static validEmailString(text = ''): boolean {
    return EMAIL.test(text);
  }
}
