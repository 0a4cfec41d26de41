import {
  Component,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  Injectable,
  InjectionToken,
  input,
  type OnInit,
  type Type,
} from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { isShown } from '@platform/back-button';
import { ModalController, PopoverController, SideMenu } from './overlays';
import { createAnimation } from '@ionic/core/components';
import { firstValueFrom, Subject } from 'rxjs';
import { SimpleAlertProvider } from './alerts';
import { GlobalVarsProvider } from './global-vars';
import { loadDefaultDictionary } from './missing-translation';
import { OrderGate } from './order-gate';
import type { PageName, PageNames } from './page-names';
import { pagesLook } from './pages-look';
import { TranslateProvider } from './translate';

/**
 * The parameters of each page that has an input `params`. The page declares them in its own file, and the compiler then
 * checks every call that opens the page:
 *
 *     declare module '@services/foundation/navigation' {
 *       interface PageParams { MensajeExitoPage: MensajeExitoNavParams }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageParams {}
/** What a page returns when it is opened as a modal or popover. Pages declare it in the same way. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageAnswers {}

export type AnswerOf<P> = P extends keyof PageAnswers ? PageAnswers[P] : undefined;
/** The parameters are optional only if the page has no required ones. */
export type OpeningArguments<P, Options = NavOptions> = P extends keyof PageParams
  ? object extends PageParams[P]
    ? [params?: PageParams[P], options?: Options]
    : [params: PageParams[P], options?: Options]
  : [params?: undefined, options?: Options];

/** Emits when another page has become visible, on any stack or as a modal. */
export const pageChanged = new Subject<void>();

/**
 * Resolves when the next page has been drawn. Work that the page doesn't need can wait for this, so that it doesn't
 * delay the page.
 */
export async function pageDrawn(): Promise<void> {
  await firstValueFrom(pageChanged);
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
}

/** An entry of the page registry. */
export interface PageEntry {
  /** The page's address is `#` followed by this. */
  segment: string;
  load: () => Promise<Type<unknown>>;
  /** Only for signed-in users. Anyone else is asked to sign in first. */
  signedIn?: boolean;
  /** Needs parameters from the page that opens it, so it can't be opened by its address. */
  dependent?: boolean;
  /**
   * One of the pages that are shown first, up to the store home. It doesn't wait for the styles and texts that the
   * other pages share.
   */
  first?: boolean;
  /** The page gets these instead of the caller's parameters. */
  params?: object;
  /**
   * When opened as a modal, the page gets a stack of its own, on which it can open further pages. Such a page takes no
   * parameters.
   */
  ownStack?: boolean;
  /** When opened as a modal, the page is a card in the middle of the screen, as large as its content. */
  dialog?: boolean;
}

/** All pages of the app by name. The app provides them, so that this file doesn't depend on any page class. */
export const PAGES = new InjectionToken<PageNames>('pages');

export interface NavOptions {
  animate?: boolean;
  direction?: 'forward' | 'back';
  /** The new page fades in, instead of sliding in from the side. */
  fade?: boolean;
  /** Only for `push`: the new page takes the place of the current one, so that going back skips that one. */
  replace?: boolean;
  /**
   * Only for `push`: called just before the page opens, for what must change together with it, such as the chain. If the
   * user is in another tab by then, neither happens.
   */
  opening?: () => void;
  /** Only for `setRoot`: the current page stays on top of the new first page. */
  keepPage?: boolean;
}

export interface OverlayOptions {
  cssClass?: string | string[];
  backdropDismiss?: boolean;
  /** The tap event. The popover opens next to it. */
  event?: Event;
  /** Height of a bottom sheet as a share of the screen; "auto" fits the sheet to its content. */
  sheet?: number | 'auto';
}

export interface OverlayResult<T = unknown> {
  data?: T;
  role?: string;
}

/**
 * A stack of pages. It opens them by name. A page gets the stack that it is on with `inject(PageStack)`. In a template,
 * a stack is written as `<ion-nav pageStack="…Page" />`.
 */
