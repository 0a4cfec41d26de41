import { TestBed } from '@angular/core/testing';
import { BackButton } from './back-button';

/** Presses the back button and returns who handled it: the handler with the highest priority, or else the framework. */
function press(): string {
  const handlers: { priority: number; handler: () => unknown }[] = [];
  const register = (priority: number, handler: () => unknown) => handlers.push({ priority, handler });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  const [first] = handlers.sort((a, b) => b.priority - a.priority);
  // The framework also adds a handler if another test has loaded it.
  if (!first || first.priority === 100) return 'framework';
  return String(first.handler() ?? 'nobody');
}
function add(html: string): Element {
  document.body.insertAdjacentHTML('beforeend', html);
  return document.body.lastElementChild!;
}

it('calls the handler of the visible page', () => {
  const button = TestBed.inject(BackButton);
  button.usual = (page) => `back from ${page?.id}`;
  const app = add(`<ion-app><main class="ion-page" id="home"></main></ion-app>`);
  const page = (id: string) => {
    app.insertAdjacentHTML('beforeend', `<main class="ion-page" id="${id}"><input /></main>`);
    return app.lastElementChild!;
  };
  expect(press()).toBe('back from home');
  const form = page('form');
  button.take(form, () => 'form');
  const release = button.take(form.firstElementChild!, () => 'search on the form');
  expect(press()).toBe('search on the form');
  release();
  expect(press()).toBe('form');

  const next = page('next');
  form.classList.add('ion-page-hidden');
  expect(press()).toBe('back from next');
  next.remove();
  form.remove();
  expect(press()).toBe('back from home');
});

it('works again after a second when a handler never finishes', async () => {
  vi.useFakeTimers();
  let done: unknown;
  const register = (_: number, handler: () => unknown) => (done = handler());
  const button = TestBed.inject(BackButton);
  button.take(add('<ion-app><main class="ion-page"></main></ion-app>').firstElementChild!, () => new Promise(() => {}));
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  const free = vi.fn();
  void Promise.resolve(done).then(free);
  await vi.advanceTimersByTimeAsync(1000);
  expect(free).toHaveBeenCalled();
});

it('calls the handler of an overlay instead of that of the page below', () => {
  const button = TestBed.inject(BackButton);
  button.usual = (page) => `back from ${page?.id}`;
  const page = add('<ion-app><main class="ion-page" id="home"></main></ion-app>').firstElementChild!;
  button.take(page, () => 'home');
  const modal = add(
    '<ion-modal><main class="ion-page" id="first"></main><main class="ion-page" id="second"></main></ion-modal>',
  );
  expect(press()).toBe('back from second');
  const loader = Object.assign(add('<ion-loading></ion-loading>'), { backdropDismiss: false });
  expect(press()).toBe('nobody');
  loader.remove();
  modal.remove();
  expect(press()).toBe('home');

  const scanner = add('<div></div>');
  button.take(scanner, () => 'scanner');
  expect(press()).toBe('scanner');
  scanner.classList.add('no-display');
  expect(press()).toBe('home');
});
