import { inject } from '@angular/core';
import { type NativeFailure, NativeHttp, type NativeResponse, type Serializer } from '@platform/native-http';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { emit, emitError } from '@services/foundation/stream';
import { objToQuery } from '@services/foundation/values';
import { defer, Observable, type Subscriber } from 'rxjs';
import type { UserIdentity } from '../records/person';
import type { StoreId } from '../records/store';
import { ResponseCache, sameAnswer } from '../response-cache';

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
  /** Changes nothing on the server, though it's no GET: waits no longer than one. */
  reads?: boolean;
}

export interface CommerceRequest {
  headers?: Record<string, string>;
  /** Query parameters. */
  parameters?: Record<string, string>;
  body?: unknown;
}

type Verb = 'get' | 'post' | 'put' | 'delete';

const TAG = 'ApiCommerceProvider';
const SLOW_MS = 2000;
/** Milliseconds, for requests that change something on the server. */
const CHANGE_TIMEOUT_MS = 120_000;
/** These are logged as warnings, all others as errors. */
const EXPECTED_FAILURES = [
  AppConstants.HTTP_BAD_REQUEST,
  AppConstants.HTTP_UNAUTHORIZED,
  AppConstants.HTTP_NOT_FOUND,
] as number[];
const COOKIE_KEY = 'JSESSIONID';

/**
 * The path with each of its variable parts encoded once: path`cart/${code}`.
 * A value that the server has encoded already is appended to the result, not put into it.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(value)));
}

/**
 * Sends every request of the app. A request starts with the subscription, isn't cancelled by its end, and is never
 * repeated.
 */
export class CommerceClient {
  private readonly http = inject(NativeHttp);
  private readonly cache = inject(ResponseCache);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly log = inject(LogProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly env = inject(AppConfigProvider).env;

  /** The store whose id goes into every address that names no other. */
  storeId: StoreId = this.env.ecommerce.storeIdQuenforta;
  errorNotConnected = 'Error de conexión a internet';
  /** The session cookie as last put into the phone's cookie jar: any other came from the server. */
  private jarCookie = '';

  /**
   * With the cache, the stored copy comes first and the fresh answer only when it differs; the stream
   * stays open when it doesn't. Take the first value, never wait for completion.
   */
  _get<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('get', address, request);
  }

