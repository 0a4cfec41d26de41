/*
 * Checks that overlapping page changes don't spoil each other, and that a page loads while the
 * user signs in. The first two tests run a real `PageStack` on a fake Ionic stack, where each page
 * name serves as its own component. The third runs the real `NavigationProvider` with fake
 * overlays.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { GlobalVarsProvider } from './global-vars';
import { NavigationProvider, type PageEntry, PageStack, PAGES } from './navigation';
import { ModalController, PopoverController } from './overlays';

/**
 * Like Ionic's stack, this one needs a moment for each change and shows the old pages until then. It can't remove its
 * first page.
 */
class SlowNav {
  pages = ['first', 'second'];
  canGoBack = async () => this.pages.length > 1;
  pop = async () => {
    await new Promise((done) => setTimeout(done));
    // The length is checked after the wait, so of two pops that start together the second would
    // fail here, unless `PageStack` queued them and looked again before each.
    if (this.pages.length === 1) throw new Error('the stack needs a page');
    this.pages.pop();
    return true;
  };
  push = async (component: string) => void this.pages.push(component);
  setPages = async ([{ component }]: { component: string }[]) => void (this.pages = [component]);
}

function slowStack() {
  const nav = new SlowNav();
  const element = document.body.appendChild(document.createElement('ion-nav'));
  TestBed.configureTestingModule({
    providers: [
      { provide: IonNav, useValue: nav },
      { provide: ElementRef, useValue: new ElementRef(element) },
      { provide: NavigationProvider, useValue: { resolve: async (page: string) => ({ component: page }) } },
    ],
  });
  return { nav, element, stack: TestBed.runInInjectionContext(() => new PageStack()) };
}

it('goes back no further than the first page after a double tap, and loses no other change', async () => {
  const { nav, stack } = slowStack();
  // Both calls see two pages at first. When the second gets its turn, one page is left, so it
  // removes nothing but still returns true.
  expect(await Promise.all([stack.pop(), stack.pop()])).toEqual([true, true]);
  expect(nav.pages).toEqual(['first']);

  nav.pages.push('second');
  await Promise.all([stack.pop(), stack.setRoot('TiendaV4Page'), stack.pop()]);
  expect(nav.pages).toEqual(['TiendaV4Page']);
});

it('changes what belongs to a page only if that page opens', async () => {
  const { nav, element, stack } = slowStack();
  const chains: string[] = [];
  const open = (chain: string) => stack.push('OrdersPage', undefined, { opening: () => chains.push(chain) });
  expect(await Promise.all([open('of the first tap'), open('of the second')])).toEqual([true, false]);
  element.className = 'ion-page-hidden'; // The user has gone to another tab.
  // The first push has ended, so the name is free again. What stops this one is the visibility
  // check just before opening, made only for pushes with `opening`.
  expect(await open('of a hidden tab')).toBe(false);
  expect([chains, nav.pages]).toEqual([['of the first tap'], ['first', 'second', 'OrdersPage']]);
  element.remove();
});

it('loads a page for customers while they sign in, so that it opens at once', async () => {
  let signIn!: () => void;
  const signedIn = new Promise<void>((resolve) => (signIn = resolve));
  const create = async () => ({ present: async () => undefined, onDidDismiss: () => signedIn });
  const load = vi.fn(async () => class {});
  const page: PageEntry = { segment: '', load, first: true };
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGES, useValue: { MiCuentaPage: { ...page, signedIn: true }, TabsInicioRegistroPage: page } },
      { provide: ModalController, useValue: { create } },
      { provide: PopoverController, useValue: {} },
    ],
  });
  const account = TestBed.inject(NavigationProvider).resolve('MiCuentaPage');
  // Both pages share `load`: one call is for the sign-in page, the other for the account page,
  // after the sign-in page was drawn.
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  // This must be set before the modal closes, because `resolve` then reads it again and returns
  // null if it is false.
  TestBed.inject(GlobalVarsProvider).logged = true;
  signIn();
  expect(await account).not.toBeNull();
});
