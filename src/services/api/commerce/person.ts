import { mainChain } from '@services/foundation/chains';
import type { Observable } from 'rxjs';
import type { Person, UserIdentity } from '../records/person';
import type { StoreId } from '../records/store';
import type { CommerceClient } from './client';

/** The server requires a security question, but the app doesn't ask for one. */
const NO_CHALLENGE = { challengeQuestion: '-', challengeAnswer: '-' };

export function personResources(client: CommerceClient) {
  return {
    findPersonBySelf(): Observable<Person> {
      return client._get({ url: 'person/@self', auth: 'id+json' });
    },
    /** Registers a new customer, always with the main chain, and returns their identity. */
    registerPerson(person: object): Observable<UserIdentity> {
      return client._post(
        { url: 'person', storeId: mainChain.storeId, otherSession: true },
        { body: { ...person, ...NO_CHALLENGE } },
      );
    },
    updatePerson<T = unknown>(person: object, storeId?: StoreId): Observable<T> {
      return client._plain(
        'PUT',
        { url: 'person/@self', auth: 'id+json', storeId },
        { body: { ...person, ...NO_CHALLENGE } },
      );
    },
    /** Sends a new password to the customer by e-mail. */
    resetPassword(logonId: string, storeId?: StoreId | null): Observable<{ userId: string } | null> {
      return client._plain(
        'PUT',
        { url: 'person/@self?action=resetPassword', storeId, otherSession: true },
        { body: { resetPassword: 'true', challengeAnswer: '-', logonId } },
      );
    },
    eliminarCuenta(userId: string): Observable<{ response?: { STATUS?: string } }> {
      return client._post(
        { url: 'bajaCuenta/eliminarCuentaUsuario', auth: 'id' },
        { body: { userId, action: 'baja', reason: 'Eliminar cuenta' } },
      );
    },
  };
}
