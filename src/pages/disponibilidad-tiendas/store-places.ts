import { inject, Injectable } from '@angular/core';
import type { GeoNode, GeoNodes } from '@services/api/records/address';
import { ApiResourcesProvider } from '@services/api/resources';
import { withoutAccents } from '@services/foundation/values';
import { firstValueFrom } from 'rxjs';

const plain = (name: string) => withoutAccents(name).toLowerCase();
/** Returns the name to show. */
export const placeName = ({ name, Description }: GeoNode): string => Description?.[0]?.shortDescription ?? name;

/** Finds the states and cities where the current chain has stores. */
@Injectable()
export class StorePlaces {
  private readonly api = inject(ApiResourcesProvider);

  async states(): Promise<GeoNode[]> {
    const countries = await firstValueFrom(this.api.findTopGeoNodes());
    const country = countries.GeoNode?.find(({ name }) => plain(name) === 'mexico');
    if (!country) throw new Error('The country is missing');
    const [states, names] = await Promise.all([
      this.below(country.uniqueID),
      this.withStores<string>('location/GetPhysicalCountries', { country: country.uniqueID }),
    ]);
    const known = new Set(names.map(plain));
    return states.filter((state) => known.has(plain(placeName(state))));
  }

  async cities(state: string): Promise<GeoNode[]> {
    const [cities, ids] = await Promise.all([
      this.below(state),
      this.withStores<number>('location/GetPhysicalStores', { state }),
    ]);
    return cities.filter(({ uniqueID }) => ids.map(String).includes(uniqueID));
  }

  private async below(id: string): Promise<GeoNode[]> {
    const answer: Partial<GeoNodes> = await firstValueFrom(this.api.findGeoByParentGeoId(id));
    return answer.GeoNode ?? [];
  }
  private async withStores<T>(url: string, parameters: Record<string, string>): Promise<T[]> {
    const answer = await firstValueFrom(this.api.commerce._get<{ response?: T[] } | null>({ url }, { parameters }));
    return answer?.response ?? [];
  }
}
