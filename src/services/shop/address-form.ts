import { inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { PersonContact } from '@services/api/records/address';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ValidationProvider } from '@services/foundation/validation';
import { getDomicilioEspecifico } from './helper/address';

const SECOND_SURNAME = 'addressField1';

export type AddressForm = ReturnType<typeof addressForm>;

/** The form of an address, for `<address-fields>`. Call it in a constructor. */
export function addressForm() {
  const { maxLengthForms: most } = inject(GlobalVarsProvider);
  const rules = inject(ValidationProvider);
  const { required, minLength, maxLength } = Validators;
  const text = (...validators: ConstructorParameters<typeof FormControl>[1][]) =>
    new FormControl('', { nonNullable: true, validators: validators as never });
  const name = rules.validUserWithOutSpecialWithWhiteSpace;

  return new FormGroup({
    nickName: text(required, maxLength(most.nickName), noPath),
    firstName: text(required, name, maxLength(most.firstName)),
    lastName: text(required, name, maxLength(most.firstLastName)),
    apellidoMaterno: text(name, maxLength(most.secondLastName)),
    phone1: text(required, rules.validPhoneNumber, minLength(10), maxLength(10)),
    email1: text(required, rules.validEmail, maxLength(most.logonId)),
    calle: text(required, rules.validStreet, maxLength(most.calle)),
    numExt: text(required, rules.validNumberAndLetters, maxLength(most.numExt)),
    numInt: text(rules.validNumberAndLetters, maxLength(most.numInt)),
    zipCode: text(required, rules.validPhoneNumber, minLength(5), maxLength(most.zipCode)),
    colonia: text(required, rules.validStreet, maxLength(most.colonia)),
    state: text(required),
    city: text(required),
    country: text(),
  });
}

/** The address's name is a part of its path on the server, where these two lead elsewhere. */
const noPath = ({ value }: { value: unknown }) =>
  ['.', '..'].includes(String(value).trim()) ? { invalidNickName: true } : null;

/** What the form is filled with to edit an address. */
export function formValueOf(contact: PersonContact): ReturnType<AddressForm['getRawValue']> {
  const part = (name: Parameters<typeof getDomicilioEspecifico>[1]) => getDomicilioEspecifico(contact, name);
  return {
    nickName: contact.nickName,
    firstName: contact.firstName ?? '',
    lastName: contact.lastName ?? '',
    apellidoMaterno: contact.attributes?.find(({ key }) => key === SECOND_SURNAME)?.value ?? '',
    phone1: contact.phone1 ?? '',
    email1: contact.email1 ?? '',
    calle: part('calle'),
    numExt: part('numExt'),
    numInt: part('numInt'),
    zipCode: contact.zipCode ?? '',
    colonia: part('colonia'),
    state: contact.state ?? '',
    city: contact.city ?? '',
    country: contact.country ?? '',
  };
}

/** The address as the server takes it. What the form doesn't show of an edited one stays. */
export function contactOf(form: AddressForm, edited?: PersonContact | null): PersonContact {
  const { apellidoMaterno, calle, numExt, numInt, colonia, ...fields } = form.getRawValue();
  const others = (edited?.attributes ?? []).filter(({ key }) => key !== SECOND_SURNAME);
  return {
    ...fields,
    addressType: 'ShippingAndBilling',
    attributes: [...others, { key: SECOND_SURNAME, value: apellidoMaterno }],
    addressLine: [[calle, numExt, numInt].join('|'), colonia, getDomicilioEspecifico(edited, 'rfc')],
  };
}

const NUMBER = /^[A-Za-z0-9 ]+$/;

/** Whether an address from the book can be delivered to: older ones may lack what is asked for today. */
export function isDeliverable(contact: PersonContact): boolean {
  const [calle, numExt, numInt, colonia] = (['calle', 'numExt', 'numInt', 'colonia'] as const).map((part) =>
    getDomicilioEspecifico(contact, part).trim(),
  );
  return !!calle && !!colonia && NUMBER.test(numExt) && (!numInt || NUMBER.test(numInt));
}
