import { inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { Person } from '@services/api/records/person';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ValidationProvider, whenTyped } from '@services/foundation/validation';
import { dayOfBirth, secondLastName } from '@services/foundation/values';
import { placeControls, placeOf, withAddressLines } from '@services/shop/address-form';
import { customerNumberControls } from '@services/shop/customer-numbers';

export type PersonalData = ReturnType<ReturnType<typeof personalForm>['getRawValue']>;

const { required, maxLength, minLength } = Validators;

/** Returns a form with the customer's personal data. Call it in a constructor, because it injects services. */
export function personalForm(person: Person) {
  const { maxLengthForms: most } = inject(GlobalVarsProvider);
  const rules = inject(ValidationProvider);
  const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });
  const letters = rules.validUserWithOutSpecialWithWhiteSpace;

  const form = new FormGroup({
    firstName: text(required, whenTyped(letters, maxLength(most.firstName))),
    firstLastName: text(required, whenTyped(letters, maxLength(most.firstLastName))),
    secondLastName: text(whenTyped(letters, maxLength(most.secondLastName))),
    email1: text(required, rules.validEmail, maxLength(most.logonId)),
    phone1: text(required, minLength(most.phone1), maxLength(most.phone1), rules.validPhoneNumber),
    dateOfBirth: text(),
    gender: text(),
    talla: text(),
    ...placeControls(),
    ...customerNumberControls(),
  });

  const { attributes = [], gender = '' } = person;
  form.setValue({
    firstName: person.firstName ?? '',
    firstLastName: person.lastName ?? '',
    secondLastName: secondLastName(person) ?? '',
    email1: person.email1 ?? '',
    phone1: person.phone1 ?? '',
    dateOfBirth: dayOfBirth(person),
    gender: ['Male', 'Female'].includes(gender) ? gender : '',
    talla: attributes[0]?.pProfileAttrValue ?? '',
    ...placeOf(person),
    tarjetaClubKz: person.fax2 ?? '',
    numeroClienteKzVale: person.fax1 ?? '',
  });
  if (person.fax1) form.controls.numeroClienteKzVale.enable();
  return form;
}

/**
 * Returns the changed data with the field names of the commerce server. A birth date or gender that wasn't chosen in
 * the form keeps its old value.
 */
export function personUpdate(data: PersonalData, before: Person, numbers: Pick<Person, 'fax1' | 'fax2'>): object {
  const { firstLastName, secondLastName, talla, tarjetaClubKz: _, numeroClienteKzVale: __, ...others } = data;
  return {
    ...withAddressLines(others, before),
    lastName: firstLastName,
    attributes: [{ contactInfoAttrKey: AppConstants.ATTR_SECOND_LAST_NAME, contactInfoAttrValue: secondLastName }],
    dateOfBirth: data.dateOfBirth || before.dateOfBirth,
    gender: data.gender || before.gender,
    ...numbers,
    ...(talla && { x_userProfileField1: talla }),
  };
}
