/*
 * Defines the requests for a person's saved addresses and for the geographic nodes. The address
 * requests send the stored identity, while the node lookups go through `_plain`, without identity
 * headers, language parameter or logging. Nothing is sent until the caller subscribes.
 */
import type { Observable } from 'rxjs';
import type { GeoNodes, PersonContact, PersonContacts } from '../records/address';
import { type CommerceClient, path } from './client';

export function addressBookResources(client: CommerceClient) {
  return {
    getAllPersonContact(): Observable<PersonContacts | null> {
      return client._get({ url: 'person/@self/contact', auth: 'id' });
    },
    /** Adds an address, or replaces the one with the same `nickName`. */
    addPersonContact(contact: PersonContact): Observable<{ addressId: string }> {
      return client._post({ url: 'person/@self/contact', auth: 'id' }, { body: contact });
    },
    updatePersonContact<T = unknown>(contact: PersonContact): Observable<T> {
      // `path` encodes the name, so `Casa 1/2` becomes `Casa%201%2F2` and stays one segment. A
      // name of `.` or `..` makes the request fail before it is sent.
      return client._put({ url: path`person/@self/contact/${contact.nickName}`, auth: 'id' }, { body: contact });
    },
    deletePersonContact<T = unknown>(contact: PersonContact): Observable<T> {
      return client._delete({ url: path`person/@self/contact/${contact.nickName}`, auth: 'id' });
    },
    findGeoByParentGeoId(id: string): Observable<GeoNodes> {
      return client._plain(
        'GET',
        { url: path`geonode/byParentGeoNode/${id}` },
        { parameters: { siteLevelSearch: 'false' } },
      );
    },
    findTopGeoNodes(): Observable<GeoNodes> {
      return client._plain('GET', { url: 'geonode/byTopGeoNode' }, { parameters: { siteLevelSearch: 'false' } });
    },
  };
}
