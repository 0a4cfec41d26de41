import { Injectable } from '@angular/core';
import { del, get, set, type UseStore } from 'idb-keyval';
import { openStore, type Store } from './database';

/**
 * The app's key-value storage. Returns null for a missing key. What can't be stored, because the phone is full for
 * example, is kept in memory until the app closes.
 */
@Injectable({ providedIn: 'root' })
export class KeyValueStorage {
  private store?: Store;
  /** What is still being written, or couldn't be. */
  private readonly unstored = new Map<string, { value: unknown }>();

  async get<T = unknown>(key: string): Promise<T | null> {
    const latest = this.unstored.get(key);
    if (latest) return structuredClone(latest.value as T | null);
    return (await get<T>(key, this.open())) ?? null;
  }
  set(key: string, value: unknown): Promise<void> {
    return this.write(key, value, (store) => set(key, value, store));
  }
  remove(key: string): Promise<void> {
    return this.write(key, null, (store) => del(key, store));
  }

  private async write(key: string, value: unknown, change: (store: UseStore) => Promise<void>): Promise<void> {
    const latest = { value: structuredClone(value ?? null) };
    this.unstored.set(key, latest);
    const isOutdated = () => this.unstored.get(key) !== latest;
    await change((mode, work) => this.open()(mode, work, isOutdated)).then(
      () => isOutdated() || this.unstored.delete(key),
      () => undefined,
    );
  }

  private open(): Store {
    return (this.store ??= openStore('__clubKZ', 'values'));
  }
}