  /** With the cache, the stored copy comes first, then always the fresh answer. */
  _post<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('post', address, request);
  }

  _put<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('put', address, request);
  }

  _delete<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('delete', address, request);
  }

  /** A request that adds no language and leaves no entry in the log. */
  _plain<T = unknown>(method: 'GET' | 'PUT', address: CommerceAddress, request: CommerceRequest = {}): Observable<T> {
    const verb = method === 'GET' ? 'get' : 'put';
    return defer(async () => parse<T>(await this.send(verb, this.fullAddress(address), address, request)) as T);
  }

  /** The address that answers a HEAD request for `url`, null when none does. */
  head(url: string): Observable<string | null> {
    return defer(() =>
      this.http.head(url, this.env.time.outRequest).then(
        (response) => (response.status === AppConstants.HTTP_OK ? response.url : null),
        () => null,
      ),
    );
  }

  baseURL(path = '', search = false, storeId: StoreId | null = null): string {
    const base = search ? this.env.ecommerce.urlSearch : this.env.ecommerce.urlWcs;
    return `${base}${storeId ?? this.storeId}/${path}`;
  }

  /** An address of the storefront, where no store id is needed. */
  _baseUrlEcommerce(path: string): string {
    return this.env.ecommerce.urlEcommerce + path;
  }

  /** Whether there is a connection; without one the observer, if any, is failed. */
  _isConnectedNetwork(observer?: Subscriber<unknown>): boolean {
    if (this.globalVars.isConnectNetwork) return true;
    if (observer) emitError(observer, this.errorNotConnected);
    return false;
  }

  private request<T>(verb: Verb, address: CommerceAddress, request: CommerceRequest = {}): Observable<T> {
    return new Observable<T>((observer) => {
      this.run(verb, address, request, observer).catch((failure) => emitError(observer, failure));
    });
  }

  private async run<T>(
    verb: Verb,
    address: CommerceAddress,
    request: CommerceRequest,
    observer: Subscriber<T | null>,
  ): Promise<void> {
    const url = this.fullAddress(address);
    const cacheKey = address.useCache && this.globalVars.habilitarCache ? entryOf(verb, url, address, request) : null;
    const stored = cacheKey ? await this.cache.read<T>(cacheKey) : null;
    if (stored) emit(observer, stored);

    const answer = await this.answer<T>(verb, url, address, request);
    if (verb === 'get' && stored && sameAnswer(answer, stored)) return;
    if (cacheKey && answer !== null) await this.cache.write(cacheKey, answer);
    emit(observer, answer, true);
  }

  /** Sends and reads the answer; slow calls and failures go to the log. */
  private async answer<T>(verb: Verb, url: string, address: CommerceAddress, request: CommerceRequest) {
    const start = performance.now();
    try {
      const parameters = { ...request.parameters };
      if (verb === 'get' && address.useBase !== false) parameters['langId'] = this.env.ecommerce.langId;
      const text = await this.send(verb, url, address, { ...request, parameters }).then(
        (answer) => {
          this.logTimeRequest('success get', url, start);
          return answer;
        },
        (failure) => {
          this.logTimeRequest('error get', url, start);
          throw failure;
        },
      );
      return verb === 'post' && serializerOf(request) !== 'json' ? ((text || null) as T | null) : parse<T>(text);
    } catch (failure) {
      const level = EXPECTED_FAILURES.includes((failure as NativeFailure).status) ? 'warn' : 'error';
      // JSON writes an Error as an empty record.
      const reason = failure instanceof Error ? `${failure.name}: ${failure.message}` : failure;
      this.log[level](TAG, `_${verb}`, 'optionsUrl', address, 'optionsNative', request, reason);
      throw failure;
    }
  }

  /** Sends with the identity and the session cookie, keeps the cookie that comes back, and answers the body. */
  private async send(verb: Verb, url: string, address: CommerceAddress, request: CommerceRequest): Promise<string> {
    if (hasDotSegment(url)) throw new TypeError('A part of the path is "." or ".."');
    const onBase = address.useBase !== false;
    const headers = { ...(await this.identityHeaders(address.auth)), ...request.headers };
    const cookie = onBase ? ((await this.secureStorage.get(COOKIE_KEY)) as string | null) : null;

    // All requests share the cookie jar and the serialiser: no `await` between here and the call.
    if (onBase) this.http.setCookie(url, (this.jarCookie = cookie ?? ''));
    this.http.setDataSerializer(verb === 'post' ? serializerOf(request) : 'json');
    let received = '';
    let response: NativeResponse;
    try {
      response = await this.call(verb, url, headers, request, address.reads);
      if (onBase) received = this.http.getCookieString(url);
    } finally {
      if (this.env.miscellaneous.clearCookies) this.http.clearCookies();
    }
    if (received.includes(COOKIE_KEY) && received !== this.jarCookie) {
      await this.secureStorage.set(COOKIE_KEY, received);
    }
    return response.data;
  }

  private call(
    verb: Verb,
    url: string,
    headers: Record<string, string>,
    { parameters, body }: CommerceRequest,
    reads = verb === 'get',
  ): Promise<NativeResponse> {
    const longestWait = reads ? this.env.time.outRequest : CHANGE_TIMEOUT_MS;
    switch (verb) {
      case 'get':
        return this.http.get(url, parameters, headers, longestWait);
      case 'delete':
        return this.http.delete(url, parameters, headers, longestWait);
      default:
        return this.http[verb](url, body, headers, longestWait);
    }
  }

  private async identityHeaders(auth: CommerceAddress['auth']): Promise<Record<string, string>> {
    if (!auth) return {};
    const identity = ((await this.secureStorage.get('userIdentity')) || {}) as UserIdentity;
    const texts = Object.entries(identity).filter((entry): entry is [string, string] => typeof entry[1] === 'string');
    return { ...Object.fromEntries(texts), ...(auth === 'id+json' && AppConstants.JSON_HEADERS) };
  }

  private fullAddress({ url, search, useBase, storeId }: CommerceAddress): string {
    return useBase === false ? url : this.baseURL(url, search, storeId);
  }

  private logTimeRequest(label: string, url: string, start: number): void {
    const elapsed = performance.now() - start;
    if (elapsed < SLOW_MS) return;
    this.log.error('perfomance request', `La llamada a ${label} ${url} tardó ${elapsed} milisegundos.`);
  }
}

function entryOf(verb: Verb, url: string, address: CommerceAddress, request: CommerceRequest): string {
  if (verb === 'get') return url;
  const body = request.body as { payload?: object } | undefined;
  return `${address.cacheKey}-${objToQuery(body?.payload ?? body)}`;
}

function serializerOf({ headers }: CommerceRequest): Serializer {
  switch (headers?.['Content-Type']?.toLowerCase().trim()) {
    case 'application/x-www-form-urlencoded':
      return 'urlencoded';
    case 'plain/text':
      return 'utf8';
    default:
      return 'json';
  }
}

/** A part "." or ".." would make it the address of another resource. */
function hasDotSegment(url: string): boolean {
  return /(^|\/)(\.|%2e){1,2}(\/|$)/i.test(url.split(/[?#]/)[0]);
}

/** An empty body is answered as null. */
function parse<T>(text: string): T | null {
  return text ? (JSON.parse(text) as T) : null;
}
