import { inject, Injectable } from '@angular/core';
import { EventBus } from '@platform/event-bus';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { MPerformanceProvider } from '@services/foundation/performance';
import { LogProvider } from '@services/foundation/log';
import { objToQuery } from '@services/foundation/values';
import type { IClientOptions, MqttClient } from 'mqtt';
import { filter, firstValueFrom, map, merge, type Observable, timeout } from 'rxjs';
import { EVENT_CHANGE_CONNECT } from './network';
import { parse } from './parse';
import { ResponseCache } from './response-cache';
import { type BroadcastKey, BroadcastTopics, MqttTopics, type TopicKey, topicOf } from './topics';

/** Event published twice a second with whether the broker is connected. */
export const EVENT_CONNECT_MQTT = 'connect-mqtt';
/** Event for a received message. The full name is `message-mqtt:<topic>`; it carries the topic and the message text. */
const EVENT_MESSAGE_MQTT = 'message-mqtt';
const MQTT_QOS = 2;
const MQTT_EVENT_INTERVAL = 500;
const TAG = 'ApiResourcesProvider';

/** A response from the services behind the broker. Each service reports success in one of the first four fields. */
interface BrokerAnswer {
  STATUS_CODE?: number | string;
  header?: number | string;
  Éxitoso?: string | boolean;
  Success?: string | boolean;
  ERROR_MESSAGE?: string;
  MENSAJE?: string;
}

/**
 * Sends requests over the message broker (MQTT), for builds that use it. A request waits for events on the app's event
 * bus: the state of the connection and of its subscription, which are published twice a second, and then the response
 * message.
 */
@Injectable({ providedIn: 'root' })
export class Broker {
  private readonly events = inject(EventBus);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly log = inject(LogProvider);
  private readonly cache = inject(ResponseCache);
  private readonly env = inject(AppConfigProvider).env;

  private cliendId = '';
  private client?: MqttClient;
  /** True when not connected and not connecting. */
  private linkDown = true;
  private publisher?: ReturnType<typeof setInterval>;
  /** Whether the broker accepted the subscription, by topic. */
  private readonly grants = new Map<string, boolean>();

  /** Connects to the broker, and reconnects whenever the phone is online but the connection is lost. */
  start(cliendId: string): void {
    this.cliendId = cliendId;
    MPerformanceProvider.start('CARGA_APP.MQTT');
    this.events.on(EVENT_CHANGE_CONNECT).subscribe(([online]) => {
      if (!online && !this.linkDown) this.disconnect();
      // If the MQTT library can't be loaded, the next event tries again.
      if (online && this.linkDown) this.connect().catch(() => (this.linkDown = true));
    });
  }

  /** Publishes the payload on the operation's topic and returns the response. */
  async request<T>(key: TopicKey, payload: object, cache = false): Promise<T> {
    const [question, topic] = [topicOf(key, 'req', this.cliendId)!, topicOf(key, 'resp', this.cliendId)!];
    await this.connected();
    if (!(await this.next(topic))) throw this.globalVars.errorGenerico;

    const message = this.message(topic, payload);
    this.client?.publish(question, JSON.stringify(payload), { qos: MQTT_QOS });
    const answer = this.read<T>(topic, payload, await message);
    if (cache && this.globalVars.habilitarCache) await this.cache.write(`${topic}-${objToQuery(payload)}`, answer);
    return answer;
  }

  /** Returns the next message that the broker sends to all installations. */
  async broadcast<T>(key: BroadcastKey): Promise<T> {
    const topic = BroadcastTopics[key];
    await this.connected();
    const message = firstValueFrom(this.messages(topic));
    this.client?.subscribe(topic, { qos: MQTT_QOS });
    const text = await message;
    this.client?.unsubscribe(topic);
    return JSON.parse(text);
  }

  private async connected(): Promise<void> {
    if (!this.globalVars.connectedMqtt && !(await this.next(EVENT_CONNECT_MQTT))) throw this.globalVars.errorGenerico;
  }

  /** Returns the value of the next event with that name, or false when none arrives in time. */
  private next(event: string): Promise<boolean> {
    return firstValueFrom(this.events.on(event).pipe(timeout(this.env.time.outRequest))).then(
      ([on]) => on === true,
      () => false,
    );
  }

