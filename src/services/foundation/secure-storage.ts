import { Injectable } from '@angular/core';
import { defer, type Observable, of, throwError } from 'rxjs';

/** Secrets of this device. The key store is not connected yet: they last as long as the app runs. */
@Injectable({ providedIn: 'root' })
export class SecureStorageProvider {
  private readonly values = new Map<string, unknown>();

  /** The stored value; an empty text when there is none. */
  async get(key: string): Promise<unknown> {
    return structuredClone(this.values.get(key) ?? '');
  }
  async set(key: string, value: unknown): Promise<void> {
    this.values.set(key, structuredClone(value));
  }
  /** The stored text; fails with null when there is none. */
  getValue(key: string): Observable<string> {
    return defer(() => (this.values.has(key) ? of(this.values.get(key) as string) : throwError(() => null)));
  }
  setValue(key: string, text: string): Observable<string> {
    return defer(() => {
      this.values.set(key, text);
      return of(key);
    });
  }
  removeValue(key: string): Observable<true | null> {
    return defer(() => of(this.values.delete(key) || null));
  }
}
