/*
 * Runs the translation provider on top of the loader that `provideDictionary` registers, with the
 * HTTP client replaced by a fake. `start` puts an optional stored copy in place, prepares the
 * answer to the dictionary request and hands back the storage, the fake and the provider. The
 * tests then load and compare what is emitted, what is stored afterwards, how many requests went
 * out and which texts the provider returns. Order matters: the stored copy and the answer have to
 * be there before `load` is called.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { KeyValueStorage } from '@platform/key-value-storage';
import { NativeHttp } from '@platform/native-http';
import { firstValueFrom, lastValueFrom, toArray } from 'rxjs';
import { failure, FakeHttp } from '../../testing/fake-http';
import { provideDictionary } from './dictionary-loader';
import { LogProvider } from '@services/foundation/log';
import { TranslateProvider } from '@services/foundation/translate';

/**
 * Both dictionaries have the same key with a different text, so the text of `saludo` tells which
 * one is in use.
 */
const kept = { saludo: 'Hola' };
const fresh = { saludo: 'Buenas' };

/**
 * `stored` is written before the provider is injected, so even a load at its creation would find
 * it. `answer` goes to the fake as it is: the tests pass plain values, failures, a promise for a
 * late response, and a function when successive requests need different answers.
 */
async function start(stored: object | null, answer: unknown) {
  vi.spyOn(console, 'info').mockReturnValue();
  const http = new FakeHttp().on('GET', 'diccionario', answer);
  TestBed.configureTestingModule({ providers: [provideDictionary(), { provide: NativeHttp, useValue: http }] });
  const storage = TestBed.inject(KeyValueStorage);
  if (stored) await storage.set('translations', stored);
  return { storage, http, translate: TestBed.inject(TranslateProvider) };
}

// The columns are the stored copy, the answer, the emitted dictionaries and the storage
// afterwards. A failed download falls back to the stored copy, which was emitted already, hence
// `[kept, kept]`. An empty array has no keys and so counts as a failed download. Without a stored
// copy the first emission is filtered out, and the empty fallback is emitted but not stored, so
// the storage still returns null.
it.each([
  ['the stored copy, then the new one', kept, { data: { diccionarios: fresh } }, [kept, fresh], fresh],
  ['the stored copy twice if the request fails', kept, failure(500), [kept, kept], kept],
  ['the stored copy twice if the response has no texts', kept, { data: { diccionarios: [] } }, [kept, kept], kept],
  ['only the new one at the first start', null, { data: { diccionarios: fresh } }, [fresh], fresh],
  ['an empty one if the phone is offline at the first start', null, failure(0), [{}], null],
])('emits %s', async (_, stored, answer, delivered, afterwards) => {
  const { storage, translate } = await start(stored, answer);
  expect(await lastValueFrom(translate.load().pipe(toArray()))).toEqual(delivered);
  expect(await storage.get('translations')).toEqual(afterwards);
});

it('gives up on a slow response, and neither stores nor shows it when it arrives later', async () => {
  // The fake clock has to be in place before `late` is created, or its 11 seconds would pass in
  // real time. RxJS runs `timeout` on `setInterval`, so faking `setTimeout` alone would not be
  // enough.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  // One second more than the loader's limit of 10 seconds.
  const late = new Promise((resolve) => setTimeout(() => resolve({ data: { diccionarios: fresh } }), 11_000));
  const { storage, http, translate } = await start(kept, late);
  const all = lastValueFrom(translate.load().pipe(toArray()));
  // The loader waits for the device before it sends the request, and its limit counts from the
  // request. Moving the clock earlier could use up the 12 seconds before the limit has started.
  await vi.waitUntil(() => http.sent('diccionario').length);
  await vi.advanceTimersByTimeAsync(12_000);
  expect(await all).toEqual([kept, kept]);
  expect(translate.instant('saludo')).toBe('Hola');
  expect(await storage.get('translations')).toEqual(kept);
});

it('sends one request for two loads at the same time, and updates computed texts', async () => {
  const { http, translate } = await start(null, { data: { diccionarios: fresh } });
  // A computed value is cached. The first read fills the cache with the key, so the later `Buenas`
  // proves that `instant` reads a signal which the load changes.
  const shown = computed(() => translate.instant('saludo'));
  expect(shown()).toBe('saludo');
  await Promise.all([lastValueFrom(translate.load()), lastValueFrom(translate.load())]);
  expect(http.sent('diccionario')).toHaveLength(1);
  expect(shown()).toBe('Buenas');
  // The request is shared only while a load is running: a load after the end of both sends a
  // second one.
  await lastValueFrom(translate.load());
  expect(http.sent('diccionario')).toHaveLength(2);
});

