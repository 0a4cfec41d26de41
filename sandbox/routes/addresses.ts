/*
 * Serves the address book routes and the postal code search. The contact routes take the user from
 * `callerOf` and edit the list from `contactsOf` in place, while the person record holds the main
 * address separately. POST and PUT both end in `save`, which picks between those two places by
 * name. Second surnames are stored in two shapes, so writes to the person record go through
 * `setSecondSurname`.
 */
import type { FastifyInstance } from 'fastify';
import type { PersonContact } from '../../src/services/api/records/address.ts';
import { neighbourhoodsOf } from '../data/postal-codes.ts';
import { Refusal } from '../refusal.ts';
import { callerOf, world } from '../world.ts';

interface Asked {
  Params: { nickName: string };
  Body: PersonContact;
}

/** The address books of customers and guests, and the search by postal code. */
export function addresses(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';

  /**
   * Adds the address, or replaces the one with the same name. The customer's main address is part of the person
   * record.
   */
  const save = (userId: string, contact: PersonContact) => {
    if (!contact.nickName) throw new Refusal('_ERR_MISSING_CMD_PARAMETER', 'La dirección necesita un nombre');
    const { people } = world();
    const person = people.find(userId)?.person;
    const contacts = people.contactsOf(userId);
    const place = contacts.findIndex(({ nickName }) => nickName === contact.nickName);
    // The name decides: a contact named like the main address updates the person record and never
    // enters the list. The ID, the `primary` flag and the attributes are held back from the copy,
    // so the person keeps its own ID. Without attributes in the request, the stored second surname
    // stays.
    if (person?.nickName === contact.nickName) {
      const { attributes, addressId: _, primary: __, ...fields } = contact;
      Object.assign(person, fields);
      if (attributes) setSecondSurname(person, attributes.find(({ key }) => key === 'addressField1')?.value);
      return { addressId: person.addressId! };
    }
    // A replaced address keeps its ID, so references to it still work. For a new name `place` is
    // -1, the lookup gives undefined, and the counter supplies an ID.
    const addressId = contacts[place]?.addressId ?? `${world().nextId++}`;
    // The last two fields come after the spread so that they override whatever the request sent
    // for them.
    const saved = { ...contact, addressId, primary: 'false' };
    if (place < 0) contacts.push(saved);
    else contacts[place] = saved;
    return { addressId };
  };

  server.get(`${base}/person/@self/contact`, async (request) => {
    const contact = world().people.contactsOf(callerOf(request));
    if (!contact.length) throw new Refusal('_ERR_NO_CONTACTS', 'No hay direcciones', 404);
    return { contact };
  });
  server.post<Asked>(`${base}/person/@self/contact`, async (request, reply) =>
    reply.code(201).send(save(callerOf(request), request.body)),
  );
  // The name in the URL wins over one in the body. A name that isn't in the book yet adds an
  // address.
  server.put<Asked>(`${base}/person/@self/contact/:nickName`, async (request) =>
    save(callerOf(request), { ...request.body, nickName: request.params.nickName }),
  );
  server.delete<Asked>(`${base}/person/@self/contact/:nickName`, async (request) => {
    const contacts = world().people.contactsOf(callerOf(request));
    const place = contacts.findIndex(({ nickName }) => nickName === request.params.nickName);
    if (place < 0) throw new Refusal('_ERR_INVALID_ADDR', 'La dirección no existe', 404);
    const [{ addressId } = {}] = contacts.splice(place, 1);
    return { addressId };
  });
  server.post<{ Body: { addressId: string; memberId: string; fields: { lastnamemat?: string | null } } }>(
    `${base}/UpdateAddressField`,
    async ({ body }) => {
      const { people } = world();
      // Turns null into undefined, because the default value in `setSecondSurname` applies to
      // undefined but not to null.
      const surname = body.fields.lastnamemat ?? undefined;
      const person = people.find(body.memberId)?.person;
      if (person?.addressId === body.addressId) {
        setSecondSurname(person, surname);
      } else {
        const contact = people.contactsOf(body.memberId).find(({ addressId }) => addressId === body.addressId);
        if (contact) contact.attributes = surname ? [{ key: 'addressField1', value: surname }] : [];
      }
      return { response: { STATUS: 'SUCCESS' } };
    },
  );

  server.post<{ Body: { zipcode: string } }>('/ms/address', async ({ body }) => neighbourhoodsOf(`${body.zipcode}`));
}

function setSecondSurname(person: { attributes?: object[] }, surname = ''): void {
  // Rewrites the first attribute and keeps the rest. With no attributes, `first` is undefined,
  // spreading it adds nothing, and a new entry results.
  const [first, ...others] = person.attributes ?? [];
  person.attributes = [{ ...first, contactInfoAttrKey: 'addressField1', contactInfoAttrValue: surname }, ...others];
}
