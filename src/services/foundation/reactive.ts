import { signal } from '@angular/core';

/**
 * Stores every field of the record in a signal. The fields can still be read and written like normal properties, but
 * templates and computed values that read one are updated when it changes. Assigning a list or a record always counts
 * as a change, even if it is the same one. So after changing a list in place, assign it again.
 */
export function reactive<T extends object>(record: T): T {
  for (const key of Object.keys(record) as (keyof T)[]) {
    const field = signal(record[key], { equal: (a, b) => Object.is(a, b) && (a === null || typeof a !== 'object') });
    Object.defineProperty(record, key, { enumerable: true, get: field, set: (value) => field.set(value) });
  }
  return record;
}
