import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';

const INDEX = 'response-cache';
const MAX_ENTRIES = 300;

/** Keeps server answers on the device, so that a screen can show the last one at once. */
@Injectable({ providedIn: 'root' })
export class ResponseCache {
  private readonly storage = inject(KeyValueStorage);
  /** One write at a time, as each changes the index. */
  private lastWrite: Promise<void> = Promise.resolve();

  /** The stored answer; null for anything but a record or a list, and when it can't be read. */
  async read<T>(key: string): Promise<T | null> {
    const value = await this.storage.get(key).catch(() => null);
    return typeof value === 'object' ? (value as T | null) : null;
  }

  /** Never fails: an answer that can't be kept is asked for again next time. */
  write(key: string, answer: unknown): Promise<void> {
    return (this.lastWrite = this.lastWrite.then(() => this.store(key, answer)).catch(() => undefined));
  }

  private async store(key: string, answer: unknown): Promise<void> {
    await this.storage.set(key, answer);
    const oldestFirst = [...((await this.read<string[]>(INDEX)) ?? []).filter((kept) => kept !== key), key];
    const surplus = oldestFirst.splice(0, Math.max(0, oldestFirst.length - MAX_ENTRIES));
    await Promise.all(surplus.map((old) => this.storage.remove(old)));
    await this.storage.set(INDEX, oldestFirst);
  }
}

/** Whether two answers hold the same. */
export function sameAnswer(one: unknown, other: unknown): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}
