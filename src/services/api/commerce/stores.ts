import { decoded } from '@services/foundation/values';
import type { Observable } from 'rxjs';
import type { Position, ProductAvailability, StoreId, StoreLocatorAnswer } from '../records/store';
import { type CommerceClient, path } from './client';

export function storesResources(client: CommerceClient) {
  return {
    findStores(position: Position, storeId?: StoreId | null): Observable<StoreLocatorAnswer> {
      const latitude = position.coords?.latitude || position.latitude || 0;
      const longitude = position.coords?.longitude || position.longitude || 0;
      return client._get(
        { url: path`storelocator/latitude/${latitude}/longitude/${longitude}`, storeId },
        { parameters: { siteLevelStoreSearch: 'false' } },
      );
    },
    /** What a store has of a product or, with the type "SKU", of one size; and which others have it. */
    findproductAvailabilityByPartNumber(
      partNumber: string,
      physicalStoreId: string,
      municipality: string,
      state: string,
      lat: string,
      lon: string,
      type: string,
      storeId?: StoreId | null,
    ): Observable<{ response?: ProductAvailability }> {
      return client._get(
        { url: path`productAvailability/Availability/${partNumber}`, storeId },
        { parameters: { municipality, physicalStoreId, state, lat, lon, type } },
      );
    },
    /** Takes the name as it stands in a product's address, encoded or not. */
    findProductPartNumberByName(name: string): Observable<{ response?: { PartNumber?: string[] } }> {
      return client._get({ url: path`productAvailability/getPartNumber/${decoded(name)}` });
    },
  };
}
