import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { TranslateProvider } from '@services/foundation/translate';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { QrLanding } from './qr-landing';

/** Returns the opened URLs, the alerts' texts and the number of requests. Also checks that the loader is closed. */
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
  return {
    opened: toUrl.mock.calls.flat(),
    alerts: alert.mock.calls.map(([, text]) => text),
    asked: http.sent().length,
  };
}

it('opens the URL in the code, or the one that the QR service returns', async () => {
  expect(await scan('https://otra.mx/x')).toEqual({ opened: ['https://otra.mx/x'], alerts: [], asked: 0 });
  const landing = { error: '0', url: 'https://kz.mx/promo' };
  expect(await scan('https://kz.link/abc', landing)).toEqual({ opened: [landing.url], alerts: [], asked: 1 });
});

it('says whether the code is unknown or another try may help', async () => {
  const unknown = { opened: [], alerts: ['producto-no-encontrado-modo-tienda'] };
  expect(await scan('javascript:alert(1)')).toMatchObject(unknown);
  expect(await scan('1,00001-001-U')).toMatchObject(unknown);
  const failed = { opened: [], alerts: ['favor-de-intentar-de-nuevo-en-unos-momentos'] };
  expect(await scan('https://kz.link/abc', { error: 1, url: 'https://kz.mx' })).toMatchObject(failed);
  expect(await scan('https://kz.link/abc', failure(500))).toMatchObject(failed);
});
