import type { Subscriber } from 'rxjs';
import { maskForLog } from './log-mask';

/** Traces every answer on the console. The start turns it off where nobody debugs. */
export const trace = { on: true };

/** Answers a value and, when asked, completes the stream. */
export function emit<T>(observer: Subscriber<T>, value: T, complete = false, label = ''): void {
  if (trace.on) console.debug('emit', label, maskForLog(value), complete);
  observer.next(value);
  if (complete) observer.complete();
}

/** Fails the stream, which ends it. */
export function emitError(
  observer: Subscriber<never> | Subscriber<unknown>,
  error: unknown,
  complete = false,
  label = '',
): void {
  if (trace.on) console.debug('emitError', label, maskForLog(error), complete);
  observer.error(error);
}
