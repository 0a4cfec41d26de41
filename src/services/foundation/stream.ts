import type { Subscriber } from 'rxjs';

/** Traces every answer on the console, so that one can follow what a screen waits for. Values stay out of it. */
export const trace = { on: false };

/** Answers a value and, when asked, completes the stream. */
export function emit<T>(observer: Subscriber<T>, value: T, complete = false, label = ''): void {
  if (trace.on) console.debug('emit', label, complete);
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
  if (trace.on) console.debug('emitError', label, complete);
  observer.error(error);
}
