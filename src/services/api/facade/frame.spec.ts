/*
 * Exercises the shared frame of the facade through the injected `ApiResourcesProvider`, with
 * native HTTP replaced by a fake. Each test gets new services from `start`, and the tests then
 * look at the requests that the fake recorded and at the contents of the storage. They cover the
 * connection check, the installation id, topic requests, the missing broker, remembered images and
 * the response cache.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { NativeHttp } from '@platform/native-http';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import dayjs from 'dayjs';
import { lastValueFrom, toArray } from 'rxjs';
import { failure, FakeHttp } from '../../../testing/fake-http';
import { ApiResourcesProvider } from '../resources';

describe('ApiFrame', () => {
  let http: FakeHttp;
  let api: ApiResourcesProvider;
  let globalVars: GlobalVarsProvider;
  let storage: KeyValueStorage;

  // Calling this again within a test acts like a restart of the app: the services and the recorded
  // requests are new, but the stored installation id is still found.
  function start(): void {
    http = new FakeHttp();
    // The reset must come first, because a test module can't be configured again once something
    // has been injected from it.
    TestBed.resetTestingModule().configureTestingModule({ providers: [{ provide: NativeHttp, useValue: http }] });
    api = TestBed.inject(ApiResourcesProvider);
    storage = TestBed.inject(KeyValueStorage);
    globalVars = TestBed.inject(GlobalVarsProvider);
    globalVars.isConnectNetwork = true;
  }
  beforeEach(start);

  it('with checked() sends nothing while offline, and emits only the first value of a cached request', async () => {
    const read = () => api.commerce._get({ url: 'frame-read', useCache: true });
    http.on('GET', '', { a: 1 });
    expect(await lastValueFrom(api.checked(read))).toEqual({ a: 1 });
    // The cached copy comes first and `take(1)` stops there, so the list has one element although
    // a fresh response follows.
    expect(await lastValueFrom(api.checked(read).pipe(toArray()))).toEqual([{ a: 1 }]);
    // The request behind the cached value may go out after that value was emitted, so the count
    // has to be awaited.
    await vi.waitFor(() => expect(http.requests).toHaveLength(2));

    globalVars.isConnectNetwork = false;
    await expect(lastValueFrom(api.checked(read))).rejects.toBe('Error de conexión a internet');
    expect(http.requests).toHaveLength(2);
  });

  it('creates the id of the installation only once', async () => {
    const id = await api.clientId;
    // The id is a whole number below 1e13, so it has at most 13 digits and may have fewer.
    expect(id).toMatch(/^\d{1,13}$/);
    start();
    expect(await api.clientId).toBe(id);
    // `getTopic` reads the id synchronously, so it gives the right topic only after `clientId` has
    // resolved.
    expect(api.getTopic('noticias', 'resp')).toBe(`KZ/CLUBKZ/${id}/WEBAPP/NOTICIAS_CMS_APP/RESP/LISTADO`);
    expect([api.getTopic('unknown', 'req'), api.getTopic('banners', 'other')]).toEqual([null, null]);
  });

  it('sends a topic request over HTTP as soon as the id is known', async () => {
    http.on('POST', '/v1/peticiones/webapp', { data: {} });
    // The id hasn't been read from the storage yet.
    await lastValueFrom(api.topicRequest('noticias', { limit: 3, ubicacion: 'Home' }));
    const id = await api.clientId;
    const { url, body } = http.requests[0];
    expect(url).toBe(api._baseUrlWebApp('peticiones/webapp'));
    // Comparing the serialized text also fixes the order of the fields, which `toEqual` would
    // ignore.
    expect(JSON.stringify(body)).toBe(
      JSON.stringify({
        topic: `KZ/CLUBKZ/${id}/WEBAPP/NOTICIAS_CMS_APP/REQ/LISTADO`,
        payload: { topic_id: id, limit: 3, ubicacion: 'Home' },
        secret_key: '00000000000000000000000000000000',
      }),
    );
  });

  it('fails immediately when a request needs the broker but there is none', async () => {
    globalVars.errorGenerico = 'Algo pasó';
    await expect(lastValueFrom(api.topicRequest('razozEstadoCuenta', {}, { mode: 'MQTT' }))).rejects.toBe('Algo pasó');
    await expect(lastValueFrom(api.broadcast('diccionario'))).rejects.toBe('Algo pasó');
  });

  it('checks again after a month whether an image exists', async () => {
    const [there, gone] = ['https://img.example/1.jpg', 'https://img.example/2.jpg'];
    const head = (url: string) => lastValueFrom(api.head(url));
    http.on('HEAD', there, {}).on('HEAD', gone, failure(404));
    expect([await head(there), await head(there), await head(gone), await head(gone)]).toEqual([
      there,
      there,
      null,
      null,
    ]);
    expect(http.sent(there)).toEqual([expect.objectContaining({ timeoutMs: expect.any(Number) })]);
    // Only images that were found are remembered, so a missing one is requested on both calls.
    expect(http.sent(gone)).toHaveLength(2);

    const [[key, expiry]] = Object.entries((await storage.get<Record<string, string>>('head'))!);
    expect(expiry).toBe(dayjs().add(1, 'month').format('YYYY-MM-DD'));
    const today = dayjs().format('YYYY-MM-DD');
    // An entry counts only while its date is later than today, so both of these have expired.
    await storage.set('head', { [key]: today, ofAnotherImage: today });
    await head(there);
    expect(http.sent(there)).toHaveLength(2);
    // Storing the new date also drops the other expired entry.
    expect(await storage.get('head')).toEqual({ [key]: expiry });
  });

  it('returns only objects from the response cache', async () => {
    await storage.set('text', 'x');
    await storage.set('number', 5);
    await storage.set('record', { a: 1 });
    const read = ['text', 'number', 'missing', 'record'].map((key) => api.getDataCached(key));
    expect(await Promise.all(read)).toEqual([null, null, null, { a: 1 }]);
  });
});
