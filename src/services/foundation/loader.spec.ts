import { TestBed } from '@angular/core/testing';
import { LoadingController } from './overlays';
import { LoaderProvider } from './loader';
import { pageChanged } from './navigation';

/** An indicator of the screen framework: it takes a moment to appear and to go. */
class Indicator {
  presented = false;
  private readonly events = new EventTarget();
  constructor(public message?: string) {}

  async present() {
    await moment();
    this.presented = true;
  }
  async dismiss() {
    if (!this.presented) return false;
    this.presented = false;
    await moment();
    this.events.dispatchEvent(new Event('did'));
    return true;
  }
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

it('closes the indicator, also when nothing is there and when it has already gone', async () => {
  const { loader, shown } = setUp();
  await loader.dismiss();
  await loader.createAndPresent({ content: 'Espera' });
  expect(loader.isShow).toBe(true);
  await loader.dismiss();
  expect(shown()).toEqual([]);
  expect(loader.isShow).toBe(false);
  await loader.dismiss();
});

it('closes an indicator that is still appearing', async () => {
  const { loader, shown } = setUp();
  void loader.createAndPresent();
  await loader.dismiss();
  expect(shown()).toEqual([]);
});

it('keeps one indicator: the newest, unless asked to leave the old one', async () => {
  const { loader, made, shown } = setUp();
  await loader.createAndPresent({ content: 'uno' });
  await loader.createAndPresentWithoutOverlay({ content: 'dos' });
  expect(made).toHaveLength(1);
  await loader.createAndPresent({ content: 'tres' });
  loader.setContent('cuatro');
  await moment();
  expect(shown().map(({ message }) => message)).toEqual(['cuatro']);
  expect(loader.isShow).toBe(true);
});

it('closes with the next page when asked to, even if that came first', async () => {
  const { loader, shown } = setUp();
  await loader.createAndPresent();
  pageChanged.next();
  await moment();
  expect(shown()).toHaveLength(1);
  const appearing = loader.createAndPresent({ dismissOnPageChange: true });
  pageChanged.next();
  await appearing;
  await moment();
  expect(shown()).toEqual([]);
  expect(loader.isShow).toBe(false);
});

it('takes an indicator away whose animation never ends, and tells the page below', async () => {
  vi.useFakeTimers();
  const never = () => new Promise<never>(() => undefined);
  const element = document.body.appendChild(document.createElement('ion-loading')) as HTMLIonLoadingElement;
  const end = new Promise((resolve) => element.addEventListener('ionLoadingDidDismiss', resolve));
  Object.assign(element, { present: never, dismiss: never, onDidDismiss: () => end });
  TestBed.configureTestingModule({ providers: [{ provide: LoadingController, useValue: { create: () => element } }] });
  const loader = TestBed.inject(LoaderProvider);
  const told = vi.fn();
  document.addEventListener('ionLoadingDidDismiss', told, { once: true });
  void loader.createAndPresent();
  void loader.dismiss();
  await vi.advanceTimersByTimeAsync(3000);
  expect([element.isConnected, loader.isShow, told.mock.calls.length]).toEqual([false, false, 1]);
  vi.useRealTimers();
});
