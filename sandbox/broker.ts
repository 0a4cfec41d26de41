import { Aedes } from 'aedes';
import type { FastifyInstance } from 'fastify';
import type { Server } from 'node:http';
import { createWebSocketStream, WebSocketServer } from 'ws';
import { interests } from './data/news.ts';
import { dictionaryFor } from './routes/content.ts';
import { answerTopic } from './topics.ts';

const CREDENTIAL = 'sandbox';

/** What a client receives as soon as it subscribes to one of these topics. It is the same for every client. */
const broadcasts: Record<string, (origin: string) => unknown> = {
  'KZ/CLUBKZ/WEBAPP/DICCIOONARIOS_CMS_RETURN': (origin) => ({ data: { diccionarios: dictionaryFor(origin) } }),
  'KZ/CLUBKZ/WEBAPP/INTERESES_CMS_RETURN': () => ({ data: { intereses: interests } }),
};

/** The MQTT broker, over a WebSocket at `/mqtt`. The response to ".../REQ" is sent to the same topic with "RESP". */
export function broker(server: FastifyInstance): void {
  let stop: (() => Promise<void>) | undefined;
  server.addHook('onListen', async () => {
    stop = await start(server.server);
  });
  server.addHook('preClose', async () => stop?.());
}

async function start(server: Server): Promise<() => Promise<void>> {
  const aedes = await Aedes.createBroker();
  const sockets = new WebSocketServer({ noServer: true });
  const origins = new Map<string, string>();

  const send = (topic: string, answer: unknown) =>
    aedes.publish(
      { cmd: 'publish', topic, payload: JSON.stringify(answer), qos: 1, dup: false, retain: false },
      () => undefined,
    );
  aedes.authenticate = (_client, username, password, done) =>
    done(null, username === CREDENTIAL && password?.toString() === CREDENTIAL);
  aedes.on('publish', ({ topic, payload }, client) => {
    if (!client || !/\/REQ(\/|$)/.test(topic)) return;
    let question: Record<string, unknown>;
    try {
      question = JSON.parse(payload.toString());
    } catch {
      return;
    }
    send(topic.replace(/\/REQ(?=\/|$)/, '/RESP'), answerTopic(topic, question));
  });
  aedes.on('subscribe', (subscriptions, client) => {
    for (const { topic } of subscriptions) {
      const answer = broadcasts[topic]?.(origins.get(client.id) ?? '');
      if (answer) send(topic, answer);
    }
  });

  server.on('upgrade', (request, socket, head) => {
    if (!request.url?.startsWith('/mqtt')) {
      socket.destroy();
      return;
    }
    sockets.handleUpgrade(request, socket, head, (connection) => {
      const stream = createWebSocketStream(connection);
      // Closing the page breaks the connection. Without this listener, that error would end the sandbox.
      stream.on('error', () => stream.destroy());
      const client = aedes.handle(stream, request);
      client.on('connected', () => origins.set(client.id, `http://${request.headers.host}`));
    });
  });
  return async () => {
    for (const connection of sockets.clients) connection.terminate();
    await new Promise<void>((resolve) => aedes.close(() => resolve()));
  };
}
