import { TestBed } from '@angular/core/testing';
import { BrowserWindow } from '@platform/browser';
import { firstValueFrom, of, Subject } from 'rxjs';
import { SimpleAlertProvider } from './alerts';
import { HelperProvider } from '@services/shop/helper';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { TranslateProvider } from './translate';
import { LoaderProvider } from './loader';
import { OpenLinkProvider } from './open-link';

function setUp(view: () => Promise<boolean>, texts: Record<string, string> = {}) {
  const { http } = facadeWith(texts);
  const browser = {
    isSystemViewAvailable: view,
    openSystemView: vi.fn(),
    openOutside: vi.fn(),
  };
  Object.assign(TestBed.inject(BrowserWindow), browser);
  const openLink = TestBed.inject(OpenLinkProvider);
  return { http, browser, openLink };
}

it('opens web addresses over the app, or outside on a phone that has no browser view', async () => {
  const { browser, openLink } = setUp(async () => true);
  await openLink.toUrl('https://kz.mx/a');
  await openLink.toUrl('javascript:alert(1)');
  expect(browser.openSystemView.mock.calls).toEqual([['https://kz.mx/a']]);

  const without = setUp(() => Promise.reject(new Error('no plug-in')));
  await without.openLink.toUrl('https://kz.mx/b');
  expect(without.browser.openOutside.mock.calls).toEqual([['https://kz.mx/b']]);
});

it('opens the web links of the content once, however often it was told to listen', () => {
  const { openLink } = setUp(async () => true);
  const toUrl = vi.spyOn(openLink, 'toUrl').mockResolvedValue();
  openLink.listenClick();
  openLink.listenClick();
  document.body.innerHTML = `<a class="a link-web" href="https://kz.mx/1"><b>in</b></a><a target="_blank" href="https://kz.mx/2">
    </a><a href="#3"></a><a target="_blank" href="tel:55"></a>`;
  const listening = new AbortController();
  onTestFinished(() => listening.abort());
  document.addEventListener('click', (event) => event.preventDefault(), listening); // jsdom can't follow links
  for (const element of document.querySelectorAll<HTMLElement>('a, b')) element.click();
  expect(toUrl.mock.calls).toEqual([['https://kz.mx/1'], ['https://kz.mx/1'], ['https://kz.mx/2']]);
});

describe('a scanned code', () => {
  const texts = { 'url-qr-landing': 'qr.kz.mx,kz.link' };
  /** What is opened, and what is said, until the loader has gone. */
  async function scan(text: string, landing?: unknown) {
    const { http, browser, openLink } = setUp(async () => true, texts);
    vi.spyOn(TestBed.inject(TranslateProvider), 'list').mockReturnValue(texts['url-qr-landing'].split(','));
    http.on('GET', 'token_landing', landing);
    const alert = vi.spyOn(TestBed.inject(SimpleAlertProvider), 'accept').mockResolvedValue();
    const gone = new Subject<void>();
    const loader = { dismiss: () => (queueMicrotask(() => gone.next()), of('onDidDismiss')) };
    const end = firstValueFrom(gone);
    TestBed.inject(HelperProvider).landBrowser(text, loader as unknown as LoaderProvider, openLink);
    await end;
    return {
      opened: browser.openSystemView.mock.calls.flat(),
      alerts: alert.mock.calls.length,
      asked: http.sent().length,
    };
  }

  it('opens its address, or the one that the QR service knows', async () => {
    expect(await scan('https://otra.mx/x')).toEqual({ opened: ['https://otra.mx/x'], alerts: 0, asked: 0 });
    const landing = { error: '0', url: 'https://kz.mx/promo' };
    expect(await scan('https://kz.link/abc', landing)).toEqual({ opened: [landing.url], alerts: 0, asked: 1 });
  });

  it('says so when it leads nowhere', async () => {
    const nowhere = { opened: [], alerts: 1 };
    expect(await scan('javascript:alert(1)')).toMatchObject(nowhere);
    expect(await scan('https://kz.link/abc', { error: 1, url: 'https://kz.mx' })).toMatchObject(nowhere);
    expect(await scan('https://kz.link/abc', failure(500))).toMatchObject(nowhere);
  });
});
