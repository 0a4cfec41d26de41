import { inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { Person } from '@services/api/records/person';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ValidationProvider, whenTyped } from '@services/foundation/validation';
import { dayOfBirth, secondLastName, withSurname } from '@services/foundation/values';
import { changesIn, placeControls, placeOf, withAddressLines } from '@services/shop/address-form';
import { customerNumberControls } from '@services/shop/customer-numbers';

export type PersonalForm = ReturnType<typeof personalForm>;

const { required, maxLength, minLength } = Validators;

/** Creates the form for the customer's personal data. Call it in a constructor, because it injects services. */
export function personalForm() {
  const { maxLengthForms: most } = inject(GlobalVarsProvider);
  const rules = inject(ValidationProvider);
  const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });
  const letters = rules.validUserWithOutSpecialWithWhiteSpace;

  return new FormGroup({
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
}

/** The required fields, with the dictionary keys of their labels. The state follows from the postal code. */
const REQUIRED = {
  firstName: 'nombres',
  firstLastName: 'apellido-paterno',
  email1: 'correo-electronico',
  phone1: 'telefono',
  calle: 'calle',
  numExt: 'numero-exterior',
  zipCode: 'codigo-postal',
  colonia: 'colonia',
  city: 'ciudad',
  numeroClienteKzVale: 'numero-de-cliente',
};

/** Returns the labels of the fields that must still be filled in or corrected. */
export const missingIn = ({ controls }: PersonalForm): string[] =>
  Object.entries(REQUIRED).flatMap(([name, label]) => (controls[name as keyof typeof REQUIRED].invalid ? label : []));

export function fillIn(form: PersonalForm, person: Person): void {
  const { attributes = [], gender = '' } = person;
  form.reset({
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
  const { numeroClienteKzVale } = form.controls;
  if (person.fax1) numeroClienteKzVale.enable();
  else numeroClienteKzVale.disable();
}

/**
 * Returns what the customer has changed, with the field names of the commerce server. `now` is their record there: a
 * list is sent as a whole, with what is already in it.
 */
export function personUpdate(form: PersonalForm, now: Person): Partial<Person> & { x_userProfileField1?: string } {
  const { firstLastName, secondLastName, talla, tarjetaClubKz, numeroClienteKzVale, ...others } = changesIn(form, now);
  return {
    ...('calle' in others ? withAddressLines(others as Required<typeof others>, now) : others),
    lastName: firstLastName,
    attributes: secondLastName === undefined ? undefined : attributesWith(secondLastName, talla, now),
    x_userProfileField1: talla,
    fax1: numeroClienteKzVale,
    fax2: tarjetaClubKz,
  };
}

/** Returns the list with the second surname. Its first entry also holds the shoe size. */
function attributesWith(surname: string, size: string | undefined, now: Person) {
  const [first, ...rest] = withSurname(now.attributes, surname);
  return [{ ...first, pProfileAttrValue: size ?? first.pProfileAttrValue }, ...rest];
}
