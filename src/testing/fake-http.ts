import { type NativeFailure, NativeHttp, type NativeResponse } from '@platform/native-http';

export interface SentRequest {
  method: string;
  /** Without the query parameters that were passed apart. */
  url: string;
  parameters: Record<string, string>;
  headers: Record<string, string>;
  /** As parsed JSON where it is JSON, else the text. */
  body: unknown;
  timeoutMs?: number;
}

type Answer = unknown | ((request: SentRequest) => unknown);

/**
 * The phone's HTTP client without a network. Provide it as `NativeHttp`; unknown requests fail with 404.
 *
 *     const http = new FakeHttp().on('GET', '/cart/@self', { orderId: '7' });
 *     TestBed.configureTestingModule({ providers: [{ provide: NativeHttp, useValue: http }] });
 */
export class FakeHttp extends NativeHttp {
  readonly requests: SentRequest[] = [];
  private readonly answers: { method: string; url: string; answer: Answer }[] = [];

  /**
   * Answers requests whose address contains `url`; the latest that fits counts. A function is called with the
   * request. A promise is waited for, `failure(…)` fails the request, a text is sent as it is, the rest as JSON.
   */
  on(method: string, url: string, answer: Answer): this {
    this.answers.unshift({ method, url, answer });
    return this;
  }

  /** The requests whose address contains `url`. */
  sent(url = ''): SentRequest[] {
    return this.requests.filter((request) => request.url.includes(url));
  }

  protected override async send(
    method: string,
    url: string,
    parameters: Record<string, string>,
    headers: Record<string, string>,
    body?: { type: string; text: string },
    timeoutMs?: number,
  ): Promise<NativeResponse> {
    const request: SentRequest = {
      method,
      url,
      parameters,
      headers,
      body: body?.type === 'application/json' ? JSON.parse(body.text) : body?.text,
      timeoutMs,
    };
    this.requests.push(request);
    const found = this.answers.find((entry) => entry.method === method && url.includes(entry.url));
    if (!found) throw { status: 404, error: '' } satisfies NativeFailure;
    const answer = await Promise.race([
      typeof found.answer === 'function' ? found.answer(request) : found.answer,
      ...(timeoutMs ? [timeUp(timeoutMs)] : []),
    ]);
    if (answer instanceof Failure) throw { status: answer.status, error: answer.error } satisfies NativeFailure;
    return { status: 200, data: typeof answer === 'string' ? answer : JSON.stringify(answer ?? null), url };
  }
}

function timeUp(ms: number): Promise<never> {
  return new Promise((_, reject) => setTimeout(() => reject(new DOMException('', 'TimeoutError')), ms));
}

class Failure {
  constructor(
    readonly status: number,
    readonly error: string,
  ) {}
}

/** An answer that fails: with the commerce server's error keys, or with any other body. */
export function failure(
  status: number,
  body: string | { errorKey: string; errorParameters?: unknown }[] = '',
): unknown {
  return new Failure(status, typeof body === 'string' ? body : JSON.stringify({ errors: body }));
}
