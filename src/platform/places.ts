import { Injectable } from '@angular/core';
import { settings } from '../settings';
import type { Coordinates } from './location';

/** A city that the search suggests. */
export interface PlacePrediction {
  description: string;
  place_id: string;
}

/** The search of the map service for cities in the country. */
@Injectable({ providedIn: 'root' })
export class Places {
  /** Returns the cities whose name begins with the typed text. */
  async predictions(text: string): Promise<PlacePrediction[]> {
    const answer = await this.get<{ status: string; predictions: PlacePrediction[] }>(settings.map.places, { text });
    return answer.status === 'OK' ? answer.predictions : [];
  }

  /** Returns null if the map service doesn't know the place. */
  async find({ place_id: id }: PlacePrediction): Promise<Coordinates | null> {
    const { results } = await this.get<{ results: { location: Coordinates }[] }>(settings.map.place, { id });
    return results[0]?.location ?? null;
  }

  private async get<T>(address: string, query: Record<string, string>): Promise<T> {
    const response = await fetch(`${address}?${new URLSearchParams(query)}`);
    if (!response.ok) throw new Error(`${address}: ${response.status}`);
    return response.json();
  }
}
