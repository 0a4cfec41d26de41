import { inject } from '@angular/core';
import { NativeHttp } from '@platform/native-http';
import { EMPTY, type Observable } from 'rxjs';
import type { StoreId } from '../records/store';

/** Where a request goes and how it is treated. */
export interface CommerceAddress {
  /** A path below the base (see `path`), or a full address with `useBase: false`. */
  url: string;
  /** The search base in place of the commerce base. */
  search?: boolean;
  /** False: `url` is a full address; neither session cookie nor language go with it. */
  useBase?: boolean;
  /** Another store than the client's own. */
  storeId?: StoreId | null;
  /** Sends the stored identity's fields as headers; `id+json` the JSON content type as well. */
  auth?: 'id' | 'id+json';
  /** Answers the stored copy first (GET and POST). */
  useCache?: boolean;
  /** What a cached POST is kept under, followed by its payload. */
  cacheKey?: string;
}

export interface CommerceRequest {
  headers?: Record<string, string>;
  /** Query parameters. */
  parameters?: Record<string, string>;
  body?: unknown;
}

/**
 * The path with each of its variable parts encoded once: path`cart/${code}`.
 * A value that the server has encoded already is appended to the result, not put into it.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(value)));
}

/** The road that every request of the app takes. */
export class CommerceClient {
  protected readonly http = inject(NativeHttp);

  /** The store whose id goes into every address that names no other. */
  storeId: StoreId = '1';
  errorNotConnected = 'Error de conexión a internet';

  _get<T = unknown>(_address: CommerceAddress, _request?: CommerceRequest): Observable<T> {
    return EMPTY;
  }

  _post<T = unknown>(_address: CommerceAddress, _request?: CommerceRequest): Observable<T> {
    return EMPTY;
  }

  _put<T = unknown>(_address: CommerceAddress, _request?: CommerceRequest): Observable<T> {
    return EMPTY;
  }

  _delete<T = unknown>(_address: CommerceAddress, _request?: CommerceRequest): Observable<T> {
    return EMPTY;
  }

  /** A request that adds no language, reads no cache and leaves no entry in the log. */
  _plain<T = unknown>(_method: 'GET' | 'PUT', _address: CommerceAddress, _request?: CommerceRequest): Observable<T> {
    return EMPTY;
  }
}
