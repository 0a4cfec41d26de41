/*
 * Tests the broker without a network or real time. `TestBroker` hands out a `FakeConnection`
 * wherever a real one would be opened, and the tests fire its events by hand. `pass` moves the
 * fake clock and publishes the network state, which is what makes the broker connect and send.
 * `ask` starts a request without waiting for it, so a test can then deliver a message, close the
 * connection or let time run out, and look at the result.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EventBus } from '@platform/event-bus';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import type { MqttClient } from 'mqtt';
import { Broker } from './broker';
import { EVENT_CHANGE_CONNECT } from './network';

type Handler = (...args: unknown[]) => void;

/** An MQTT connection controlled by the test. */
class FakeConnection {
  readonly published: { topic: string; payload: unknown }[] = [];
  readonly subscribed: string[] = [];
  ended = false;
  /**
   * Holds one handler for each event; registering another replaces the first.
   */
  private readonly handlers: Record<string, Handler> = {};

  on(event: string, handler: Handler): void {
    this.handlers[event] = handler;
  }
  fire(event: string, ...args: unknown[]): void {
    this.handlers[event]?.(...args);
  }
  /**
   * Answers at once. A topic with CUSTOMER in it is refused, which lets a test ask for something
   * that has no subscription.
   */
  subscribe(topic: string, _options: unknown, granted?: (error: Error | null) => void): void {
    this.subscribed.push(topic);
    granted?.(topic.includes('CUSTOMER') ? new Error('refused') : null);
  }
  unsubscribe(topic: string): void {
    this.subscribed.splice(this.subscribed.indexOf(topic), 1);
  }
  /**
   * Parses the payload, so that tests compare objects and not the text of the JSON.
   */
  publish(topic: string, payload: string): void {
    this.published.push({ topic, payload: JSON.parse(payload) });
  }
  end(): void {
    this.ended = true;
  }
}

@Injectable()
class TestBroker extends Broker {
  /**
   * Contains closed connections too, oldest first, so its length tells how often the broker has
   * connected.
   */
  readonly connections: FakeConnection[] = [];
  protected override async open(): Promise<MqttClient> {
    const connection = new FakeConnection();
    this.connections.push(connection);
    return connection as unknown as MqttClient;
  }
}

