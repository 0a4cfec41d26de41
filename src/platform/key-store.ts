/*
 * Keeps texts in the browser's database, encrypted with AES-GCM. KeyStore loads or creates the key
 * of a store and hands it to an OpenKeyStore, which encrypts in set and decrypts in get.
 */
import { Injectable } from '@angular/core';
import { del, get, set, type UseStore } from 'idb-keyval';
import { openStore } from './database';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** The phone's store for secrets. It encrypts texts with a key that scripts can use but not read. */
@Injectable({ providedIn: 'root' })
export class KeyStore {
  /** Opens the store with that name, and creates it first if necessary. */
  async open(name: string): Promise<OpenKeyStore> {
    const store = openStore(name, 'sealed');
    // The key has a database of its own, because createStore of idb-keyval can't add a second
    // object store to a database that already exists.
    const keyRing = openStore(`${name}key`, 'key');
    let key = await get<CryptoKey>('key', keyRing);
    if (!key) {
      // The false makes the key non-extractable. The database can still hold it, as a CryptoKey
      // object.
      key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
      await set('key', key, keyRing);
    }
    return new OpenKeyStore(store, key);
  }
}

export class OpenKeyStore {
  constructor(
    private readonly store: UseStore,
    private readonly key: CryptoKey,
  ) {}

  async get(name: string): Promise<string | null> {
    const sealed = await get<Sealed>(name, this.store);
    if (!sealed) return null;
    // Rejects when the data doesn't fit the key or the IV; null stands for a missing entry.
    const clear = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, this.key, sealed.data);
    return new TextDecoder().decode(clear);
  }
  async set(name: string, text: string): Promise<void> {
    // AES-GCM needs a new IV for each text under the same key. It is stored beside the data,
    // because get needs it again.
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, this.key, new TextEncoder().encode(text));
    await set(name, { iv, data } satisfies Sealed, this.store);
  }
  remove(name: string): Promise<void> {
    return del(name, this.store);
  }
}
