/*
 * Tests the commerce client against a fake HTTP layer, with the other services taken from the
 * injector. A test first registers answers by method and part of the address, then subscribes to a
 * request, and finally checks what the fake has recorded or what the stream has emitted. Requests
 * start on subscribe, so the calls are wrapped in `lastValueFrom` or `firstValueFrom` or
 * subscribed to directly. Registering an answer again for the same method and address replaces the
 * earlier one.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { NativeHttp } from '@platform/native-http';
import { phone } from '@platform/phone';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LogProvider } from '@services/foundation/log';
import { SecureStorageProvider } from '@services/foundation/secure-storage';
import { wait } from '@services/foundation/values';
import { firstValueFrom, lastValueFrom, type Observable } from 'rxjs';
import { failure, FakeHttp } from '../../../testing/fake-http';
import { ApiCommerceProvider } from '../commerce';
import { path } from './client';

describe('the commerce client', () => {
  let http: FakeHttp;
  let client: ApiCommerceProvider;
  let secure: SecureStorageProvider;

  beforeEach(() => {
    http = new FakeHttp();
    TestBed.configureTestingModule({ providers: [{ provide: NativeHttp, useValue: http }] });
    client = TestBed.inject(ApiCommerceProvider);
    secure = TestBed.inject(SecureStorageProvider);
    // `login` refuses to send anything while the phone counts as offline. The last test switches
    // this off to check that.
    TestBed.inject(GlobalVarsProvider).isConnectNetwork = true;
  });

  it('builds addresses from base, store and path, and adds the language to GET requests with a base', async () => {
    // An empty address part matches any address.
    http.on('GET', '', {}).on('POST', '', {});
    await lastValueFrom(client._get({ url: 'byTerm/a', search: true }, { parameters: { pageSize: '20' } }));
    await lastValueFrom(client._get({ url: 'cart/@self', storeId: 715839934 }));
    await lastValueFrom(client._get({ url: 'https://other.example/x', useBase: false }));
    await lastValueFrom(client._post({ url: 'cart' }, { body: { a: 1 } }));

    // The patterns end in `$`, so they also prove that the language travels as a parameter and
    // isn't written into the address. Requests without a `storeId` use the client's default store,
    // here 1.
    expect(http.requests.map(({ url, parameters }) => [url, parameters])).toEqual([
      [expect.stringMatching('/search/resources/store/1/byTerm/a$'), { pageSize: '20', langId: '-5' }],
      [expect.stringMatching('/wcs/resources/store/715839934/cart/@self$'), { langId: '-5' }],
      ['https://other.example/x', {}],
      [expect.stringMatching('/wcs/resources/store/1/cart$'), {}],
    ]);
    expect(http.requests[3].body).toEqual({ a: 1 });
  });

  it('returns no nulls', async () => {
    // Null fields and null list elements are dropped at any depth shown here, while `0` and an
    // empty string are values and stay. A response that is null as a whole is still emitted as
    // null.
    http.on('GET', 'person', { name: null, phones: [null, { type: null, number: 0 }], notes: '' });
    expect(await firstValueFrom(client._get({ url: 'person' }))).toEqual({ phones: [{ number: 0 }], notes: '' });
    http.on('GET', 'person', null);
    expect(await firstValueFrom(client._get({ url: 'person' }))).toBeNull();
  });

  it('encodes the values inserted into a path, and rejects "." and ".."', async () => {
    expect(path`a/${'playera 50%/niño'}/b/${7}`).toBe('a/playera%2050%25%2Fni%C3%B1o/b/7');
    for (const part of ['.', '..']) {
      // `encodeURIComponent` leaves dots unchanged, so such a value reaches the client's own check
      // as a path segment. The check runs before the call, which is why the fake records no
      // request.
      await expect(lastValueFrom(client._delete({ url: path`cart/code/${part}` }))).rejects.toThrow();
    }
    expect(http.requests).toEqual([]);
  });

  it('sends the stored identity as headers, if there is one', async () => {
    http.on('GET', '', {});
    // Nothing is stored yet, so asking for the identity adds no headers and doesn't fail.
    await lastValueFrom(client._get({ url: 'a', auth: 'id' }));
    await secure.set('userIdentity', { userId: '5', WCToken: 't' });
    await lastValueFrom(client._get({ url: 'a', auth: 'id+json' }));
    await lastValueFrom(client._get({ url: 'a' }));
    expect(http.requests.map(({ headers }) => headers)).toEqual([
      {},
      { userId: '5', WCToken: 't', 'Content-Type': 'application/json' },
      {},
    ]);
  });

  describe('the session cookie', () => {
    /** A response that also sets a cookie. */
    const setting = (cookie: string) => (request: { url: string }) => {
      // Writes to the shared cookie jar, as a server's answer would. The client reads the jar
      // right after the response and compares it with the cookie it had put there.
      http.setCookie(request.url, cookie);
      return {};
    };
    let sentCookies: string[];
    beforeEach(() => {
      sentCookies = [];
      // The session cookie travels through the jar and not in the headers, so the handler reads
      // the jar at the moment of the request to learn what would be sent.
      http.on('GET', '/read', (request: { url: string }) => {
        sentCookies.push(http.getCookieString(request.url));
        return {};
      });
    });

    it('is kept in the secure storage and sent only to addresses with a base', async () => {
      // The first answer is stored because it contains `JSESSIONID` and differs from the empty
      // jar. The second brings no new session cookie, so the stored one survives it and goes out
      // with the next read.
      http.on('POST', '/login', setting('JSESSIONID=1; other=2')).on('POST', '/other', setting('other=3'));
      await lastValueFrom(client._post({ url: 'login' }));
      await lastValueFrom(client._post({ url: 'other' }));
      await lastValueFrom(client._get({ url: 'read' }));
      await lastValueFrom(client._get({ url: '/webapp/read', useBase: false }));
      expect(sentCookies).toEqual(['JSESSIONID=1; other=2', '']);
      // The secure storage must not leave the cookie under its plain key in the ordinary storage.
      expect(await TestBed.inject(KeyValueStorage).get('JSESSIONID')).toBeNull();
    });

    it('is kept together with the identity that it came with, and not taken from a request for a password', async () => {
      // Collects the functions that release the waiting logins, so that the test decides which one
      // is answered first.
      const answers: (() => void)[] = [];
      let guests = 0;
      http.on('POST', '/guestidentity', async (request: { url: string }) => {
        const userId = `${++guests}`;
        await new Promise<void>((resolve) => answers.push(resolve));
        // The cookie is set only after the wait, so it arrives together with the answer it belongs
        // to.
        http.setCookie(request.url, `JSESSIONID=${userId}`);
        return { userId };
      });
      http.on('PUT', '/person/@self', setting('JSESSIONID=other'));
      // `keepIdentity` must get the very object that the login emitted, because the client looks
      // up the cookie by that object.
      const opening = [1, 2].map(async () => client.keepIdentity(await firstValueFrom(client.loginGuest())));
      await vi.waitFor(() => expect(answers).toHaveLength(2));
      // Answers the second login first. After it, identity 2 and cookie 2 must go out together;
      // the late first login then replaces both with 1. The password request in between sets a
      // cookie of its own, which must not show up in the next read.
      for (const place of [1, 0]) {
        answers[place]();
        await opening[place];
        await lastValueFrom(client.resetPassword('ana@kz.mx'));
        await lastValueFrom(client._get({ url: 'read', auth: 'id' }));
      }
      expect(sentCookies).toEqual(['JSESSIONID=2', 'JSESSIONID=1']);
      expect(http.sent('/read').map(({ headers }) => headers['userId'])).toEqual(['2', '1']);
    });

    it('is not restored by a slow response after it was removed', async () => {
      let answer!: (value: unknown) => void;
      http.on('GET', '/slow', new Promise((resolve) => (answer = resolve)));
      await secure.set('JSESSIONID', 'JSESSIONID=member');
      const slow = lastValueFrom(client._get({ url: 'slow' }));
      // The slow request must have left with the member's cookie before the cookie is removed, or
      // the test wouldn't cover a response that arrives afterwards.
      await vi.waitFor(() => expect(http.sent('/slow')).toHaveLength(1));

      await firstValueFrom(secure.removeValue('JSESSIONID'));
      // This read puts the empty cookie in the jar while the slow request is still open. The read
      // after the slow answer shows that the removed cookie hasn't come back.
      await lastValueFrom(client._get({ url: 'read' }));
      answer({});
      await slow;
      await lastValueFrom(client._get({ url: 'read' }));
      expect(sentCookies).toEqual(['', '']);
    });
  });

  // Each row holds the content type, the body expected at the HTTP layer and the expected answer.
  // A form post returns the text unparsed. The odd spacing and capitals in the second row check
  // that the header is normalised, and the third row that JSON is the default.
  it.each([
    ['application/x-www-form-urlencoded', 'a=x+y', '{"b":1}'],
    [' Application/JSON', { a: 'x y' }, { b: 1 }],
    [undefined, { a: 'x y' }, { b: 1 }],
  ])('serialises the body and parses the response of a POST with the content type %s', async (type, body, answer) => {
    http.on('POST', '', '{"b":1}');
    const headers: Record<string, string> = type ? { 'Content-Type': type } : {};
    expect(await lastValueFrom(client._post({ url: 'a' }, { headers, body: { a: 'x y' } }))).toEqual(answer);
    expect(http.requests[0].body).toEqual(body);
  });

  describe('the response cache', () => {
    /** Returns the values that a stream emits until it pauses, and "completed" if it has completed. */
    async function watch(stream: Observable<unknown>): Promise<unknown[]> {
      // Can't simply wait for completion, since a cached GET whose fresh response is the same
      // doesn't complete.
      const seen: unknown[] = [];
      stream.subscribe({ next: (value) => seen.push(value), complete: () => seen.push('completed') });
      await vi.waitFor(() => expect(seen).not.toHaveLength(0), 5000);
      // Ends once a pause of 100 ms has brought nothing new. With one value seen, `before` goes
      // from 0 to 1; if two more entries arrive during the wait, 1 < 3 starts another round,
      // otherwise the loop stops.
      for (let before = 0; before < seen.length; await wait(100)) before = seen.length;
      return seen;
    }

    it('emits the cached response of a GET first, then the fresh one only if it differs', async () => {
      const read = () => watch(client._get({ url: 'cached-read', useCache: true }));
      http.on('GET', '', { a: 1 });
      expect(await read()).toEqual([{ a: 1 }, 'completed']);
      // The fresh response equals the cached one, so the stream stays open without a second value.
      expect(await read()).toEqual([{ a: 1 }]);
      http.on('GET', '', { a: 2 });
      expect(await read()).toEqual([{ a: 1 }, { a: 2 }, 'completed']);
      // An empty response is parsed to null. It differs from the cached value and is emitted, but
      // the client doesn't write null to the cache.
      http.on('GET', '', '');
      expect(await read()).toEqual([{ a: 2 }, null, 'completed']);
    });

    it('is updated even if the subscriber took only the cached response', async () => {
      // `firstValueFrom` unsubscribes after the cached value. The request carries on regardless
      // and writes its answer to the cache some time later, hence the repeated reads at the end.
      const read = () => firstValueFrom(client._get({ url: 'left-early', useCache: true }));
      http.on('GET', '', { a: 1 });
      await read();
      http.on('GET', '', { a: 2 });
      expect(await read()).toEqual({ a: 1 });
      await vi.waitFor(async () => expect(await read()).toEqual({ a: 2 }));
    });

    it('stores each payload of a POST separately, and always emits the fresh response too', async () => {
      // The payload is part of the cache key, so page 2 finds nothing stored by page 1. Unlike a
      // GET, a repeated POST emits the equal fresh response again and completes.
      const post = (page: number) =>
        watch(client._post({ url: 'p', useCache: true, cacheKey: 'news' }, { body: { payload: { page } } }));
      http.on('POST', '', { a: 1 });
      expect(await post(1)).toEqual([{ a: 1 }, 'completed']);
      expect(await post(1)).toEqual([{ a: 1 }, { a: 1 }, 'completed']);
      expect(await post(2)).toEqual([{ a: 1 }, 'completed']);
    });
  });

  it('cancels a read after 30 s and a change after 120 s without a response, and retries neither', async () => {
    // These promises don't settle, so only a timeout can end the requests.
    for (const method of ['GET', 'POST', 'PUT', 'DELETE']) http.on(method, '', new Promise(() => undefined));
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    const ended: string[] = [];
    for (const verb of ['_get', '_post', '_put', '_delete'] as const) {
      client[verb]({ url: 'a' }).subscribe({ error: (error) => ended.push(verb + error.name) });
    }
    // `reads` gives this POST the short timeout of a GET.
    client._post({ url: 'search', reads: true }).subscribe({ error: () => ended.push('search') });
    // The client reads the storage before it sends, so the clock may only be advanced once the
    // five requests are out and their timeouts are running.
    await vi.waitFor(() => expect(http.requests).toHaveLength(5));
    await vi.advanceTimersByTimeAsync(30_000);
    expect(ended).toEqual(['_getTimeoutError', 'search']);
    // 30 s and 89 s make 119 s, just below the limit for changes. The next second reaches 120 s
    // and ends the remaining three.
    await vi.advanceTimersByTimeAsync(89_000);
    expect(ended).toHaveLength(2);
    await vi.advanceTimersByTimeAsync(1000);
    expect(ended.slice(2)).toEqual(['_postTimeoutError', '_putTimeoutError', '_deleteTimeoutError']);
    expect(http.sent('/store/')).toHaveLength(5);
  });

  it('logs expected failures as warnings, other failures and slow requests as errors', async () => {
    const log = TestBed.inject(LogProvider);
    const [warn, error] = [vi.spyOn(log, 'warn'), vi.spyOn(log, 'error')];
    // The `<html>` answer arrives successfully but fails in parsing. That error has no status, so
    // it counts as unexpected and is logged as an error, like the 500.
    http.on('GET', 'none', failure(404)).on('GET', 'broken', failure(500)).on('GET', 'page', '<html>');
    await expect(lastValueFrom(client._get({ url: 'none' }))).rejects.toEqual({ status: 404, error: '' });
    expect([warn.mock.calls.length, error.mock.calls.length]).toEqual([1, 0]);
    await expect(lastValueFrom(client._get({ url: 'broken' }))).rejects.toMatchObject({ status: 500 });
    await expect(lastValueFrom(client._get({ url: 'page' }))).rejects.toThrow(SyntaxError);
    expect([warn.mock.calls.length, error.mock.calls.length]).toEqual([1, 2]);

    http.on('GET', '', {});
    for (const elapsed of [1999, 2000]) {
      // The client reads the clock once before sending and once after the response, so these two
      // values fix the duration. 1999 ms is still below the limit, and 2000 ms is the first to be
      // logged.
      vi.spyOn(performance, 'now').mockReturnValueOnce(0).mockReturnValueOnce(elapsed);
      await lastValueFrom(client._get({ url: 'slow' }));
    }
    expect(error.mock.calls.slice(2)).toEqual([
      ['perfomance request', expect.stringMatching(/^La llamada a success get \S+ tardó 2000 milisegundos\.$/)],
    ]);
  });

  it('sends the user id of a customer, but not of a guest, to push and analytics before login() emits', async () => {
    http.on('POST', 'identity', { userId: '5' });
    // The count covers the whole record of calls, so the test compares it with the value from
    // before the logins.
    const userIdsSent = () => phone.calls().filter(({ operation }) => /UserId$/.test(operation)).length;
    const before = userIdsSent();
    await lastValueFrom(client.loginGuest());
    expect(userIdsSent()).toBe(before);
    const credentials = { logonId: 'a@b.mx', logonPassword: 'x' };
    let sentBeforeLogin = 0;
    // The count is taken inside the subscriber, at the moment of emission. Awaiting the login
    // would read it later and could hide calls made too late.
    await new Promise<void>((done) =>
      client.login(credentials).subscribe(() => {
        sentBeforeLogin = userIdsSent();
        done();
      }),
    );
    expect(sentBeforeLogin).toBe(before + 2);

    TestBed.inject(GlobalVarsProvider).isConnectNetwork = false;
    await expect(lastValueFrom(client.login(credentials))).rejects.toBe('Error de conexión a internet');
    // The two requests are the guest's and the customer's login. The offline attempt added none.
    expect(http.requests).toHaveLength(2);
  });
});
