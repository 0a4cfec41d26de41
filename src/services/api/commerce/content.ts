/*
 * Reads one content spot by name through the shared client, optionally for a given store; the
 * answer can be null.
 */
import type { Observable } from 'rxjs';
import type { EspotAnswer } from '../records/content';
import type { StoreId } from '../records/store';
import { type CommerceClient, path } from './client';

export function contentResources(client: CommerceClient) {
  return {
    findByNameSpot(name: string, storeId?: StoreId | null): Observable<EspotAnswer | null> {
      return client._get({ url: path`espot/${name}`, storeId });
    },
  };
}
