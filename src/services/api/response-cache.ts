import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';

const INDEX = 'response-cache';
const MAX_ENTRIES = 300;

/** Stores server responses on the device, so that a page can show the last one immediately. */
@Injectable({ providedIn: 'root' })
export class ResponseCache {
  private readonly storage = inject(KeyValueStorage);
  /** Writes run one after the other, because each of them changes the index. */
  private lastWrite: Promise<void> = Promise.resolve();

  /**
   * Returns the stored response, or null when there is none, it can't be read, or it isn't an object or array. An empty
   * list counts as none, because it may be there by now.
   */
  async read<T>(key: string): Promise<T | null> {
    const value = await this.storage.get(key).catch(() => null);
    return value && typeof value === 'object' && !isEmpty(value) ? (value as T) : null;
  }

  /** Never fails. If a response can't be stored, the next request simply loads it again. */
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

/** Whether an answer has lists, but nothing in them. */
function isEmpty(answer: object): boolean {
  const lists = [answer, ...Object.values(answer)].filter(Array.isArray);
  return lists.length > 0 && lists.every(({ length }) => !length);
}

export function sameAnswer(one: unknown, other: unknown): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}
