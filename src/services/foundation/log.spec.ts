/*
 * Checks which log entries are sent, when, and with what content. `start` builds a `LogProvider`
 * on a `FakeHttp`, whose recorded requests the tests inspect. The clock is simulated, so a test
 * moves it forward five seconds to trigger a round of sending.
 */
import { TestBed } from '@angular/core/testing';
import { appVersion } from '@platform/app-version';
import { NativeHttp } from '@platform/native-http';
import { failure, FakeHttp } from '../../testing/fake-http';
import { AppConfigProvider } from './config';
import { LogProvider } from './log';

function start(http: FakeHttp): LogProvider {
  TestBed.configureTestingModule({ providers: [{ provide: NativeHttp, useValue: http }] });
  return TestBed.inject(LogProvider);
}
beforeEach(() => vi.useFakeTimers());
// The last test needs this setting to outlast `resetTestingModule`, so it has to be undone by
// hand.
afterEach(() => void (TestBed.inject(AppConfigProvider).env.miscellaneous.disabledLogAjax = false));

it('sends masked entries one by one every five seconds, and keeps them while the phone is offline', async () => {
  let online = false;
  const http = new FakeHttp().on('POST', '/log', () => (online ? {} : failure(0)));
  const log = start(http);
  // Lets the provider finish reading the app version. Entries logged before that would carry null
  // in its place.
  await vi.advanceTimersByTimeAsync(0);
  log.error('SignInProvider', 'login', { logonPassword: 'x', logonId: 'a' });
  log.warn('SignInProvider', undefined);
  expect(http.sent('/log')).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(5000);
  // The failed entry returns to the front of the queue and ends the round, so the second isn't
  // tried yet.
  expect(http.sent('/log')).toHaveLength(1);

  online = true;
  http.requests.length = 0;
  await vi.advanceTimersByTimeAsync(5000);
  expect(http.sent('/log').map((request) => request.body)).toMatchObject([
    [{ level: 'error', message: 'SignInProvider', values: ['android', '14', appVersion, 'login', { logonId: 'a' }] }],
    [{ level: 'warn', message: 'SignInProvider' }],
  ]);
  // With an empty queue no new timer is set, so even a minute later nothing more is sent.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(http.sent('/log')).toHaveLength(2);
});

it('drops entries below the configured level, even if they were logged before the configuration arrived', async () => {
  const http = new FakeHttp().on('GET', 'config_log.json', { level: 'error' }).on('POST', '/log', {});
  const log = start(http);
  // Enters the queue under the default level `info`. It is dropped only when the queue is sent,
  // where the level is checked again.
  log.info('early');
  await log.loadConfiguration();
  // The level is now `error`, so this entry doesn't even reach the queue.
  log.warn('A');
  log.fatal('B');
  await vi.advanceTimersByTimeAsync(5000);
  expect(http.sent('/log').map((request) => request.body)).toMatchObject([[{ message: 'B' }]]);
});

it('waits at most three seconds for the configuration, and logs without it', async () => {
  // This answer never arrives, so only the time limit passed to `get` can end the wait.
  const http = new FakeHttp().on('GET', 'config_log.json', new Promise(() => undefined)).on('POST', '/log', {});
  const log = start(http);
  const configured = vi.fn();
  void log.loadConfiguration().then(configured);
  await vi.advanceTimersByTimeAsync(3000);
  expect(configured).toHaveBeenCalled();
  log.info('A');
  await vi.advanceTimersByTimeAsync(5000);
  expect(http.sent('/log')).toHaveLength(1);
});

it('sends nothing if the build switches this off', async () => {
  // The provider reads the switch in its constructor, so it has to be set before `start`.
  TestBed.inject(AppConfigProvider).env.miscellaneous.disabledLogAjax = true;
  // Injecting has already created the test module, which can't be configured again without a
  // reset.
  TestBed.resetTestingModule();
  const http = new FakeHttp();
  start(http).error('A');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(http.requests).toHaveLength(0);
});