it('is ready after a failed load, unless another one is running', async () => {
  // `setTimeout` passes its third argument to `resolve`, so the promise yields the dictionary
  // after 50 ms.
  const late = new Promise((resolve) => setTimeout(resolve, 50, { data: { diccionarios: fresh } }));
  const answers = [failure(0), late];
  const { http, translate } = await start(null, () => answers.shift());
  await lastValueFrom(translate.load());
  // The failed load is enough for `ready`, and waiting for it sends no further request.
  await firstValueFrom(translate.ready);
  expect(http.sent('diccionario')).toHaveLength(1);
  translate.load().subscribe();
  // The second load is still waiting for `late`. If `ready` emitted at once here, `saludo` would
  // not have its text yet.
  await firstValueFrom(translate.ready);
  expect(translate.instant('saludo')).toBe('Buenas');
});

// `firstValueFrom` unsubscribes after the first value. The download must not depend on that
// subscription, or the new text would never arrive.
it('continues to load if the caller only takes the stored copy', async () => {
  const { translate } = await start(kept, { data: { diccionarios: fresh } });
  expect(await firstValueFrom(translate.load())).toEqual(kept);
  await vi.waitFor(() => expect(translate.instant('saludo')).toBe('Buenas'));
});

it('reads switches, settings, lists and numbers', async () => {
  const texts = {
    on: '1',
    spaced: '1 ',
    word: 'true',
    empty: '',
    default: 'use-default',
    own: 'own',
    list: 'a, b,,c',
    amount: '12.50',
  };
  const { translate } = await start(null, { data: { diccionarios: texts } });
  await lastValueFrom(translate.load());

  // A switch is on for exactly `1`; a trailing space or the word `true` leaves it off.
  expect(['on', 'spaced', 'word', 'empty', 'absent'].filter((key) => translate.isOn(key))).toEqual(['on']);
  // A setting counts as unset if its text is `use-default` or repeats its own key, as `own` does.
  expect(['on', 'empty', 'default', 'own', 'absent'].map((key) => translate.setting(key))).toEqual([
    '1',
    null,
    null,
    null,
    null,
  ]);
  // Spaces around the entries and the gap between two commas disappear: `a, b,,c` gives three
  // entries.
  expect(['list', 'default', 'absent'].map((key) => translate.list(key))).toEqual([['a', 'b', 'c'], [], []]);
  expect(['amount', 'word', 'empty', 'absent'].map((key) => translate.number(key))).toEqual([12.5, null, null, null]);
  // `$&` would insert the matched text if it were used as a replacement pattern, so it must be
  // inserted literally. Only the first `{n}` is replaced.
  expect(translate.fill('{n} de {total}, {n}', { n: '$&', total: 2 })).toBe('$& de 2, {n}');
});

it('falls back to the built-in text, then to the key, and logs each missing key once', async () => {
  const { translate } = await start(null, { data: { diccionarios: fresh } });
  const warn = vi.spyOn(TestBed.inject(LogProvider), 'warn');
  expect(translate.instant('aceptar')).toBe('Aceptar');
  await lastValueFrom(translate.load());
  // `constructor` is a property that plain objects inherit. A lookup that doesn't exclude
  // inherited properties would find a function there instead of a missing text.
  const read = () => ['aceptar', 'excludes-categoria-id-11851', 'constructor'].map((key) => translate.instant(key));
  read();
  expect(translate.setting('unset')).toBeNull(); // isn't a missing text
  expect(read()).toEqual(['Aceptar', '', 'constructor']);
  expect(warn).not.toHaveBeenCalled();
  // The warnings are written in a microtask, not during the read, so they are absent one line
  // earlier. The keys were read twice, yet each appears once.
  await Promise.resolve();
  expect(warn.mock.calls.map(([, text, key]) => `${text} ${key}`)).toEqual([
    'Traducción tomada de constantes: aceptar',
    'Traducción tomada de constantes: excludes-categoria-id-11851',
    'Traducción no encontrada: constructor',
  ]);
});
