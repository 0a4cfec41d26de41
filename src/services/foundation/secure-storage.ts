import { inject, Injectable, signal } from '@angular/core';
import { Device } from '@platform/device';
import { KeyStore, type OpenKeyStore } from '@platform/key-store';
import { KeyValueStorage } from '@platform/key-value-storage';
import { defer, type Observable } from 'rxjs';
import { LogProvider } from './log';

const NAME = '__kzSecure__';

/**
 * Secrets of this device, in its key store. Without one they last as long as the app runs: they never go into the
 * plain storage. A key belongs either to `get` and `set` (JSON values) or to `getValue` and `setValue` (texts).
 */
@Injectable({ providedIn: 'root' })
export class SecureStorageProvider {
  private readonly device = inject(Device);
  private readonly keyStore = inject(KeyStore);
  private readonly storage = inject(KeyValueStorage);
  private readonly log = inject(LogProvider);

  private readonly opened = signal(false);
  /** What was read or written since the start. */
  private readonly texts = new Map<string, string>();
  private readonly store = this.open();
  private last: Promise<unknown> = this.store;

  /** Whether what is stored outlives the app, so that a person can be remembered. */
  get secureStorageSuccess(): boolean {
    return this.opened();
  }

  /** The stored value; an empty text when there is none. */
  async get<T = unknown>(key: string): Promise<T | ''> {
    const text = await this.read(key);
    if (text === null) return '';
    try {
      return JSON.parse(text) as T;
    } catch {
      return text as T;
    }
  }

  /** A value that can't be stored is logged, and lasts as long as the app runs. */
  async set(key: string, value: unknown): Promise<void> {
    const text = JSON.stringify(value ?? null);
    await this.write(key, text).catch((error) => {
      this.texts.set(key, text);
      this.log.error('SecureStorageProvider', 'set', error);
    });
  }

  /** The stored text; fails with null when there is none. */
  getValue(key: string): Observable<string> {
    return defer(async () => {
      const text = await this.read(key);
      if (text === null) throw null;
      return text;
    });
  }

  /** Answers the key once the text is stored. */
  setValue(key: string, text: string): Observable<string> {
    return defer(async () => {
      await this.write(key, text).catch((error) => {
        this.log.error('SecureStorageProvider', 'setValue', error);
        throw error;
      });
      return key;
    });
  }

  /** Answers true, or null when nothing was stored. */
  removeValue(key: string): Observable<true | null> {
    return defer(() =>
      this.inTurn(async (store) => {
        const found = (await this.textOf(key, store)) !== null;
        this.texts.delete(key);
        await (store ? store.remove(key) : this.storage.remove(NAME + key));
        return found || null;
      }),
    );
  }

  private async open(): Promise<OpenKeyStore | null> {
    try {
      await this.device.ready();
      if (!this.device.isPhone) return null;
      const store = await this.keyStore.open(NAME);
      this.opened.set(true);
      return store;
    } catch (error) {
      this.log.error('SecureStorageProvider', 'open', error);
      return null;
    }
  }

  private read(key: string): Promise<string | null> {
    return this.inTurn((store) => this.textOf(key, store));
  }

  /** What can't be read any more, as after the phone made a new key, counts as missing: the person signs in anew. */
  private async textOf(key: string, store: OpenKeyStore | null): Promise<string | null> {
    try {
      const text = this.texts.get(key) ?? (await (store ? store.get(key) : this.leftByEarlierVersion(key)));
      if (text !== null) this.texts.set(key, text);
      return text;
    } catch (error) {
      this.log.error('SecureStorageProvider', 'read', key, error);
      return null;
    }
  }

  private write(key: string, text: string): Promise<void> {
    return this.inTurn(async (store) => {
      await store?.set(key, text);
      this.texts.set(key, text);
    });
  }

  /** Earlier versions kept secrets in the plain storage where there was no key store. */
  private async leftByEarlierVersion(key: string): Promise<string | null> {
    const value = await this.storage.get(NAME + key);
    return value === null || typeof value === 'string' ? value : JSON.stringify(value);
  }

  /** Waits until the key store is open, and for what was asked before: a slow write never undoes a removal. */
  private inTurn<T>(work: (store: OpenKeyStore | null) => Promise<T>): Promise<T> {
    const result = this.last.then(async () => work(await this.store));
    this.last = result.catch(() => undefined);
    return result;
  }
}
