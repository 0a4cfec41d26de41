import { catchError, type MonoTypeOperatorFunction, of, race, switchMap, tap, timeout, timer } from 'rxjs';

/** After how many milliseconds `askAgain` sends a request once more, and after how many it gives up. */
const PATIENCE = 12_000;
const LONGEST_WAIT = 30_000;

/** One entry of the error list in a failed commerce response. */
export interface CommerceServerError {
  errorKey?: string;
  errorMessage?: string;
  errorParameters?: unknown;
}

/** Whether the servers have understood the request and said no. Otherwise, they may have done what it asked for. */
export const isRefusal = (failure: unknown) =>
  [400, 401].includes((failure as { status?: number } | null)?.status ?? 0);

/** For each failed request: whether the session in which it was sent is still in use. */
const sessions = new WeakMap<object, () => boolean>();

export function rememberSession(failure: unknown, isInUse: () => boolean): void {
  if (failure instanceof Object) sessions.set(failure, isInUse);
}
/** A refusal from before the user signed in again, for example, says nothing about their new session. */
export const isFromThisSession = (failure: unknown): boolean => sessions.get(failure as object)?.() ?? true;

/** Returns the commerce server's errors from a failed request. Empty when it failed for another reason. */
export function commerceErrors(failure: unknown): CommerceServerError[] {
  try {
    const { errors } = JSON.parse((failure as { error: string }).error) as { errors?: CommerceServerError[] };
    return Array.isArray(errors) ? errors : [];
  } catch {
    return [];
  }
}

/** Returns the commerce server's error keys from a failed request, or null when there are none. */
export function getErrorKeyCommerce(failure: unknown): string[] | null {
  const keys = commerceErrors(failure).flatMap(({ errorKey }) => errorKey ?? []);
  return keys.length ? keys : null;
}

/**
 * Fails if the response is empty. Such a response doesn't come from the shop's servers, so nobody knows whether they have
 * done what the request asked for.
 */
export function failIfEmpty<T>(): MonoTypeOperatorFunction<T> {
  return tap((answer) => {
    if (!answer) throw new Error('Empty response');
  });
}

/**
 * For a request that can be sent again at any time. A phone that has just left the wireless network never gets an answer
 * to what it had asked there, so the request is sent once more. On a slow line, the first answer still counts.
 */
export function askAgain<T>(): MonoTypeOperatorFunction<T> {
  return (request) => race(request, timer(PATIENCE).pipe(switchMap(() => request))).pipe(timeout(LONGEST_WAIT));
}

/** Emits an error as a normal value. The caller has to recognise it by its fields. */
export function failureAsValue<T>(): MonoTypeOperatorFunction<T> {
  return catchError((failure: T) => of(failure));
}
