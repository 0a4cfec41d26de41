/*
 * Drives the polling of BrowserWindow with fake timers and a fake window, whose address and closed
 * flag the test changes by hand.
 */
import { TestBed } from '@angular/core/testing';
import { BrowserWindow } from './browser';

it('emits every address that the window shows, and when it is closed', () => {
  vi.useFakeTimers();
  const opened = { closed: false, location: { href: 'about:blank' } };
  vi.spyOn(window, 'open').mockReturnValue(opened as Window);
  const events: string[] = [];
  const { loadStart, exit } = TestBed.inject(BrowserWindow).openInApp('/pay');
  loadStart.subscribe((address) => events.push(new URL(address).pathname));
  exit.subscribe(() => events.push('closed'));
  for (const href of ['about:blank', 'http://localhost/pay', 'http://localhost/pay', 'http://localhost/paid']) {
    // Each pass lasts one 300 ms poll. The watcher skips about:blank and stays silent while the
    // address is the same.
    opened.location.href = new URL(href, document.baseURI).href;
    vi.advanceTimersByTime(300);
  }
  opened.closed = true;
  vi.advanceTimersByTime(300);
  expect(events).toEqual(['/pay', '/paid', 'closed']);
});
