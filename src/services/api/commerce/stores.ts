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
    /** Returns a store's stock of a product (type "SKU": of one size), and other stores that have it. */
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
    /** `name` is the product name from a product's URL, encoded or not. */
    findProductPartNumberByName(name: string): Observable<{ response?: { PartNumber?: string[] } }> {
      return client._get({ url: path`productAvailability/getPartNumber/${decoded(name)}` });
    },
  };
}