@Directive({ selector: 'ion-nav[pageStack]', host: { '(ionNavDidChange)': 'pageChanged.next()' } })
export class PageStack implements OnInit {
  protected readonly pageChanged = pageChanged;
  readonly pageStack = input<PageName | null>(null);
  /**
   * This page is shown instead of the first page if that one requires sign-in and the user doesn't sign in. Going back
   * from the first page leads to it too.
   */
  readonly pageInstead = input<PageName | null>(null);

  private readonly element = inject<ElementRef<HTMLIonNavElement>>(ElementRef).nativeElement;
  private readonly lifetime = inject(DestroyRef);
  private readonly nav = inject(IonNav);
  private readonly navigation = inject(NavigationProvider);
  private readonly opening = new Opening();
  private lastChange: Promise<unknown> = Promise.resolve();
  private root = '';
  private markReady!: () => void;
  /** Resolves when the first page is open. */
  readonly ready = new Promise<void>((resolve) => (this.markReady = resolve));

  constructor() {
    stacks.set(this.element, this);
  }

  /** Returns the stack that contains the element. */
  static of(element: Element | undefined): PageStack | undefined {
    return stacks.get(element?.closest('ion-nav') as Element);
  }
  /** Returns the stack in view, below any modal: that of the selected tab or, outside the store, the app's own. */
  static inView(): PageStack | undefined {
    return PageStack.of(openStacks().filter(isShown).at(-1));
  }
  /** Restarts every tab or, outside the store, the app's own stack. */
  static async restartAll(keepVisible = false): Promise<void> {
    const innermost = openStacks().filter((element) => !element.querySelector('ion-nav'));
    await Promise.allSettled(innermost.map((element) => PageStack.of(element)?.restart(keepVisible)));
  }

  async ngOnInit(): Promise<void> {
    const [page, instead] = [this.pageStack(), this.pageInstead()];
    const opened = !page || (await this.setRoot(page, undefined, { animate: false }));
    if (!opened && instead) await this.setRoot(instead, undefined, { animate: false });
    this.markReady();
  }

