import { isUnnamed, secondLastName } from '@services/foundation/values';
import { catchError, forkJoin, map, mergeMap, type Observable, of, throwError } from 'rxjs';
import { failureAsValue } from '../errors';
import type { GeoNodes, Neighbourhood, PersonContact } from '../records/address';
import type { Person } from '../records/person';
import type { ApiFrame } from './frame';
import { currentUserId } from './user-id';

/** The fields of the customer's record that form their own address. */
const OWN_ADDRESS_FIELDS: Record<Exclude<keyof PersonContact, 'attributes'>, true> = {
  nickName: true,
  firstName: true,
  lastName: true,
  addressType: true,
  addressLine: true,
  zipCode: true,
  city: true,
  state: true,
  country: true,
  phone1: true,
  email1: true,
  addressId: true,
  primary: true,
};

function ownAddress(person: Person): PersonContact | null {
  const fields = Object.entries(person).filter(
    ([field, value]) => field in OWN_ADDRESS_FIELDS && (value?.length ?? value),
  );
  const own = { primary: 'true', ...Object.fromEntries(fields) } as PersonContact;
  // Customers who fill in their address in the personal data can't name it.
  const hasStreet = !!own.addressLine?.[0]?.split('|')[0];
  if (!own.nickName || (isUnnamed(own.nickName) && !hasStreet)) return null;
  own.attributes = (person.attributes ?? []).flatMap(({ contactInfoAttrKey: key, contactInfoAttrValue: value }) =>
    key && value ? [{ key, value }] : [],
  );
  return own;
}

/** The customer's own address comes first, then the others in the server's order. */
function addressList(person: Person, contacts: PersonContact[]): PersonContact[] {
  const own = ownAddress(person);
  if (contacts.length) return own ? [own, ...contacts] : contacts;
  return own?.addressId ? [own] : [];
}

/** Returns the second surname for the field "lastName", and null for any other field. */
export function getAttPersonContact(contact: PersonContact, field: string): string | null {
  return field === 'lastName' ? (secondLastName(contact) ?? null) : null;
}

export function addressBookOperations(api: ApiFrame) {
  const { commerce } = api;

  const updateAddressField = (addressId: string, memberId: string, fields: object): Observable<unknown> =>
    api
      .answer(
        commerce._post(
          { url: 'UpdateAddressField' },
          { body: { addressId, memberId, fields, platform: api.device.osName } },
        ),
      )
      .pipe(failureAsValue());

  return {
    /** Only status 404 means that no addresses are saved. Any other failure is passed on. */
    getAllPersonContact(): Observable<PersonContact[]> {
      const saved = api
        .answer(commerce.getAllPersonContact())
        .pipe(catchError((failure) => (failure?.status === 404 ? of(null) : throwError(() => failure))));
      return forkJoin([api.answer(commerce.findPersonBySelf()), saved]).pipe(
        map(([person, answer]) => addressList(person, answer?.contact ?? [])),
      );
    },

    /** Adds an address, or replaces the one with the same `nickName`. */
    addPersonContact(contact: PersonContact): Observable<{ addressId: string }> {
      return api.answer(commerce.addPersonContact(contact)).pipe(
        mergeMap((added) =>
          currentUserId(api).pipe(
            // The second surname is saved by a separate request. The address is still usable if that fails.
            mergeMap((memberId) =>
              updateAddressField(added.addressId, memberId, { lastnamemat: getAttPersonContact(contact, 'lastName') }),
            ),
            map(() => added),
          ),
        ),
      );
    },
    deletePersonContact(contact: PersonContact): Observable<unknown> {
      return api.answer(commerce.deletePersonContact(contact));
    },

    updateAddressField,

    /** Returns the neighbourhoods of a postal code. Fails with 404 when the code doesn't exist. */
    addressByZipCode(zipcode: string): Observable<Neighbourhood[]> {
      return api
        .answer(
          commerce._post<Neighbourhood[] | null>(
            { url: api._baseUrlMS('address'), useBase: false, reads: true },
            { body: { zipcode } },
          ),
        )
        .pipe(mergeMap((answer) => (answer?.length ? of(answer) : throwError(() => 404))));
    },

    /** Returns the states of a country. */
    findGeoByParentGeoId(id: string): Observable<GeoNodes> {
      return api.answer(commerce.findGeoByParentGeoId(id));
    },
    /** Returns the countries. */
    findTopGeoNodes(): Observable<GeoNodes> {
      return api.answer(commerce.findTopGeoNodes());
    },
  };
}
