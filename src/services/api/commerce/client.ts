import { inject } from '@angular/core';
import { type NativeFailure, NativeHttp, type NativeResponse, type Serializer } from '@platform/native-http';
import { mainChain } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { StoredPerson } from '@services/foundation/stored-person';
import { emit, emitError } from '@services/foundation/stream';
import { objToQuery } from '@services/foundation/values';
import { defer, Observable, type Subscriber } from 'rxjs';
import { rememberSession } from '../errors';
import { parse } from '../parse';
import type { UserIdentity } from '../records/person';
import type { StoreId } from '../records/store';
import { ResponseCache, sameAnswer } from '../response-cache';

/** The address of a request, and how to send it. */
export interface CommerceAddress {
  /** A path relative to the base address (see `path`), or a full address when `useBase` is false. */
  url: string;
  /** Uses the base address of the search server instead of the commerce server. */
  search?: boolean;
  /** When false, `url` is a full address, and neither session cookie nor language are sent. */
  useBase?: boolean;
  /** The store to use instead of the client's `storeId`. */
  storeId?: StoreId | null;
  /** Sends the fields of the stored identity as headers. `id+json` also sends the JSON content type. */
  auth?: 'id' | 'id+json';
  /** Emits the cached response before the fresh one (GET and POST only). */
  useCache?: boolean;
  /** The cache key of a POST. Its payload is appended. */
  cacheKey?: string;
  /** The response belongs to another session. Its cookie is only kept by `keepIdentity`, if it begins a new one. */
  otherSession?: boolean;
  /** The request only reads data, although it isn't a GET. It gets the same short timeout as a GET. */
  reads?: boolean;
}

export interface CommerceRequest {
  headers?: Record<string, string>;
  parameters?: Record<string, string>;
  body?: unknown;
}

type Verb = 'get' | 'post' | 'put' | 'delete';

const TAG = 'ApiCommerceProvider';
const SLOW_MS = 2000;
/** For requests that change something on the server. */
const CHANGE_TIMEOUT_MS = 120_000;
/** Failures with these statuses are logged as warnings, all others as errors. */
const EXPECTED_FAILURES = [
  AppConstants.HTTP_BAD_REQUEST,
  AppConstants.HTTP_UNAUTHORIZED,
  AppConstants.HTTP_NOT_FOUND,
] as number[];
const COOKIE_KEY = 'JSESSIONID';

/**
 * Template tag that URL-encodes the inserted values: path`cart/${code}`. Append a value that is already encoded to the
 * result instead, or it would be encoded twice.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(value)));
}

/** Sends all requests. A request is sent on subscribe, isn't cancelled on unsubscribe, and is never retried. */
export class CommerceClient {
  private readonly http = inject(NativeHttp);
  private readonly cache = inject(ResponseCache);
  private readonly secureStorage = inject(SecureStorageProvider);
  private readonly storedPerson = inject(StoredPerson);
  private readonly log = inject(LogProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly env = inject(AppConfigProvider).env;

  /** The language of the servers' texts. */
  readonly langId = this.env.ecommerce.langId;
  /** The store for all requests that don't name another one. */
  storeId: StoreId = mainChain.storeId;
  errorNotConnected = 'Error de conexión a internet';
  /** The session cookie last written to the phone's cookie jar. Any other one in the jar comes from the server. */
  private jarCookie = '';
  /** The session cookies that have come with new identities. */
  private readonly newCookies = new WeakMap<object, string>();

  /**
   * With `useCache`, emits the cached response first, then the fresh one if it differs. If it doesn't differ, the
   * stream never completes: take the first value and don't wait for completion.
   */
  _get<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('get', address, request);
  }

