import { inject } from '@angular/core';
import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { PersonContact } from '@services/api/records/address';
import type { Person } from '@services/api/records/person';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { ValidationProvider, whenTyped } from '@services/foundation/validation';
import { secondLastName } from '@services/foundation/values';
import { getDomicilioEspecifico, nameOf } from './address';

const SECOND_SURNAME = AppConstants.ATTR_SECOND_LAST_NAME;

export type AddressForm = ReturnType<typeof addressForm>;
export type PlaceControls = ReturnType<typeof placeControls>;

const { required, minLength, maxLength } = Validators;
const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** Creates the controls for `<place-fields>`: the address without the recipient. Call it in a constructor. */
export function placeControls() {
  const { maxLengthForms: most } = inject(GlobalVarsProvider);
  const rules = inject(ValidationProvider);
  return {
    calle: text(required, whenTyped(rules.validStreet, maxLength(most.calle))),
    numExt: text(required, whenTyped(rules.validNumberAndLetters, maxLength(most.numExt))),
    numInt: text(whenTyped(rules.validNumberAndLetters, maxLength(most.numInt))),
    zipCode: text(required, rules.validPhoneNumber, minLength(5), maxLength(most.zipCode)),
    colonia: text(required),
    state: text(required),
    city: text(required),
    country: text(),
  };
}
type Place = { [field in keyof PlaceControls]: string };
const STREET = ['calle', 'numExt', 'numInt', 'zipCode', 'colonia'];
/** The form corrects these by itself: they follow from the postal code. */
const TOWN = ['state', 'city', 'country'];

/**
 * Creates the form for `<address-fields>`, with what the customer has typed for a new address before. Call it in a
 * constructor.
 */
export function addressForm() {
  const { maxLengthForms: most, person } = inject(GlobalVarsProvider);
  const rules = inject(ValidationProvider);
  const name = rules.validUserWithOutSpecialWithWhiteSpace;

  const form = new FormGroup({
    nickName: text(required, maxLength(most.nickName), noPath),
    firstName: text(required, whenTyped(name, maxLength(most.firstName))),
    lastName: text(required, whenTyped(name, maxLength(most.firstLastName))),
    apellidoMaterno: text(whenTyped(name, maxLength(most.secondLastName))),
    phone1: text(required, rules.validPhoneNumber, minLength(10), maxLength(10)),
    email1: text(required, rules.validEmail, maxLength(most.logonId)),
    ...placeControls(),
  });
  if (person?.typedAddress) form.setValue(valuesOf(person.typedAddress));
  return form;
}

/** The name of an address is part of its URL on the server, where "." and ".." would lead to another path. */
const noPath = ({ value }: { value: unknown }) =>
  ['.', '..'].includes(String(value).trim()) ? { invalidNickName: true } : null;

/** Fills in an address to edit, and marks what is missing: older addresses lack fields that are required today. */
export function fillIn(form: AddressForm, contact: PersonContact): void {
  form.setValue({ ...valuesOf(contact), nickName: nameOf(contact) });
  form.markAllAsTouched();
}

const valuesOf = (contact: PersonContact) => ({
  nickName: contact.nickName,
  firstName: contact.firstName ?? '',
  lastName: contact.lastName ?? '',
  apellidoMaterno: secondLastName(contact) ?? '',
  phone1: contact.phone1 ?? '',
  email1: contact.email1 ?? '',
  ...placeOf(contact),
});

/**
 * Returns the values that have changed in the form. Only these may be saved, because another phone may have changed the
 * others in the meantime: `now` is what the servers have stored. An address changes as a whole: a new street isn't in the
 * old town.
 */
export function changesIn<T extends Record<string, AbstractControl>>(form: FormGroup<T>, now: { zipCode?: string }) {
  let changed = Object.keys(form.controls).filter((name) => form.controls[name]!.dirty);
  if (changed.some((name) => STREET.includes(name))) changed.push(...STREET, ...TOWN);
  else if (now.zipCode !== form.controls['zipCode']!.value) changed = changed.filter((name) => !TOWN.includes(name));
  const values = Object.entries(form.getRawValue()).filter(([name]) => changed.includes(name));
  return Object.fromEntries(values) as Partial<ReturnType<typeof form.getRawValue>>;
}

/** Returns the form's values for the address without the recipient. */
export function placeOf(address: PersonContact | Person): Place {
  const part = (name: Parameters<typeof getDomicilioEspecifico>[1]) => getDomicilioEspecifico(address, name);
  return {
    calle: part('calle'),
    numExt: part('numExt'),
    numInt: part('numInt'),
    zipCode: address.zipCode ?? '',
    colonia: part('colonia'),
    state: address.state ?? '',
    city: address.city ?? '',
    country: address.country ?? '',
  };
}

/**
 * Joins the parts of an address into the lines that the server stores. All other values stay as they are. The third line
 * is the tax id, which no form asks for, so it's copied from the address before the change.
 */
export function withAddressLines<T extends Place>(
  { calle, numExt, numInt, colonia, ...others }: T,
  before?: PersonContact | Person | null,
) {
  const addressLine = [[calle, numExt, numInt].join('|'), colonia, getDomicilioEspecifico(before, 'rfc')];
  return { ...others, addressLine };
}

/**
 * Returns the address for the server. If one is edited, `now` is what the servers have stored for it, and only changes
 * where the customer has changed the form.
 */
export function contactOf(form: AddressForm, now?: PersonContact): PersonContact {
  const { apellidoMaterno, ...value } = now ? { ...valuesOf(now), ...changesIn(form, now) } : form.getRawValue();
  const others = (now?.attributes ?? []).filter(({ key }) => key !== SECOND_SURNAME);
  return {
    ...now,
    ...withAddressLines(value, now),
    addressType: now?.addressType ?? 'ShippingAndBilling',
    attributes: [...others, { key: SECOND_SURNAME, value: apellidoMaterno }],
  };
}

/** Whether an order can be delivered to a saved address. */
export function isDeliverable(contact: PersonContact): boolean {
  return (['calle', 'numExt', 'colonia'] as const).every((part) => getDomicilioEspecifico(contact, part).trim());
}
