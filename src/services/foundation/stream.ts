import type { Subscriber } from 'rxjs';

/** Answers a value and, when asked, completes the stream. */
export function emit<T>(observer: Subscriber<T>, value: T, complete = false): void {
  observer.next(value);
  if (complete) observer.complete();
}

/** Fails the stream, which ends it. */
export function emitError(observer: Subscriber<never> | Subscriber<unknown>, error: unknown): void {
  observer.error(error);
}