  /**
   * `push` and `setRoot` return false if the page wasn't opened: the user didn't sign in, the page could not be loaded,
   * or this stack was closed in the meantime. While `push` is opening a page, another `push` of the same page does
   * nothing and returns false.
   */
  async push<P extends PageName>(page: P, ...[params, options = {}]: OpeningArguments<P>): Promise<boolean> {
    const opened = await this.opening.once(page, async () => {
      const target = await this.navigation.resolve(page, params);
      if (!target) return false;
      return this.change(async () => {
        if (this.lifetime.destroyed || (options.opening && !isShown(this.element))) return false;
        options.opening?.();
        await this.nav.push(target.component as never, target.componentProps, ionicOptions(options));
        if (options.replace) await this.nav.removeIndex((await this.element.getLength()) - 2);
        return true;
      });
    });
    return opened ?? false;
  }
  async setRoot<P extends PageName>(page: P, ...[params, options = {}]: OpeningArguments<P>): Promise<boolean> {
    const target = await this.navigation.resolve(page, params);
    if (!target || this.lifetime.destroyed) return false;
    this.root = page;
    await this.change(async () => {
      const kept = options.keepPage ? [await this.nav.getActive()] : [];
      const animate = options.animate !== false && isShown(this.element);
      await this.nav.setPages([target, ...kept] as never, ionicOptions({ ...options, animate }));
    });
    return true;
  }
  /** Goes back to the previous page, or from the first page to `pageInstead`. Returns false if there is none. */
  async pop(options: NavOptions = {}): Promise<boolean> {
    const instead = this.pageInstead();
    if (await this.nav.canGoBack()) {
      await this.change(async () => (await this.nav.canGoBack()) && this.nav.pop(ionicOptions(options)));
      return true;
    }
    if (!instead || this.root === instead || this.root !== this.pageStack()) return false;
    return this.setRoot(instead, undefined, { direction: 'back' });
  }
  /**
   * Starts again with the page in `pageInstead` or, if there is none, with the first page. With `keepVisible`, a page
   * that is visible stays on top of it.
   */
  async restart(keepVisible = false): Promise<void> {
    const first = this.pageInstead() ?? this.pageStack();
    const keepPage = keepVisible && isShown(this.element);
    if (first) await this.setRoot(first, undefined, { direction: 'back', keepPage });
  }
  async popToRoot(options: NavOptions = {}): Promise<void> {
    await this.change(async () => (await this.nav.canGoBack()) && this.nav.popToRoot(ionicOptions(options)));
  }
  /**
   * Makes one change after the other, because each must see the result of the previous one. Ionic has a queue too, but
   * it drops all waiting changes when one fails.
   */
  private change<T>(make: () => Promise<T>): Promise<T> {
    const made = this.lastChange.then(make);
    this.lastChange = made.catch(() => undefined);
    return made;
  }
  /**
   * Sends the page on top the events for entering or leaving a page. This is needed when the user selects another tab,
   * because this stack doesn't change then.
   */
  async announce(what: 'enter' | 'leave'): Promise<void> {
    const page = (await this.nav.getActive())?.element;
    for (const moment of ['Will', 'Did']) {
      page?.dispatchEvent(new CustomEvent(`ionView${moment}${what === 'enter' ? 'Enter' : 'Leave'}`));
    }
  }
  /** Returns whether there is another page below this one. */
  async canGoBackFrom(page: Element | null): Promise<boolean> {
    return this.nav.canGoBack((await this.viewOf(page)) as never);
  }
  /** Returns the view that contains the page. `popTo` can return to it later. */
  viewOf(page: Element | null): Promise<unknown> {
    return this.find((view) => view.element === page);
  }
  async has(view: unknown): Promise<boolean> {
    return !!(await this.find((other) => other === view));
  }
  private async find(wanted: (view: { element?: Element }) => boolean): Promise<unknown> {
    for (let index = 0; ; index++) {
      const view = await this.nav.getByIndex(index);
      if (!view || wanted(view)) return view;
    }
  }
  async popTo(view: unknown): Promise<void> {
    await this.change(async () => (await this.has(view)) && this.nav.popTo(view as never));
  }
  /** Goes back to an earlier view or, if that is gone, to the previous page. */
  async backTo(view: unknown): Promise<void> {
    if (await this.has(view)) await this.popTo(view);
    else await this.pop();
  }
}

const stacks = new WeakMap<Element, PageStack>();
/** The elements of all stacks, except for those in modals. */
const openStacks = () => [...document.querySelectorAll('ion-nav')].filter((element) => !element.closest('ion-modal'));

@Component({
  imports: [IonNav, PageStack],
  template: `<ion-nav [pageStack]="page()" [swipeGesture]="false" />`,
})
class ModalStackComponent {
  readonly page = input.required<PageName>();
}

/**
 * Remembers which pages are being opened. A second call for the same page, as after a double tap, opens nothing and
 * returns undefined.
 */
class Opening {
  private readonly current = new Set<string>();

  async once<T>(name: string, open: () => Promise<T>): Promise<T | undefined> {
    if (this.current.has(name)) return undefined;
    this.current.add(name);
    try {
      return await open();
    } finally {
      this.current.delete(name);
    }
  }
}

function ionicOptions({ animate = true, direction, fade }: NavOptions) {
  return { animated: animate, ...(direction && { direction }), ...(fade && { animationBuilder: fadeIn }) };
}

const fadeIn = (_: unknown, { enteringEl }: { enteringEl: HTMLElement }) =>
  createAnimation()
    .addElement(enteringEl)
    .beforeRemoveClass('ion-page-invisible')
    .duration(320)
    .easing('ease-out')
    .fromTo('opacity', 0.01, 1);

/** Opens pages as modals and popovers, and finds the class of a page by its name. */
@Injectable({ providedIn: 'root' })
export class NavigationProvider {
  private readonly pages = inject(PAGES);
  private readonly menu = inject(SideMenu);
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly gate = inject(OrderGate);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly opening = new Opening();

