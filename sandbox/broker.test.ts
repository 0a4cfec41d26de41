/*
 * Runs the sandbox server on a free local port and speaks to its MQTT broker with a real client
 * over a WebSocket. The single test goes through a refused password, questions with their answers,
 * and a dictionary that arrives merely by subscribing.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import mqtt from 'mqtt';
import { buildServer } from './server.ts';

const server = await buildServer('dist/app');
const address = (await server.listen({ port: 0, host: '127.0.0.1' })).replace('http', 'ws') + '/mqtt';
after(() => server.close());

const connect = (password: string) =>
  mqtt.connectAsync(address, { clientId: '42', username: 'sandbox', password, reconnectPeriod: 0 });

test('the broker checks the password, answers requests and sends the dictionary', async () => {
  await assert.rejects(connect('otra'));

  const client = await connect('sandbox');
  const next = async (topic: string, question?: object) => {
    // Listening starts before the subscription, because a broadcast is sent as soon as the broker
    // sees it.
    const message = new Promise<Buffer>((resolve) => client.once('message', (_topic, text) => resolve(text)));
    await client.subscribeAsync(topic, { qos: 2 });
    // A question goes to the twin topic: .../STATUS/RESP becomes .../STATUS/REQ.
    if (question) await client.publishAsync(topic.replace('RESP', 'REQ'), JSON.stringify(question), { qos: 2 });
    return JSON.parse((await message).toString());
  };
  const ask = (NoTarjeta: string) => next('KZ/CLUBKZ/42/ACCOUNT/STATUS/RESP', { NoTarjeta });
  assert.equal((await ask('6003110000004821')).TarjetaHabiente, 'DIEGO PAREDES CRUZ');
  assert.equal((await ask('1')).STATUS_CODE, 404);

  const { data } = await next('KZ/CLUBKZ/WEBAPP/DICCIOONARIOS_CMS_RETURN');
  assert.equal(
    data.diccionarios['falballback-url-noticia'],
    address.replace('ws', 'http').replace('/mqtt', '/assets/img/sin-foto.svg'),
  );
  await client.endAsync();
});
