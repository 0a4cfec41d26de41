/*
 * Sends HTTP requests with fetch and manages the cookies itself. The public methods pass the query
 * or the encoded body to send, which adds the cookies of the origin, stores those that come back,
 * and returns the response or throws. The cookies and the serializer are shared by all users of
 * the service, so the serializer has to be set before the post or put that needs it.
 */
import { Injectable } from '@angular/core';
import { phone } from './phone';

export interface NativeResponse {
  status: number;
  data: string;
  /**
   * The address that answered in the end, which differs from the requested one after a redirect.
   */
  url: string;
}
/**
 * What a failed request throws: the status (0 without a response) and the text of the response. A request that takes
 * too long throws an error named "TimeoutError" instead.
 */
export interface NativeFailure {
  status: number;
  error: string;
}
export type Serializer = 'json' | 'urlencoded' | 'utf8';

/**
 * The phone's own HTTP client, which lets the app read and set cookies. Browsers forbid that, so here the cookies are
 * sent in headers that the sandbox understands.
 */
@Injectable({ providedIn: 'root' })
export class NativeHttp {
  /**
   * Holds one cookie string for each origin. Setting it replaces the whole string, so nothing is
   * merged.
   */
  private readonly jar = new Map<string, string>();
  private serializer: Serializer = 'json';

  setDataSerializer(serializer: Serializer): void {
    this.serializer = serializer;
  }
  getCookieString(url: string): string {
    return this.jar.get(this.origin(url)) ?? '';
  }
  setCookie(url: string, cookies: string): void {
    this.jar.set(this.origin(url), cookies);
  }
  clearCookies(): void {
    this.jar.clear();
  }

  get(url: string, parameters: Record<string, string> = {}, headers: Record<string, string> = {}, timeoutMs?: number) {
    return this.send('GET', url, parameters, headers, undefined, timeoutMs);
  }
  delete(
    url: string,
    parameters: Record<string, string> = {},
    headers: Record<string, string> = {},
    timeoutMs?: number,
  ) {
    return this.send('DELETE', url, parameters, headers, undefined, timeoutMs);
  }
  head(url: string, timeoutMs?: number) {
    return this.send('HEAD', url, {}, {}, undefined, timeoutMs);
  }
  post(url: string, body: unknown, headers: Record<string, string> = {}, timeoutMs?: number) {
    // The body is encoded right here, so a later change of the serializer doesn't affect this
    // request.
    return this.send('POST', url, {}, headers, this.encode(body), timeoutMs);
  }
  put(url: string, body: unknown, headers: Record<string, string> = {}, timeoutMs?: number) {
    return this.send('PUT', url, {}, headers, this.encode(body), timeoutMs);
  }

  private encode(body: unknown): { type: string; text: string } {
    switch (this.serializer) {
      case 'urlencoded':
        return {
          type: 'application/x-www-form-urlencoded',
          text: new URLSearchParams(body as Record<string, string>).toString(),
        };
      case 'utf8':
        return { type: 'text/plain', text: String(body) };
      case 'json':
        // A missing body is sent as {}, since JSON.stringify(undefined) gives no text.
        return { type: 'application/json', text: JSON.stringify(body ?? {}) };
    }
  }

  protected async send(
    method: string,
    url: string,
    parameters: Record<string, string>,
    headers: Record<string, string>,
    body?: { type: string; text: string },
    timeoutMs?: number,
  ): Promise<NativeResponse> {
    // Asks the pretend phone, so a test can take the app offline while the browser still has a
    // connection.
    if (!phone.online()) throw { status: 0, error: '' } satisfies NativeFailure;
    const query = new URLSearchParams(parameters).toString();
    // Keeps a query that the address already has: /a?x=1 with y=2 becomes /a?x=1&y=2.
    const address = query ? url + (url.includes('?') ? '&' : '?') + query : url;
    const cookies = this.getCookieString(url);
    let response: Response;
    let data: string;
    try {
      response = await fetch(address, {
        method,
        credentials: 'omit',
        cache: 'no-store', // else the browser sends no second request while the first one isn't answered
        headers: {
          ...headers,
          ...(body && { 'Content-Type': body.type }),
          ...(cookies && { 'X-Device-Cookie': cookies }),
        },
        body: body?.text,
        signal: timeoutMs ? AbortSignal.timeout(timeoutMs) : undefined,
      });
      // Stays inside the try, because the connection can still break, or the time run out, after
      // the headers have arrived.
      data = await response.text();
    } catch (failure) {
      if ((failure as Error).name === 'TimeoutError') throw failure;
      throw { status: 0, error: '' } satisfies NativeFailure;
    }
    const received = response.headers.get('X-Device-Set-Cookie');
    // Comes before the status check, so that an error response can set cookies too. They belong to
    // the origin of the requested address, even after a redirect.
    if (received) this.setCookie(url, received);
    if (!response.ok) throw { status: response.status, error: data } satisfies NativeFailure;
    return { status: response.status, data, url: response.url };
  }

  private origin(url: string): string {
    // The base lets relative addresses work: /a gets the cookies of the app's own origin.
    return new URL(url, globalThis.location?.href ?? 'http://localhost').origin;
  }
}
