import { inject } from '@angular/core';
import { Device } from '@platform/device';
import { EventBus } from '@platform/event-bus';
import { KeyValueStorage } from '@platform/key-value-storage';
import { Geolocation } from '@platform/location';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { EMPTY, type Observable } from 'rxjs';
import { ApiCommerceProvider } from '../commerce';
import type { StoreId } from '../records/store';
import type { BroadcastKey, TopicKey, TransportMode } from '../topics';

/** What every family of operations shares. */
export class ApiFrame {
  readonly commerce = inject(ApiCommerceProvider);
  readonly storage = inject(KeyValueStorage);
  readonly globalVars = inject(GlobalVarsProvider);
  readonly device = inject(Device);
  readonly geolocation = inject(Geolocation);
  readonly events = inject(EventBus);

  storeId: StoreId = '1';
  errorNotConnected = 'Error de conexión a internet';
  /** Names this installation in its topics; empty until `clientId` has settled. */
  cliendId = '';

  /** An address of the web services. */
  _baseUrlWebApp(path: string, version = 'v1/'): string {
    return version + path;
  }
  /** An address of the microservice host. */
  _baseUrlMS(path: string): string {
    return path;
  }
  /** An address of the QR service. */
  _baseUrlkzQR(path: string): string {
    return path;
  }

  _isConnectedNetwork(): boolean {
    return true;
  }

  /** The first value of a request, then completion: a cached read only refreshes its copy after that. */
  answer<T>(_request: Observable<T>): Observable<T> {
    return EMPTY;
  }
  /** As `answer`, but offline it fails at once and sends nothing. */
  checked<T>(_request: () => Observable<T>): Observable<T> {
    return EMPTY;
  }

  /**
   * Asks on an operation's topic, over HTTP or the broker. With `cache` the stored copy comes
   * first (over HTTP), then always the fresh one: `answer` takes the first.
   */
  topicRequest<T = unknown>(
    _key: TopicKey,
    _fields: object,
    _options: { mode?: TransportMode; cache?: boolean } = {},
  ): Observable<T> {
    return EMPTY;
  }
  /** Waits for the broker's next message to all installations; fails at once where there is no broker. */
  broadcast<T = unknown>(_key: BroadcastKey): Observable<T> {
    return EMPTY;
  }

  /** A stored answer of the response cache, or null. */
  async getDataCached<T = unknown>(_key: string): Promise<T | null> {
    return null;
  }
}
