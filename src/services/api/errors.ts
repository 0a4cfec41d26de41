import { catchError, type MonoTypeOperatorFunction, of } from 'rxjs';

/** An error as the commerce server names it. */
export interface CommerceServerError {
  errorKey?: string;
  errorMessage?: string;
  errorParameters?: unknown;
}

/** The commerce server's errors in the failure of a call; none when it failed otherwise. */
export function commerceErrors(failure: unknown): CommerceServerError[] {
  try {
    const { errors } = JSON.parse((failure as { error: string }).error) as { errors?: CommerceServerError[] };
    return Array.isArray(errors) ? errors : [];
  } catch {
    return [];
  }
}

/** The error keys of a failed call, or null when it has none. */
export function getErrorKeyCommerce(failure: unknown): string[] | null {
  const keys = commerceErrors(failure).flatMap(({ errorKey }) => errorKey ?? []);
  return keys.length ? keys : null;
}

/** Emits a failure as a value; the caller knows it by its fields. */
export function failureAsValue<T>(): MonoTypeOperatorFunction<T> {
  return catchError((failure: T) => of(failure));
}
