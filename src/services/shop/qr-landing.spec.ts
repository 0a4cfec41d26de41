import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { QrLanding } from './qr-landing';

/** Returns the opened URLs and the numbers of alerts and requests. Also checks that the loader is closed. */
async function scan(text: string, landing?: unknown) {
  const { http } = facadeWith();
  vi.spyOn(TestBed.inject(TranslateProvider), 'list').mockReturnValue(['qr.kz.mx', 'kz.link']);
  http.on('GET', 'token_landing', landing);
  const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
  const loader = TestBed.inject(LoaderProvider);
  vi.spyOn(loader, 'createAndPresent').mockResolvedValue();
  const closed = vi.spyOn(loader, 'dismiss').mockResolvedValue();
  const toUrl = vi.spyOn(TestBed.inject(OpenLinkProvider), 'toUrl').mockResolvedValue();
  await TestBed.inject(QrLanding).landBrowser(text);
  expect(closed).toHaveBeenCalledOnce();
  return { opened: toUrl.mock.calls.flat(), alerts: alert.mock.calls.length, asked: http.sent().length };
}

it('opens the URL in the code, or the one that the QR service returns', async () => {
  expect(await scan('https://otra.mx/x')).toEqual({ opened: ['https://otra.mx/x'], alerts: 0, asked: 0 });
  const landing = { error: '0', url: 'https://kz.mx/promo' };
  expect(await scan('https://kz.link/abc', landing)).toEqual({ opened: [landing.url], alerts: 0, asked: 1 });
});

it('shows an alert if there is no valid URL', async () => {
  const nowhere = { opened: [], alerts: 1 };
  expect(await scan('javascript:alert(1)')).toMatchObject(nowhere);
  expect(await scan('https://kz.link/abc', { error: 1, url: 'https://kz.mx' })).toMatchObject(nowhere);
  expect(await scan('https://kz.link/abc', failure(500))).toMatchObject(nowhere);
});
