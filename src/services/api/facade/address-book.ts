import { secondLastName } from '@services/foundation/values';
import { catchError, forkJoin, map, mergeMap, type Observable, of, throwError } from 'rxjs';
import { failureAsValue } from '../errors';
import type { GeoNodes, Neighbourhood, PersonContact, PersonContacts } from '../records/address';
import type { Person } from '../records/person';
import type { ApiFrame } from './frame';
import { currentUserId } from './user-id';

/** What of the person's record makes his own address. */
const OWN_ADDRESS_FIELDS = [
  'lastName',
  'primary',
  'phone1',
  'addressLine',
  'city',
  'zipCode',
  'nickName',
  'addressType',
  'addressId',
  'state',
  'email1',
  'country',
  'firstName',
] as const;

function ownAddress(person: Person): PersonContact | null {
  const fields = OWN_ADDRESS_FIELDS.filter((field) => person[field]?.length).map((field) => [field, person[field]]);
  const own = Object.fromEntries(fields) as PersonContact;
  // The server gives numbers as nick names to people who never wrote an address down.
  if (Number.isInteger(Number(own.nickName ?? 0))) return null;
  own.attributes = (person.attributes ?? []).flatMap(({ contactInfoAttrKey: key, contactInfoAttrValue: value }) =>
    key && value ? [{ key, value }] : [],
  );
  return own;
}

/** The person's own address first, then the others in the server's order. */
function addressList(person: Person, contacts: PersonContact[]): PersonContact[] {
  const own = ownAddress(person);
  if (contacts.length) return own ? [own, ...contacts] : contacts;
  return own?.addressId ? [own] : [];
}

/** The second surname of an address ("lastName"), or null. */
export function getAttPersonContact(contact: PersonContact, field: string): string | null {
  return field === 'lastName' ? (secondLastName(contact) ?? null) : null;
}

export function addressBookOperations(api: ApiFrame) {
  const { commerce } = api;

  /** An address book without an address fails with status 404. */
  const readList = (): Observable<PersonContact[]> =>
    forkJoin([
      api.answer(commerce.findPersonBySelf()),
      api.answer(commerce.getAllPersonContact()).pipe(catchError(() => of<PersonContacts | null>(null))),
    ]).pipe(
      map(([person, answer]) => addressList(person, answer?.contact ?? [])),
      mergeMap((list) => (list.length ? of(list) : throwError(() => ({ status: 404 })))),
    );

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
    getAllPersonContact: readList,

    /**
     * Adds an address, or replaces the one with the same `nickName`.
     * Answers the address list, or with `raw` the new address's id.
     */
    addPersonContact<Raw extends boolean = false>(
      contact: PersonContact,
      raw?: Raw,
    ): Observable<Raw extends true ? { addressId: string } : PersonContact[]> {
      return api.answer(commerce.addPersonContact(contact)).pipe(
        mergeMap((added) =>
          currentUserId(api).pipe(
            // The second surname has a resource of its own. Without it the address is still good.
            mergeMap((memberId) =>
              updateAddressField(added.addressId, memberId, { lastnamemat: getAttPersonContact(contact, 'lastName') }),
            ),
            mergeMap((): Observable<unknown> => (raw ? of(added) : readList())),
          ),
        ),
      ) as Observable<Raw extends true ? { addressId: string } : PersonContact[]>;
    },

    /** Answers the addresses that are left. */
    deletePersonContact(contact: PersonContact): Observable<PersonContact[]> {
      return api.answer(commerce.deletePersonContact(contact)).pipe(mergeMap(readList));
    },

    updateAddressField,

    /** The neighbourhoods of a postal code; fails with 404 when there is no such code. */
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

    /** The states of a country. */
    findGeoByParentGeoId(id: string): Observable<GeoNodes> {
      return api.answer(commerce.findGeoByParentGeoId(id));
    },
    /** The countries. */
    findTopGeoNodes(): Observable<GeoNodes> {
      return api.answer(commerce.findTopGeoNodes());
    },
  };
}
