import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { NavigationProvider } from '@services/foundation/navigation';
import { of, Subject, throwError } from 'rxjs';
import { Servers } from './servers';
import { SessionEnd } from './session-end';

function start() {
  TestBed.configureTestingModule({ providers: [{ provide: NavigationProvider, useValue: {} }] });
  const loader = TestBed.inject(LoaderProvider);
  const show = vi.spyOn(loader, 'createAndPresent').mockResolvedValue();
  const hide = vi.spyOn(loader, 'dismiss').mockResolvedValue();
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  return { servers: TestBed.inject(Servers), show, hide, alert };
}

it('ignores a second tap while the request is running', async () => {
  const { servers, show, hide } = start();
  const answer = new Subject<string>();
  const request = vi.fn(() => answer);
  const taps = [servers.ask(request), servers.ask(request)];
  answer.next('cart');
  expect(await Promise.all(taps)).toEqual(['cart', undefined]);
  expect([request, show, hide].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  expect(await servers.ask(() => of('again'))).toBe('again');
});

it('after a failure, closes the loader, shows the reason once and accepts the next tap', async () => {
  const { servers, hide, alert } = start();
  const handle = vi.spyOn(TestBed.inject(SessionEnd), 'handle').mockResolvedValue(false);
  const explain = vi.fn();
  const fail = () => throwError(() => ({ status: 500, error: '' }));
  expect(await servers.ask(fail)).toBeUndefined();
  expect([hide, alert].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);

  await servers.ask(fail, { explain });
  handle.mockResolvedValue(true); // the user has been told that the session is over
  await servers.ask(fail);
  expect([alert, explain, handle].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 2]);
  expect(await servers.ask(() => of(null))).toBeNull();
});