describe('requests over the message broker', () => {
  const STATEMENT = 'KZ/CLUBKZ/42/ACCOUNT/STATUS';
  let broker: TestBroker;
  let globalVars: GlobalVarsProvider;

  /** Advances the clock and publishes the network state twice a second, as `NetworkProvider` does. */
  async function pass(ms: number, online = true): Promise<void> {
    // Publishes first and then advances: `pass(1000)` publishes at 0 and at 500 ms and ends at
    // 1000.
    for (let passed = 0; passed < ms; passed += 500) {
      TestBed.inject(EventBus).publish(EVENT_CHANGE_CONNECT, online, 'wifi');
      await vi.advanceTimersByTimeAsync(500);
    }
  }
  // One step lets the broker open a connection, which counts as established only after the
  // `connect` event. Call it while the broker has none, or the newest existing one is fired again.
  async function connect(): Promise<FakeConnection> {
    await pass(500);
    const connection = broker.connections.at(-1)!;
    connection.fire('connect');
    return connection;
  }
  /** Sends a request and returns an array that is empty until the request ends, then contains its result. */
  function ask(
    payload: object = { NoTarjeta: '1' },
    key: 'razozEstadoCuenta' | 's2creditDetails' = 'razozEstadoCuenta',
  ) {
    // Awaiting the request here would block the test, since the clock only moves through `pass`. A
    // rejection is stored as `{ failure }`, which tells it from an answer.
    const ended: unknown[] = [];
    broker.request(key, payload).then(
      (answer) => ended.push(answer),
      (failure) => ended.push({ failure }),
    );
    return ended;
  }

  beforeEach(() => {
    // Comes before the broker is created, so that the timers it starts are fake ones.
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [{ provide: Broker, useClass: TestBroker }] });
    globalVars = TestBed.inject(GlobalVarsProvider);
    globalVars.errorGenerico = 'Algo pasó';
    broker = TestBed.inject(Broker) as TestBroker;
    // This number becomes part of the topics, as in `STATEMENT`.
    broker.start('42');
  });

  it('sends requests once connected and subscribed, and gives the response to every waiting request', async () => {
    const ended = [ask(), ask()];
    await pass(1000, false);
    expect(broker.connections).toEqual([]);

    const connection = await connect();
    expect(connection.subscribed).toHaveLength(22);
    await pass(1000);
    // Each of the two equal requests is published, yet the single response below ends both.
    expect(connection.published).toEqual(Array(2).fill({ topic: `${STATEMENT}/REQ`, payload: { NoTarjeta: '1' } }));
    connection.fire('message', `${STATEMENT}/RESP`, '{"STATUS_CODE":"200","SaldoActual":"5"}');
    await pass(500);
    expect(ended).toEqual(Array(2).fill([{ STATUS_CODE: '200', SaldoActual: '5' }]));
  });

  // The first three responses count as success, each by a different field. Status 500 fails with
  // the text of `MENSAJE`, and text that isn't JSON fails with a fixed message and the error.
  it.each([
    ['{"Success":"true"}', { Success: 'true' }],
    ['{"Éxitoso":true}', { Éxitoso: true }],
    ['{"header":200}', { header: 200 }],
    ['{"STATUS_CODE":500,"MENSAJE":"x"}', { failure: 'x' }],
    ['<html>', { failure: { msg: 'Fallo en respuesta de Mqtt', error: expect.any(String) } }],
  ])('reads the response %s', async (text, end) => {
    const connection = await connect();
    const ended = ask();
    await pass(1000);
    connection.fire('message', `${STATEMENT}/RESP`, text);
    await pass(500);
    expect(ended).toEqual([end]);
  });

  it('fails without a subscription, a connection or a response in time, and reconnects', async () => {
    let connection = await connect();
    const refused = ask({}, 's2creditDetails');
    await pass(1000);
    expect(refused).toEqual([{ failure: 'Algo pasó' }]);

    const lost = ask();
    await pass(1000);
    connection.fire('close');
    expect(globalVars.connectedMqtt).toBe(false);
    // Moves the clock without publishing the network state, so the waiting request fails before
    // the broker is prompted to reconnect.
    await vi.advanceTimersByTimeAsync(500);
    expect(lost).toEqual([{ failure: 'Algo pasó' }]);

    connection = await connect();
    const unanswered = ask();
    // After 30 seconds the request still waits; it times out within the second that follows.
    await pass(30_000);
    expect(unanswered).toEqual([]);
    await pass(1000);
    expect(unanswered).toEqual([{ failure: 'timeout' }]);
    expect(connection.ended).toBe(true);
    // The first connection was closed, the second was ended by the timeout, and the third has been
    // opened since.
    expect(broker.connections).toHaveLength(3);
  });

  it('tries again when the MQTT library could not be loaded', async () => {
    // The cast gets around `open` being protected. The spy calls the real method except for the
    // one rejection set below.
    const open = vi.spyOn(broker as unknown as { open(): Promise<MqttClient> }, 'open');
    open.mockRejectedValueOnce(new TypeError('Failed to fetch'));
    // Two steps: the first attempt fails and the second opens the connection.
    await pass(1000);
    expect(open).toHaveBeenCalledTimes(2);
    expect(broker.connections).toHaveLength(1);
  });

  it('uses only one timer, even after many reconnects', async () => {
    (await connect()).fire('close');
    const timers = vi.getTimerCount();
    // Ten more connections after the first make eleven. One timer left behind by each would raise
    // the count by ten.
    for (let time = 0; time < 10; time++) (await connect()).fire('close');
    expect(broker.connections).toHaveLength(11);
    // What an earlier test has left running may have started a timer too, but not ten.
    expect(vi.getTimerCount()).toBeLessThan(timers + 10);
  });

  it('returns one message sent to all installations, then unsubscribes; fails when the connection is lost', async () => {
    const connection = await connect();
    const dictionary = broker.broadcast('diccionario');
    await pass(500);
    // The broadcast subscribes after the regular topics, so its topic is the last one.
    const topic = connection.subscribed.at(-1)!;
    expect(topic).toBe('KZ/CLUBKZ/WEBAPP/DICCIOONARIOS_CMS_RETURN');
    connection.fire('message', topic, '{"data":{}}');
    expect(await dictionary).toEqual({ data: {} });
    expect(connection.subscribed).not.toContain(topic);

    // The handler is attached at once, so the rejection is never unhandled while the clock
    // advances, and the failure becomes a value to compare.
    const lost = broker.broadcast('intereses').catch((failure) => failure);
    await pass(500);
    connection.fire('close');
    await vi.advanceTimersByTimeAsync(500);
    expect(await lost).toBe('Algo pasó');
  });
});
