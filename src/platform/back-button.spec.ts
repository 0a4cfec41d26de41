import { TestBed } from '@angular/core/testing';
import { BackButton } from './back-button';

/** Who gets the button: the handler of the highest priority, else the framework. */
function press(): string {
  const handlers: { priority: number; handler: () => unknown }[] = [];
  const register = (priority: number, handler: () => unknown) => handlers.push({ priority, handler });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  const [first] = handlers.sort((a, b) => b.priority - a.priority);
  // The framework listens too where another test has loaded it.
  if (!first || first.priority === 100) return 'framework';
  return String(first.handler() ?? 'nobody');
}
function open(kind: string, backdropDismiss: boolean): Element {
  return document.body.appendChild(Object.assign(document.createElement(kind), { backdropDismiss }));
}

it('belongs to what lies uppermost, and moves nothing under it', () => {
  const button = TestBed.inject(BackButton);
  button.take(() => 'app');
  const release = button.take(() => 'page');
  expect(press()).toBe('page');
  release();
  expect(press()).toBe('app');

  const modal = open('ion-modal', true);
  expect(press()).toBe('framework');
  button.take(() => 'page in modal');
  expect(press()).toBe('page in modal');

  const loader = open('ion-loading', false);
  expect(press()).toBe('nobody');
  loader.remove();
  expect(press()).toBe('page in modal');
  modal.remove();
  expect(press()).toBe('app');
});
