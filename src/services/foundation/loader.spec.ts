/*
 * Checks that the shared loading indicator opens, replaces its predecessor and closes, even when
 * calls overlap with its animation. `setUp` provides a fake controller that records every
 * `Indicator` it creates in `made`, and `shown` picks those visible at that moment. The fake needs
 * 5 ms to open and another 5 ms to report that it has closed, which leaves room for calls in
 * between. The last test uses a DOM element whose animations never end instead.
 */
import { TestBed } from '@angular/core/testing';
import { LoadingController } from './overlays';
import { LoaderProvider } from './loader';
import { pageChanged } from './navigation';

/** Behaves like Ionic's indicator, which takes a moment to open and to close. */
class Indicator {
  presented = false;
  private readonly events = new EventTarget();
  constructor(public message?: string) {}

  async present() {
    await moment();
    this.presented = true;
  }
  async dismiss() {
    // Closing too early has no effect and sends no event, so the loader has to wait for `shown`
    // first.
    if (!this.presented) return false;
    this.presented = false;
    await moment();
    this.events.dispatchEvent(new Event('did'));
    return true;
  }
  /**
   * Catches only an event sent after this call, so the loader has to ask before it starts closing.
   */
  onDidDismiss = () => this.once('did');
  private once = (name: string) =>
    new Promise((resolve) => this.events.addEventListener(name, resolve, { once: true }));
}
const moment = () => new Promise((resolve) => setTimeout(resolve, 5));

function setUp() {
  const made: Indicator[] = [];
  const create = async ({ message }: { message?: string }) => {
    made.push(new Indicator(message));
    return made.at(-1);
  };
  TestBed.configureTestingModule({ providers: [{ provide: LoadingController, useValue: { create } }] });
  const loader = TestBed.inject(LoaderProvider);
  return { loader, made, shown: () => made.filter(({ presented }) => presented) };
}

it('closes the indicator, and ignores the call if none is open', async () => {
  const { loader, shown } = setUp();
  await loader.dismiss();
  await loader.createAndPresent({ content: 'Espera' });
  expect(loader.isShow).toBe(true);
  await loader.dismiss();
  expect(shown()).toEqual([]);
  expect(loader.isShow).toBe(false);
  // The loader still holds the closed indicator. Without its `closed` mark, this call would wait
  // for an event that doesn't come again.
  await loader.dismiss();
});

it('closes an indicator that is still appearing', async () => {
  const { loader, shown } = setUp();
  void loader.createAndPresent();
  await loader.dismiss();
  expect(shown()).toEqual([]);
});

it('shows only the newest indicator, or keeps the old one if asked to', async () => {
  const { loader, made, shown } = setUp();
  await loader.createAndPresent({ content: 'uno' });
  await loader.createAndPresentWithoutOverlay({ content: 'dos' });
  expect(made).toHaveLength(1);
  await loader.createAndPresent({ content: 'tres' });
  loader.setContent('cuatro');
  // `setContent` changes the text only once the promise `shown` has called back.
  await moment();
  expect(shown().map(({ message }) => message)).toEqual(['cuatro']);
  expect(loader.isShow).toBe(true);
});

it('closes when the next page appears, even if the indicator is still opening then', async () => {
  const { loader, shown } = setUp();
  await loader.createAndPresent();
  pageChanged.next();
  await moment();
  expect(shown()).toHaveLength(1);
  // Not awaited, so that the page changes during opening. The loader subscribes before its first
  // `await` and therefore doesn't miss the change.
  const appearing = loader.createAndPresent({ dismissOnPageChange: true });
  pageChanged.next();
  await appearing;
  await moment();
  expect(shown()).toEqual([]);
  expect(loader.isShow).toBe(false);
});

it('removes an indicator whose animation never ends, and sends the missing event', async () => {
  vi.useFakeTimers();
  const never = () => new Promise<never>(() => undefined);
  const element = document.body.appendChild(document.createElement('ion-loading')) as HTMLIonLoadingElement;
  const end = new Promise((resolve) => element.addEventListener('ionLoadingDidDismiss', resolve));
  Object.assign(element, { present: never, dismiss: never, onDidDismiss: () => end });
  TestBed.configureTestingModule({ providers: [{ provide: LoadingController, useValue: { create: () => element } }] });
  const loader = TestBed.inject(LoaderProvider);
  const dismissed = vi.fn();
  // Listening on the document works only if the event bubbles and is sent before the element is
  // removed.
  document.addEventListener('ionLoadingDidDismiss', dismissed, { once: true });
  void loader.createAndPresent();
  void loader.dismiss();
  // Has to cover two time limits in a row, one for opening and one for closing.
  await vi.advanceTimersByTimeAsync(3000);
  expect([element.isConnected, loader.isShow, dismissed.mock.calls.length]).toEqual([false, false, 1]);
});