  /**
   * Returns the page's class with its input. Returns null if the page requires sign-in and the user didn't sign in, or
   * if the page could not be loaded. In the second case, an alert says so.
   */
  async resolve(
    name: PageName,
    params?: object,
  ): Promise<{ component: Type<unknown>; componentProps?: { params: object } } | null> {
    const page = this.pages[name];
    if (page.signedIn && !this.globalVars.logged) {
      // Loads the page while the user signs in, but only after the sign-in page is shown.
      void pageDrawn().then(() => this.prepare(name));
      await this.openModal('TabsInicioRegistroPage');
      if (!this.globalVars.logged) return null;
    }
    const given = page.params ?? params;
    try {
      return { component: await this.load(page), componentProps: given && { params: given } };
    } catch {
      void this.alerts.accept(
        this.translate.instant('ha-ocurrido-algo-inesperado'),
        this.translate.instant('favor-de-intentar-de-nuevo-en-unos-momentos'),
      );
      return null;
    }
  }

  /** Loads pages that the user is likely to open next. */
  prepare(...names: PageName[]): void {
    for (const name of names) void this.load(this.pages[name]).catch(() => undefined);
  }

  private async load(page: PageEntry): Promise<Type<unknown>> {
    const shared = page.first || Promise.all([pagesLook(), loadDefaultDictionary()]);
    const [component] = await Promise.all([page.load(), shared]);
    return component;
  }

  /**
   * Opens a page as a modal and returns the result that it was closed with. While the page is being opened, a second
   * call does nothing and returns an empty result.
   */
  async openModal<P extends PageName>(
    name: P,
    ...[params, options = {}]: OpeningArguments<P, OverlayOptions>
  ): Promise<OverlayResult<AnswerOf<P>>> {
    const modal = await this.opening.once(name, async () => {
      const page = await this.resolve(name, params);
      if (!page) return undefined;
      const onStack = { component: ModalStackComponent, componentProps: { page: name } };
      const { ownStack, dialog } = this.pages[name];
      const { sheet, cssClass, ...rest } = options;
      const modal = await this.modals.create({
        ...(ownStack ? onStack : page),
        cssClass: [cssClass ?? [], sheet === 'auto' ? 'sheet-auto' : [], dialog ? 'dialog' : []].flat(),
        ...(typeof sheet === 'number' && { breakpoints: [0, sheet], initialBreakpoint: sheet }),
        ...rest,
      });
      await modal.present();
      pageChanged.next();
      return modal;
    });
    return (await modal?.onDidDismiss<AnswerOf<P>>()) ?? {};
  }

  async openPopover<P extends PageName>(
    name: P,
    ...[params, options = {}]: OpeningArguments<P, OverlayOptions>
  ): Promise<OverlayResult<AnswerOf<P>>> {
    const popover = await this.opening.once(name, async () => {
      const target = await this.resolve(name, params);
      if (!target) return undefined;
      const { sheet: _, ...rest } = options;
      const popover = await this.popovers.create({ ...target, htmlAttributes: { role: 'dialog' }, ...rest });
      await popover.present();
      return popover;
    });
    return (await popover?.onDidDismiss<AnswerOf<P>>()) ?? {};
  }

  /**
   * Closes the side menu, alerts, popovers and modals, except what the user has to read. A choice, such as where to go
   * next, is no longer needed then, unless it is about a payment.
   */
  async closeOverlays(): Promise<void> {
    await this.menu.close();
    const open = document.querySelectorAll<HTMLIonAlertElement>('ion-alert, ion-popover, ion-modal');
    const isChoice = ({ buttons }: HTMLIonAlertElement) => buttons?.length > 1 && this.gate.isOpen;
    const closing = [...open].filter((overlay) => overlay.backdropDismiss || isChoice(overlay));
    await Promise.all(closing.map((overlay) => overlay.dismiss()));
  }
}
