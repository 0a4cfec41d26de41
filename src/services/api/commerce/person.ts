import { inject } from '@angular/core';
import { AppConfigProvider } from '@services/foundation/config';
import type { Observable } from 'rxjs';
import type { Person, UserIdentity } from '../records/person';
import type { StoreId } from '../records/store';
import type { CommerceClient } from './client';

/** The server insists on a security question, which the app doesn't have. */
const NO_CHALLENGE = { challengeQuestion: '-', challengeAnswer: '-' };

export function personResources(client: CommerceClient) {
  const { ecommerce } = inject(AppConfigProvider).env;
  return {
    findPersonBySelf(): Observable<Person> {
      return client._get({ url: 'person/@self', auth: 'id+json' });
    },
    /** Signs a new customer up, always with the main chain. Answers his identity. */
    registerPerson(person: object): Observable<UserIdentity> {
      return client._post(
        { url: 'person', storeId: ecommerce.storeIdQuenforta },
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
    /** Sends a new password to the customer's e-mail. */
    resetPassword(logonId: string, storeId?: StoreId | null): Observable<{ userId: string }> {
      return client._plain(
        'PUT',
        { url: 'person/@self?action=resetPassword', storeId },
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
