import { Injectable } from '@angular/core';
import { del, get, set, type UseStore } from 'idb-keyval';
import { openStore } from './database';

/**
 * The app's key-value storage. Returns null for a missing key. What can't be stored, because the phone is full for
 * example, is kept in memory until the app closes.
 */
@Injectable({ providedIn: 'root' })
export class KeyValueStorage {
  private store?: UseStore;
  private readonly unstored = new Map<string, unknown>();

  async get<T = unknown>(key: string): Promise<T | null> {
    if (this.unstored.has(key)) return structuredClone(this.unstored.get(key) as T | null);
    return (await get<T>(key, this.open())) ?? null;
  }
  set(key: string, value: unknown): Promise<void> {
    return this.write(key, value, set(key, value, this.open()));
  }
  remove(key: string): Promise<void> {
    return this.write(key, null, del(key, this.open()));
  }

  private async write(key: string, value: unknown, written: Promise<void>): Promise<void> {
    try {
      await written;
      this.unstored.delete(key);
    } catch {
      this.unstored.set(key, structuredClone(value ?? null));
    }
  }

  private open(): UseStore {
    return (this.store ??= openStore('__clubKZ', 'values'));
  }
}
