import { TestBed } from '@angular/core/testing';
import { LoaderProvider } from '@services/foundation/loader';
import { of, Subject, throwError } from 'rxjs';
import { HelperProvider } from './helper';
import { Servers } from './servers';

function start() {
  const loader = TestBed.inject(LoaderProvider);
  const show = vi.spyOn(loader, 'createAndPresent').mockResolvedValue();
  const hide = vi.spyOn(loader, 'dismiss').mockReturnValue(of('onDidDismiss'));
  const alert = vi.spyOn(TestBed.inject(HelperProvider), 'simpleAlert').mockImplementation(() => {});
  return { servers: TestBed.inject(Servers), show, hide, alert };
}

it('takes a second tap for the first', async () => {
  const { servers, show, hide } = start();
  const answer = new Subject<string>();
  const request = vi.fn(() => answer);
  const taps = [servers.ask(request), servers.ask(request)];
  answer.next('cart');
  expect(await Promise.all(taps)).toEqual(['cart', undefined]);
  expect([request, show, hide].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  expect(await servers.ask(() => of('again'))).toBe('again');
});

it('closes the loader and lets the next tap in when the servers fail', async () => {
  const { servers, hide } = start();
  expect(await servers.ask(() => throwError(() => ({ status: 500, error: '' })))).toBeUndefined();
  expect(hide).toHaveBeenCalled();
  expect(await servers.ask(() => of(null))).toBeNull();
});