  /** With `useCache`, emits the cached response first, then always the fresh one. */
  _post<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('post', address, request);
  }

  _put<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('put', address, request);
  }

  _delete<T = unknown>(address: CommerceAddress, request?: CommerceRequest): Observable<T> {
    return this.request('delete', address, request);
  }

  /** Sends a request without the language parameter, and doesn't log it. */
  _plain<T = unknown>(method: 'GET' | 'PUT', address: CommerceAddress, request: CommerceRequest = {}): Observable<T> {
    const verb = method === 'GET' ? 'get' : 'put';
    return defer(async () => parse<T>((await this.send(verb, this.fullAddress(address), address, request)).data) as T);
  }

  /**
   * Begins a session: stores its identity together with the cookie that has come with it. `identity` must be the very
   * object that the request has returned. `stored` is what to store in its place, if that differs.
   */
  async keepIdentity(identity: UserIdentity, stored = identity): Promise<void> {
    const cookie = this.newCookies.get(identity);
    this.storedPerson.session.change();
    await Promise.all([
      this.secureStorage.set('userIdentity', stored),
      cookie && this.secureStorage.set(COOKIE_KEY, cookie),
    ]);
  }

  /** Sends a HEAD request. Returns the address after redirects, or null when the request fails. */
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

  /** Returns an address of the storefront. These contain no store id. */
  _baseUrlEcommerce(path: string): string {
    return this.env.ecommerce.urlEcommerce + path;
  }

  /** Returns whether the phone is online. If it isn't, the observer gets an error. */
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
    const cacheKey = address.useCache && this.globalVars.habilitarCache ? keyOf(verb, url, address, request) : null;
    const stored = cacheKey ? await this.cache.read<T>(cacheKey) : null;
    if (stored) emit(observer, stored);

    const answer = await this.answer<T>(verb, url, address, request);
    if (verb === 'get' && stored && sameAnswer(answer, stored)) return;
    if (cacheKey && answer !== null) await this.cache.write(cacheKey, answer);
    emit(observer, answer, true);
  }

  /** Sends the request and parses the response. Logs failures and slow requests. */
  private async answer<T>(verb: Verb, url: string, address: CommerceAddress, request: CommerceRequest) {
    const start = performance.now();
    try {
      const parameters = { ...request.parameters };
      if (verb === 'get' && address.useBase !== false) parameters['langId'] = this.langId;
      const { data, cookie } = await this.send(verb, url, address, { ...request, parameters }).then(
        (answer) => {
          this.logTimeRequest('success get', url, start);
          return answer;
        },
        (failure) => {
          this.logTimeRequest('error get', url, start);
          throw failure;
        },
      );
      if (verb === 'post' && serializerOf(request) !== 'json') return (data || null) as T | null;
      const answer = parse<T>(data);
      if (address.otherSession && answer && cookie) this.newCookies.set(answer, cookie);
      return answer;
    } catch (failure) {
      const level = EXPECTED_FAILURES.includes((failure as NativeFailure).status) ? 'warn' : 'error';
      // The log writes JSON, which would turn an Error into "{}".
      const reason = failure instanceof Error ? `${failure.name}: ${failure.message}` : failure;
      this.log[level](TAG, `_${verb}`, 'optionsUrl', address, 'optionsNative', request, reason);
      throw failure;
    }
  }

  /**
   * Sends the request with the identity and the session cookie. Returns the body and, if the server has sent one, a new
   * session cookie, which is also stored if it's for the current session.
   */
  private async send(verb: Verb, url: string, address: CommerceAddress, request: CommerceRequest) {
    if (hasDotSegment(url)) throw new TypeError('The path contains a "." or ".." segment');
    const onBase = address.useBase !== false;
    const isSameSession = this.storedPerson.session.remember();
    // Both at once, so that they belong to the same session.
    const [identity, cookie] = await Promise.all([
      this.identityHeaders(address.auth),
      onBase ? this.secureStorage.get<string>(COOKIE_KEY) : '',
    ]);
    const headers = { ...identity, ...request.headers };

    // All requests share the cookie jar and the serialiser, so there must be no `await` between here and the call.
    if (onBase) this.http.setCookie(url, (this.jarCookie = cookie));
    this.http.setDataSerializer(verb === 'post' ? serializerOf(request) : 'json');
    let received = '';
    let response: NativeResponse;
    try {
      response = await this.call(verb, url, headers, request, address.reads);
      if (onBase) received = this.http.getCookieString(url);
    } catch (failure) {
      rememberSession(failure, isSameSession);
      throw failure;
    } finally {
      if (this.env.miscellaneous.clearCookies) this.http.clearCookies();
    }
    const isNew = received.includes(COOKIE_KEY) && received !== this.jarCookie;
    if (isNew && !address.otherSession && isSameSession()) await this.secureStorage.set(COOKIE_KEY, received);
    return { data: response.data, cookie: isNew ? received : '' };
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
    const identity = (await this.secureStorage.get<UserIdentity>('userIdentity')) || {};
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

function keyOf(verb: Verb, url: string, address: CommerceAddress, request: CommerceRequest): string {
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

/** Inserted values like "." or ".." would turn the address into that of another resource. */
function hasDotSegment(url: string): boolean {
  return /(^|\/)(\.|%2e){1,2}(\/|$)/i.test(url.split(/[?#]/)[0]);
}
