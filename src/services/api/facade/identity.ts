import { AppConstants } from '@services/foundation/constants';
import type { Observable } from 'rxjs';
import type {
  LogonCredentials,
  PersonWebApp,
  SocialProfile,
  UserIdentity,
  WebAppUserRegistration,
} from '../records/person';
import type { StoreId } from '../records/store';
import type { TransportMode } from '../topics';
import type { ApiFrame } from './frame';

export function identityOperations(api: ApiFrame) {
  return {
    login(credentials: LogonCredentials, storeId?: StoreId): Observable<UserIdentity> {
      return api.answer(api.commerce.login(credentials, storeId));
    },
    loginGuest(): Observable<UserIdentity> {
      return api.answer(api.commerce.loginGuest());
    },
    /** Returns the Facebook profile that the access token belongs to. */
    facebookProfile(accessToken: string): Observable<SocialProfile> {
      const parameters = { fields: AppConstants.FACEBOOK_FIELDS, access_token: accessToken };
      return api.answer(api.commerce._get({ url: api.env.facebook.urlApi, useBase: false }, { parameters }));
    },
    /** Registers the current user with the web services, so that they can send push messages to them. */
    registroUsuario(record: WebAppUserRegistration, mode?: TransportMode): Observable<PersonWebApp> {
      return api.answer(api.topicRequest('registroUsuario', record, { mode }));
    },
  };
}
