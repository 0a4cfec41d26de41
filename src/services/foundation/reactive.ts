import { signal } from '@angular/core';

/**
 * Puts a signal under every field of the record. Its users go on reading and writing plain properties,
 * and what reads one in a template or a computed value is drawn anew when it is written.
 * A list or record counts as changed by every assignment, so one changed in place can be assigned again.
 */
export function reactive<T extends object>(record: T): T {
  for (const key of Object.keys(record) as (keyof T)[]) {
    const field = signal(record[key], { equal: (a, b) => Object.is(a, b) && (a === null || typeof a !== 'object') });
    Object.defineProperty(record, key, { enumerable: true, get: field, set: (value) => field.set(value) });
  }
  return record;
}
