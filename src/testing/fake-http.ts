import { type NativeFailure, NativeHttp, type NativeResponse } from '@platform/native-http';

export interface SentRequest {
  method: string;
  /** Without the query parameters in `parameters`. */
  url: string;
  parameters: Record<string, string>;
  headers: Record<string, string>;
  /** Parsed if it is JSON, else the text. */
  body: unknown;
  timeoutMs?: number;
}

type Answer = unknown | ((request: SentRequest) => unknown);

/**
 * The phone's HTTP client without a network. Provide it as `NativeHttp`. Requests without a response fail with 404.
 *
 *     const http = new FakeHttp().on('GET', '/cart/@self', { orderId: '7' });
 *     TestBed.configureTestingModule({ providers: [{ provide: NativeHttp, useValue: http }] });
 */
export class FakeHttp extends NativeHttp {
  readonly requests: SentRequest[] = [];
  private readonly answers: { method: string; url: string; answer: Answer }[] = [];

  /**
   * Sets the response for requests whose URL contains `url`. If several match, the last one that was set counts.
   * `answer` can be a string, `failure(…)`, any other value (sent as JSON), a promise of these, or a function that
   * gets the request and returns one of these.
   */
  on(method: string, url: string, answer: Answer): this {
    this.answers.unshift({ method, url, answer });
    return this;
  }

  /** The requests whose URL contains `url`. */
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

/** An error response. `body` is the text, or a list of errors as the commerce server sends them. */
export function failure(
  status: number,
  body: string | { errorKey: string; errorParameters?: unknown }[] = '',
): unknown {
  return new Failure(status, typeof body === 'string' ? body : JSON.stringify({ errors: body }));
}
