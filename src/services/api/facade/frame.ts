import { inject, Injector } from '@angular/core';
import { Device } from '@platform/device';
import { KeyValueStorage } from '@platform/key-value-storage';
import { Geolocation } from '@platform/location';
import { mainChain } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { digest } from '@services/foundation/digest';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { LogProvider } from '@services/foundation/log';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { TranslateProvider } from '@services/foundation/translate';
import dayjs from 'dayjs';
import { defer, firstValueFrom, from, type Observable, type Subscriber, switchMap, take, throwError } from 'rxjs';
import { settings } from '../../../settings';
import { Broker } from '../broker';
import { ApiCommerceProvider } from '../commerce';
import { OrderGate } from '@services/foundation/order-gate';
import type { StoreId } from '../records/store';
import { ResponseCache } from '../response-cache';
import {
  type BroadcastKey,
  CHANGES,
  type TopicKey,
  topicOf,
  TRANSPORT_HTTP,
  TRANSPORT_MODE,
  TRANSPORT_MQTT,
  type TransportMode,
} from '../topics';

/** The services and helper methods that all operations in this folder share. */
export class ApiFrame {
  readonly commerce = inject(ApiCommerceProvider);
  readonly storage = inject(KeyValueStorage);
  readonly secureStorage = inject(SecureStorageProvider);
  readonly globalVars = inject(GlobalVarsProvider);
  readonly env = inject(AppConfigProvider).env;
  readonly log = inject(LogProvider);
  readonly loader = inject(LoaderProvider);
  readonly device = inject(Device);
  readonly geolocation = inject(Geolocation);
  private readonly cache = inject(ResponseCache);
  private readonly broker = inject(Broker);
  private readonly gate = inject(OrderGate);
  private readonly injector = inject(Injector);

  storeId: StoreId = mainChain.storeId;
  /** The products that are probably in the cart of each store, by their ids: they are asked for together with it. */
  readonly expectedProducts = new Map<string, string[]>();
  /** The id of this installation, used in its topics. Empty until `clientId` has resolved. */
  cliendId = '';
  readonly clientId = this.establishClientId();
  /** Whether this build sends all topic requests over the message broker. */
  private readonly hasBroker = settings.transport === TRANSPORT_MQTT;
  private brokerStarted = false;

  constructor() {
    if (this.hasBroker) void this.clientId.then((id) => this.startBroker(id));
  }

  /** The dictionary. Injected only when used, because it is itself loaded through this service. */
  get translate(): TranslateProvider {
    return this.injector.get(TranslateProvider);
  }

  /** Returns an address of the web services. */
  _baseUrlWebApp(path: string, version = this.env.versiones.webAppApi): string {
    return this.env.webapp.urlApi + version + path;
  }
  /** Returns an address of the microservices. */
  _baseUrlMS(path: string): string {
    return this.env.microservicios.vantrel + path;
  }
  /** Returns an address of the QR service. */
  _baseUrlkzQR(path: string): string {
    return this.env.kzQr.urlApi + path;
  }

  /** Returns whether the phone is online. If it isn't, the observer gets an error. */
  _isConnectedNetwork(observer?: Subscriber<unknown>): boolean {
    return this.commerce._isConnectedNetwork(observer);
  }

  /** Emits only the first value of a request, then completes. A cached request still updates the cache afterwards. */
  answer<T>(request: Observable<T>): Observable<T> {
    return request.pipe(take(1));
  }
  /** Like `answer`, but while offline it fails immediately and sends nothing. */
  checked<T>(request: () => Observable<T>): Observable<T> {
    return this.answer(
      defer(() => (this._isConnectedNetwork() ? request() : throwError(() => this.commerce.errorNotConnected))),
    );
  }
  /** Like `checked`, for a request that changes the open order. While an order is being paid, it waits. */
  changing<T>(request: () => Observable<T> | Promise<T>): Observable<T> {
    return this.checked(() => from(this.gate.pass(() => firstValueFrom(from(request())))));
  }

  /** `topicOf` for this installation. */
  getTopic(key: string, kind: string): string | null {
    return topicOf(key, kind, this.cliendId);
  }

  /**
   * Sends a topic request over HTTP or the broker. With `cache`, a request over HTTP emits the cached response first,
   * then always the fresh one; use `answer` to take only the first. With `bare`, the fields are sent without the id of
   * this installation.
   */
  topicRequest<T = unknown>(
    key: TopicKey,
    fields: object,
    {
      mode = TRANSPORT_MODE,
      cache = false,
      bare = false,
    }: { mode?: TransportMode; cache?: boolean; bare?: boolean } = {},
  ): Observable<T> {
    return from(this.clientId).pipe(
      switchMap((cliendId) => {
        if (mode === TRANSPORT_HTTP) {
          return this.commerce._post<T>(
            {
              url: this._baseUrlWebApp('peticiones/webapp'),
              useBase: false,
              useCache: cache,
              reads: !CHANGES.includes(key),
              cacheKey: this.getTopic(key, 'resp')!,
            },
            { body: this.setBodyRequest(fields, this.getTopic(key, 'req')!) },
          );
        }
        if (!this.hasBroker && !settings.statementsOverBroker) throw this.globalVars.errorGenerico;
        this.startBroker(cliendId);
        return this.broker.request<T>(key, bare ? fields : { topic_id: cliendId, ...fields }, cache);
      }),
    );
  }

  /** Returns the broker's next message to all installations. Fails immediately in builds without the broker. */
  broadcast<T = unknown>(key: BroadcastKey): Observable<T> {
    return defer(() => {
      if (!this.hasBroker) throw this.globalVars.errorGenerico;
      return this.broker.broadcast<T>(key);
    });
  }

  /** Returns the body of a topic request over HTTP. */
  setBodyRequest(payload: object, topic: string) {
    return { topic, payload: { topic_id: this.cliendId, ...payload }, secret_key: settings.envelopeKey };
  }

  /** Returns a response from the cache, or null. */
  getDataCached<T = unknown>(key: string): Promise<T | null> {
    return this.cache.read<T>(key);
  }

  /** Returns the address of an image if it exists, else null. An existing image isn't checked again for a month. */
  head(url: string): Observable<string | null> {
    return defer(async () => {
      const key = await digest(url);
      if ((await this.knownImages())[key]) return url;
      const found = await firstValueFrom(this.commerce.head(url));
      if (found) {
        const expiry = dayjs().add(1, 'month').format('YYYY-MM-DD');
        await this.storage.set('head', { ...(await this.knownImages()), [key]: expiry });
      }
      return found;
    });
  }

  /** The images that needn't be checked now, each with the date from which it must be. */
  private async knownImages(): Promise<Record<string, string>> {
    const today = dayjs().format('YYYY-MM-DD');
    const all = Object.entries((await this.cache.read<Record<string, string>>('head')) ?? {});
    return Object.fromEntries(all.filter(([, expiry]) => expiry > today));
  }

  /** Builds that use the broker only for card statements start it with the first statement. */
  private startBroker(cliendId: string): void {
    if (!this.brokerStarted) this.broker.start(cliendId);
    this.brokerStarted = true;
  }

  /** Returns a random number, which is created once per installation. */
  private async establishClientId(): Promise<string> {
    let id = await this.storage.get<string>('client-id').catch(() => null);
    if (!id) {
      id = String(Math.floor(Math.random() * 1e13));
      await this.storage.set('client-id', id);
    }
    return (this.cliendId = id);
  }
}
