import { Injectable } from '@angular/core';
import { createStore, del, get, set, type UseStore } from 'idb-keyval';

/** The app's key-value storage. Returns null for a missing key. */
@Injectable({ providedIn: 'root' })
export class KeyValueStorage {
  private store?: UseStore;

  async get<T = unknown>(key: string): Promise<T | null> {
    return (await get<T>(key, this.open())) ?? null;
  }
  async set(key: string, value: unknown): Promise<void> {
    await set(key, value, this.open());
  }
  async remove(key: string): Promise<void> {
    await del(key, this.open());
  }

  private open(): UseStore {
    return (this.store ??= createStore('__clubKZ', 'values'));
  }
}