  /** Emits the messages on a topic. Fails when the connection is lost. */
  private messages(topic: string): Observable<string> {
    const message = this.events.on(`${EVENT_MESSAGE_MQTT}:${topic}`).pipe(map(([, text]) => text as string));
    const lost = this.events.on(EVENT_CONNECT_MQTT).pipe(
      filter(([connected]) => !connected),
      map(() => {
        throw this.globalVars.errorGenerico;
      }),
    );
    return merge(message, lost);
  }

  /** Returns the next message on a topic. */
  private message(topic: string, payload: object): Promise<string> {
    const late = () => {
      this.log.error(TAG, 'message timeout:', topic, payload);
      // The connection may be dead, so close it. The next network event opens a new one.
      this.disconnect();
      throw 'timeout';
    };
    return firstValueFrom(this.messages(topic).pipe(timeout({ first: this.env.time.outRequest, with: late })));
  }

  private read<T>(topic: string, payload: object, text: string): T {
    let answer: BrokerAnswer;
    try {
      answer = parse<BrokerAnswer>(text) ?? {};
    } catch (error) {
      const failure = { msg: 'Fallo en respuesta de Mqtt', error: String(error) };
      this.log.error(TAG, 'emitOnMessage', topic, payload, failure);
      throw failure;
    }
    if (isSuccess(answer)) return answer as T;
    this.log.error(TAG, 'emitOnMessage', topic, payload, answer);
    throw answer.ERROR_MESSAGE || answer.MENSAJE;
  }

  private async connect(): Promise<void> {
    this.linkDown = false;
    const { broker, port, ssl, username, password, timeout } = this.env.mqtt;
    // If no port is configured, the broker runs on the same host as the app.
    const host = port ? `${broker}:${port}` : location.host;
    const client = await this.open(`${ssl ? 'wss' : 'ws'}://${host}/mqtt`, {
      clientId: this.cliendId,
      username,
      password,
      keepalive: 60,
      connectTimeout: Number(timeout) * 1000,
      reconnectPeriod: 0,
      // By default the library uses a worker created from a blob, which the content security policy forbids.
      timerVariant: 'native',
    });
    this.client = client;
    client.on('connect', () => {
      this.setConnected(true);
      for (const key of Object.keys(MqttTopics)) this.subscribeTopic(topicOf(key, 'resp', this.cliendId)!);
      MPerformanceProvider.measure('CARGA_APP.MQTT');
    });
    client.on('message', (topic, text) =>
      this.events.publish(`${EVENT_MESSAGE_MQTT}:${topic}`, topic, text.toString()),
    );
    // Without a listener this event would throw. The `close` event that follows does the work.
    client.on('error', () => undefined);
    client.on('close', () => {
      if (client !== this.client) return;
      this.log.warn(TAG, 'disconnect-mqtt', broker, port, 'isConnectNetwork', this.globalVars.isConnectNetwork);
      this.disconnect();
    });
  }

  /** Loads the MQTT library only when needed: it is large, and most builds never use it. */
  protected async open(url: string, options: IClientOptions): Promise<MqttClient> {
    return (await import('mqtt')).default.connect(url, options);
  }

  private disconnect(): void {
    const client = this.client;
    this.client = undefined;
    this.linkDown = true;
    this.setConnected(false);
    client?.end(true);
  }

  private setConnected(connected: boolean): void {
    this.globalVars.connectedMqtt = connected;
    this.publisher ??= setInterval(() => {
      this.events.publish(EVENT_CONNECT_MQTT, this.globalVars.connectedMqtt);
      for (const [topic, granted] of this.grants) this.events.publish(topic, granted);
    }, MQTT_EVENT_INTERVAL);
  }

  private subscribeTopic(topic: string): void {
    this.client?.subscribe(topic, { qos: MQTT_QOS }, (error) => this.grants.set(topic, !error));
  }
}

/** Services send these values either as numbers and booleans or as strings. */
function isSuccess(answer: BrokerAnswer): boolean {
  return (
    [answer.STATUS_CODE, answer.header].some((status) => Number(status) === AppConstants.HTTP_OK) ||
    [answer.Éxitoso, answer.Success].some((mark) => String(mark) === 'true')
  );
}
