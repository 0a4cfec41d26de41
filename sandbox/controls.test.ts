/*
 * Exercises the sandbox's own controls over real connections, so that a dropped response reaches
 * `fetch` as a failure. The tests set faults, dictionary entries or an expiry with `sandbox.post`,
 * send ordinary requests with `call`, and compare what the client got with what the server stored
 * or logged. Faults, log and data live in one server, hence the reset before each test.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { remoteControl } from './remote-control.ts';
import { buildServer } from './server.ts';

const server = await buildServer('dist/app');
const sandbox = remoteControl(await server.listen({ port: 0, host: '127.0.0.1' }));
after(() => server.close());
beforeEach(() => sandbox.post('reset'));

const base = '/wcs/resources/store/1';
const call = async (method: string, path: string, headers: Record<string, string> = {}, body?: object) => {
  const json = body && { 'Content-Type': 'application/json' };
  const answer = await fetch(sandbox.address + path, {
    method,
    headers: { ...headers, ...json },
    body: JSON.stringify(body),
  });
  return { status: answer.status, text: await answer.text() };
};
const statusOf = (method: string, path: string) => call(method, path).then(({ status }) => status);

test('a fault affects only matching requests, as many as `times` says', async () => {
  await sandbox.post('faults', { method: 'post', url: '/guest', status: 503, body: { a: 1 }, times: 2 });
  // The method doesn't match, so this request uses up neither of the two faults: the next two
  // POSTs get 503 and the third reaches its handler.
  assert.equal(await statusOf('GET', `${base}/guest`), 404);
  assert.deepEqual(await call('POST', `${base}/guestidentity`), { status: 503, text: '{"a":1}' });
  assert.equal(await statusOf('POST', `${base}/guestidentity`), 503);
  assert.equal(await statusOf('POST', `${base}/guestidentity`), 201);

  await sandbox.post('faults', { url: '/guest', status: 500, times: 9 });
  await sandbox.endFaults();
  assert.equal(await statusOf('POST', `${base}/guestidentity`), 201);
  // The log holds requests that met a fault too, in order of arrival, but leaves out those to the
  // controls themselves.
  assert.deepEqual(
    (await sandbox.requests()).map(({ status }) => status),
    [404, 503, 503, 201, 201],
  );
});

test('a response can be lost or late, before or after the server has handled the request', async () => {
  const guest = JSON.parse((await call('POST', `${base}/guestidentity`)).text) as Record<string, string>;
  const save = (nickName: string) =>
    call('POST', `${base}/person/@self/contact`, guest, { nickName }).catch(() => 'no answer');
  const saved = async () => {
    const { contact = [] } = JSON.parse((await call('GET', `${base}/person/@self/contact`, guest)).text);
    return contact.map(({ nickName }: { nickName: string }) => nickName);
  };

  await sandbox.post('faults', { url: '/contact', drop: true });
  assert.equal(await save('lost'), 'no answer');
  assert.deepEqual(await saved(), []);
  // With `after`, the contact is stored before the connection closes: the client sees the same
  // failure, but the data has changed.
  await sandbox.post('faults', { url: '/contact', drop: true, after: true });
  assert.equal(await save('done'), 'no answer');
  assert.deepEqual(await saved(), ['done']);

  await sandbox.post('faults', { url: '/contact', delayMs: 200, status: 500, after: true });
  const late = save('late');
  // The fault names no method, so the GET in `saved` would match it as well. The pause lets the
  // POST arrive first and use it up, yet is far shorter than the 200 ms delay, so the contact is
  // found while its response is still held back.
  await wait(50);
  assert.deepEqual(await saved(), ['done', 'late']);
  assert.equal(((await late) as { status: number }).status, 500);
  const posts = (await sandbox.requests('/contact')).filter(({ method }) => method === 'POST');
  // A dropped request keeps the 0 with which its log entry began.
  assert.deepEqual(
    posts.map(({ status, body }) => [status, body]),
    [
      [0, { nickName: 'lost' }],
      [0, { nickName: 'done' }],
      [500, { nickName: 'late' }],
    ],
  );
});

test('changes to the dictionary last until a reset', async () => {
  const text = async (key: string) =>
    JSON.parse((await call('GET', '/webapp/api/v1/diccionario')).text).data.diccionarios[key];
  const before = await text('venta-en-linea');
  await sandbox.post('dictionary', { 'venta-en-linea': null, nueva: 'Hola' });
  assert.deepEqual([await text('venta-en-linea'), await text('nueva')], [undefined, 'Hola']);
  await sandbox.post('reset');
  assert.deepEqual([await text('venta-en-linea'), await text('nueva')], [before, undefined]);
});

test('/sandbox/expire also ends sessions from before a reset', async () => {
  const guest = JSON.parse((await call('POST', `${base}/guestidentity`)).text) as Record<string, string>;
  await sandbox.post('reset');
  // The session outlives the reset, so the error below comes from the expiry.
  assert.equal((await call('GET', `${base}/person/@self`, guest)).status, 200);
  await sandbox.post('expire', { errorKey: 'CWXBB1011E' });
  assert.match((await call('GET', `${base}/person/@self`, guest)).text, /CWXBB1011E/);
});
