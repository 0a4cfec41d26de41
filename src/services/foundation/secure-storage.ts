import { inject, Injectable, signal } from '@angular/core';
import { Device } from '@platform/device';
import { KeyStore, type OpenKeyStore } from '@platform/key-store';
import { KeyValueStorage } from '@platform/key-value-storage';
import { defer, type Observable } from 'rxjs';
import { LogProvider } from './log';

const NAME = '__kzSecure__';

/**
 * Stores secrets in the phone's key store. If there is none, secrets are only kept in memory until the app closes. They
 * are never written to the unencrypted storage. Use each key either with `get` and `set` (JSON values) or with
 * `getValue` and `setValue` (texts).
 */
@Injectable({ providedIn: 'root' })
export class SecureStorageProvider {
  private readonly device = inject(Device);
  private readonly keyStore = inject(KeyStore);
  private readonly storage = inject(KeyValueStorage);
  private readonly log = inject(LogProvider);

  private readonly opened = signal(false);
  /** Everything that was read or written since the app started. */
  private readonly texts = new Map<string, string>();
  private readonly store = this.open();
  private last: Promise<unknown> = this.store;

  /** Whether secrets are still there after a restart of the app, so that the user can stay signed in. */
  get secureStorageSuccess(): boolean {
    return this.opened();
  }

  /** Returns the stored value, or an empty text if there is none. */
  async get<T = unknown>(key: string): Promise<T | ''> {
    const text = await this.read(key);
    if (text === null) return '';
    try {
      return JSON.parse(text) as T;
    } catch {
      return text as T;
    }
  }

  async set(key: string, value: unknown): Promise<void> {
    await this.write(key, JSON.stringify(value ?? null));
  }

  /** Emits the stored text. Fails with null if there is none. */
  getValue(key: string): Observable<string> {
    return defer(async () => {
      const text = await this.read(key);
      if (text === null) throw null;
      return text;
    });
  }

  /** Emits the key when the text is stored. */
  setValue(key: string, text: string): Observable<string> {
    return defer(() => this.write(key, text).then(() => key));
  }

  /** Emits true, or null if nothing was stored. */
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

  /**
   * A value that can't be decrypted, for example because the phone has created a new key, counts as missing. The user
   * then has to sign in again.
   */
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

  /** If the text can't be stored, the error is logged and the text is kept in memory until the app closes. */
  private write(key: string, text: string): Promise<void> {
    return this.inTurn(async (store) => {
      this.texts.set(key, text);
      await store?.set(key, text).catch((error) => this.log.error('SecureStorageProvider', 'write', key, error));
    });
  }

  /** Earlier versions used the unencrypted storage if there was no key store. */
  private async leftByEarlierVersion(key: string): Promise<string | null> {
    const value = await this.storage.get(NAME + key);
    return value === null || typeof value === 'string' ? value : JSON.stringify(value);
  }

  /**
   * Waits until the key store is open and all earlier calls are done. Otherwise a slow write could undo a later
   * removal.
   */
  private inTurn<T>(work: (store: OpenKeyStore | null) => Promise<T>): Promise<T> {
    const result = this.last.then(async () => work(await this.store));
    this.last = result.catch(() => undefined);
    return result;
  }
}
