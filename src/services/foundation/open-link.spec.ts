/*
 * Checks which addresses are opened and in which way, and which taps count as taps on web links.
 * The browser functions are spies, so nothing really opens.
 */
import { TestBed } from '@angular/core/testing';
import { BrowserWindow } from '@platform/browser';
import { facadeWith } from '../../testing/facade';
import { OpenLinkProvider } from './open-link';

function setUp(view: () => Promise<boolean>) {
  facadeWith();
  const browser = {
    isSystemViewAvailable: view,
    openSystemView: vi.fn(),
    openOutside: vi.fn(),
  };
  // `OpenLinkProvider` injects this same instance, so its calls reach the spies.
  Object.assign(TestBed.inject(BrowserWindow), browser);
  const openLink = TestBed.inject(OpenLinkProvider);
  return { browser, openLink };
}

it('opens web addresses on top of the app, or in the browser if the phone has no browser view', async () => {
  const { browser, openLink } = setUp(async () => true);
  await openLink.toUrl('https://kz.mx/a');
  await openLink.toUrl('javascript:alert(1)');
  expect(browser.openSystemView.mock.calls).toEqual([['https://kz.mx/a']]);

  // A check that fails counts as "no browser view", so the address goes to `openOutside`.
  const without = setUp(() => Promise.reject(new Error('no plug-in')));
  await without.openLink.toUrl('https://kz.mx/b');
  expect(without.browser.openOutside.mock.calls).toEqual([['https://kz.mx/b']]);
});

it('opens each tapped web link once, even if listenClick was called twice', () => {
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
  // Five clicks give three calls: the first link, the bold word inside it, and the second link
  // because of its target. "#3" has neither class nor target, and "tel:" is excluded. A second
  // listener would double each call.
  expect(toUrl.mock.calls).toEqual([['https://kz.mx/1'], ['https://kz.mx/1'], ['https://kz.mx/2']]);
});
