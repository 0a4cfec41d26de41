import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import type { SeenRequest } from './remote-control.ts';
import { resetWorld, world } from './world.ts';

interface Fault {
  method?: string;
  /** Any part of the URL. */
  url: string;
  status?: number;
  body?: unknown;
  delayMs?: number;
  /** Closes the connection without a response. */
  drop?: boolean;
  /** Handles the request first, and changes only the response. */
  after?: boolean;
  /** How many requests it affects. */
  times?: number;
}

let faults: Fault[] = [];
let requests: SeenRequest[] = [];

const isControl = (request: FastifyRequest) => request.url.startsWith('/sandbox/');

/** The requests under `/sandbox/`, with which tests and developers control the sandbox. */
export function controls(server: FastifyInstance): void {
  const seen = new WeakMap<FastifyRequest, SeenRequest>();
  /** Faults that apply once the request has been handled. */
  const pending = new WeakMap<FastifyRequest, Fault>();

  server.addHook('onRequest', async (request) => {
    if (isControl(request)) return;
    const { method, url, headers } = request;
    const entry = { method, url, headers, status: 0 } as SeenRequest;
    requests.push(entry);
    seen.set(request, entry);
  });
  server.addHook('preValidation', async (request, reply) => {
    const entry = seen.get(request);
    if (!entry) return;
    entry.body = request.body;

    const fault = takeFault(request);
    if (fault?.after) pending.set(request, fault);
    if (!fault || fault.after) return;
    if (fault.delayMs) await wait(fault.delayMs);
    if (fault.drop) await drop(reply);
    else if (fault.status || fault.body !== undefined) return reply.code(fault.status ?? 200).send(fault.body ?? '');
  });
  server.addHook('onSend', async (request, reply, payload) => {
    const fault = pending.get(request);
    if (!fault) return payload;
    if (fault.delayMs) await wait(fault.delayMs);
    if (fault.drop) {
      await drop(reply);
      return payload;
    }
    reply.code(fault.status ?? reply.statusCode).removeHeader('content-length');
    if (fault.body === undefined) return payload;
    return typeof fault.body === 'string' ? fault.body : JSON.stringify(fault.body);
  });
  server.addHook('onResponse', async (request, reply) => {
    const entry = seen.get(request);
    if (entry) entry.status = reply.statusCode;
  });

  server.get('/sandbox/requests', async () => requests);
  server.get('/sandbox/orders', async () => world().orders.bought());
  server.post('/sandbox/faults', async (request) => {
    faults.push({ times: 1, ...(request.body as Fault) });
    return {};
  });
  server.delete('/sandbox/faults', async () => {
    faults = [];
    return {};
  });
  server.post('/sandbox/dictionary', async (request) => {
    for (const [key, text] of Object.entries(request.body as Record<string, string | null>)) {
      if (text === null) delete world().dictionary[key];
      else world().dictionary[key] = text;
    }
    return {};
  });
  server.post('/sandbox/expire', async (request) => {
    world().people.expireSessions((request.body as { errorKey: string }).errorKey);
    return {};
  });
  server.post('/sandbox/reset', async () => {
    resetWorld();
    faults = [];
    requests = [];
    return {};
  });
}

function takeFault(request: FastifyRequest): Fault | undefined {
  const fault = faults.find(
    ({ method, url }) => (!method || method.toUpperCase() === request.method) && request.url.includes(url),
  );
  if (fault && --fault.times! <= 0) faults = faults.filter((other) => other !== fault);
  return fault;
}

/**
 * Closes the connection without a response. Browsers repeat such a request by themselves, which phones don't. They
 * don't repeat it once they have received anything, so this sends an interim status first.
 */
async function drop(reply: FastifyReply): Promise<void> {
  reply.hijack();
  const { socket } = reply.raw;
  await new Promise((sent) => socket?.write('HTTP/1.1 102 Processing\r\n\r\n', sent));
  socket?.resetAndDestroy();
}
