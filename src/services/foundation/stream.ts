import type { Subscriber } from 'rxjs';
import { maskForLog } from './log-mask';

/** Writes every emitted value to the console. Only debug builds leave this on. */
export const trace = { on: true };

/** Emits a value and, if `complete` is true, completes the stream. */
export function emit<T>(observer: Subscriber<T>, value: T, complete = false, label = ''): void {
  if (trace.on) console.debug('emit', label, maskForLog(value), complete);
  observer.next(value);
  if (complete) observer.complete();
}

/** Emits an error, which also ends the stream. */
export function emitError(
  observer: Subscriber<never> | Subscriber<unknown>,
  error: unknown,
  complete = false,
  label = '',
): void {
  if (trace.on) console.debug('emitError', label, maskForLog(error), complete);
  observer.error(error);
}
