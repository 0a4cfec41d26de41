import { inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { Person } from '@services/api/records/person';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ValidationProvider } from '@services/foundation/validation';
import { dayOfBirth, secondLastName } from '@services/foundation/values';

const { required, requiredTrue, maxLength, minLength, pattern } = Validators;

/**
 * Returns the form for a new club account, filled in with what is known about the person. Call it in a constructor,
 * because it injects services.
 */
export function registrationForm(person: Partial<Person>) {
  const { maxLengthForms: most } = inject(GlobalVarsProvider);
  const rules = inject(ValidationProvider);
  const text = (value: string | undefined, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  const letters = rules.validUserWithOutSpecialWithOutNumberWithWhiteSpace;

  return new FormGroup(
    {
      firstName: text(person.firstName, required, letters, maxLength(most.firstName)),
      firstLastName: text(person.lastName, required, letters, maxLength(most.firstLastName)),
      secondLastName: text(secondLastName(person), letters, maxLength(most.secondLastName)),
      phone1: text(person.phone1, required, minLength(10), maxLength(10), rules.validPhoneNumber),
      dateOfBirth: text(dayOfBirth(person), required),
      email1: text(person.logonId, required, rules.validEmail, maxLength(most.logonId)),
      zipCode: text(person.zipCode, required, pattern(/^\d*$/), minLength(5), maxLength(5)),
      logonPassword: text('', ...rules.newPassword, maxLength(30)),
      logonPasswordVerify: text('', required),
      gender: text('', required),
      terms: new FormControl(false, { nonNullable: true, validators: [requiredTrue] }),
    },
    rules.matchingPasswords('logonPassword', 'logonPasswordVerify'),
  );
}

export type ClubRegistrationData = Omit<ReturnType<ReturnType<typeof registrationForm>['getRawValue']>, 'terms'>;

/** Returns the latest birth date that is allowed, because members of the club must be adults. */
export function latestBirthday(today = new Date()): Date {
  return new Date(today.getFullYear() - 18, today.getMonth(), today.getDate() - 1);
}
