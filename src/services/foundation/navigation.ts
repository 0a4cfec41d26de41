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
import { ModalController, PopoverController, SideMenu } from './overlays';
import { createAnimation } from '@ionic/core/components';
import { firstValueFrom, Subject } from 'rxjs';
import { SimpleAlertProvider } from './alerts';
import { GlobalVarsProvider } from './global-vars';
import type { PageName, PageNames } from './page-names';
import { pagesLook } from './pages-look';
import { TranslateProvider } from './translate';

/**
 * The parameters of each page that has an input `params`. The page adds them beside its class, and the compiler then
 * checks every call that opens it:
 *
 *     declare module '@services/foundation/navigation' {
 *       interface PageParams { MensajeExitoPage: MensajeExitoNavParams }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageParams {}
/** What a page returns when it was opened as a modal or pop-over, added in the same way. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageAnswers {}

export type AnswerOf<P> = P extends keyof PageAnswers ? PageAnswers[P] : undefined;
/** Parameters may be left out only where the page needs none. */
export type OpeningArguments<P, Options = NavOptions> = P extends keyof PageParams
  ? object extends PageParams[P]
    ? [params?: PageParams[P], options?: Options]
    : [params: PageParams[P], options?: Options]
  : [params?: undefined, options?: Options];

/** Fires when another page stands in view, on any stack or as a modal. */
export const pageChanged = new Subject<void>();

/** Fulfilled when the next page has been drawn: what it can do without is asked for then, and doesn't hold it up. */
export async function pageDrawn(): Promise<void> {
  await firstValueFrom(pageChanged);
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
}

/** What the registry holds for each page. */
export interface PageEntry {
  /** The page's address is `#` followed by this. */
  segment: string;
  load: () => Promise<Type<unknown>>;
  /** Only for signed-in users. Anyone else is asked to sign in first. */
  signedIn?: boolean;
  /** Needs parameters from the page that opens it, so it can't be opened by its address. */
  dependent?: boolean;
  /** Shown up to and including the store's home, so it doesn't wait for the styles of the pages behind it. */
  first?: boolean;
  /** The page gets these instead of the caller's parameters. */
  params?: object;
  /** As a modal it stands on a stack of its own, on which it opens further pages. It takes no parameters. */
  ownStack?: boolean;
  /** As a modal it is a card in the middle of the screen, as large as what it holds. */
  dialog?: boolean;
}

/** Every page of the app by its name. The app fills it in; nothing else knows a page's class. */
export const PAGES = new InjectionToken<PageNames>('pages');

export interface NavOptions {
  animate?: boolean;
  direction?: 'forward' | 'back';
  /** The page appears where the old one stood, instead of coming in from a side. */
  fade?: boolean;
}

export interface OverlayOptions {
  cssClass?: string | string[];
  backdropDismiss?: boolean;
  /** The tap that a pop-over stands beside. */
  event?: Event;
  /** What a pop-over is called by screen readers. */
  label?: string;
  /** Height of a bottom sheet as a share of the screen; "auto" fits the sheet to its content. */
  sheet?: number | 'auto';
  /** No entering and leaving motion. */
  animated?: boolean;
}

export interface OverlayResult<T = unknown> {
  data?: T;
  role?: string;
}

/**
 * A stack of pages, opened by name. A page finds the stack it stands on with
 * `inject(PageStack)`; the markup that holds a stack is `<ion-nav pageStack="…Page" />`.
 */
@Directive({ selector: 'ion-nav[pageStack]', host: { '(ionNavDidChange)': 'pageChanged.next()' } })
export class PageStack implements OnInit {
  protected readonly pageChanged = pageChanged;
  readonly pageStack = input<PageName | null>(null);
  /** Stands in for the first page when the person had to sign in for it and did not, and when they leave it. */
  readonly pageInstead = input<PageName | null>(null);

  private readonly lifetime = inject(DestroyRef);
  private readonly nav = inject(IonNav);
  private readonly navigation = inject(NavigationProvider);
  private readonly opening = new Opening();
  private lastChange: Promise<unknown> = Promise.resolve();
  private root = '';
  private stands!: () => void;
  /** Fulfilled once the first page stands. */
  readonly ready = new Promise<void>((resolve) => (this.stands = resolve));

  constructor() {
    stacks.set(inject<ElementRef<Element>>(ElementRef).nativeElement, this);
  }

  /** The stack that the element stands on. */
  static of(element: Element | undefined): PageStack | undefined {
    return stacks.get(element?.closest('ion-nav') as Element);
  }

  async ngOnInit(): Promise<void> {
    const [page, instead] = [this.pageStack(), this.pageInstead()];
    const opened = !page || (await this.setRoot(page, undefined, { animate: false }));
    if (!opened && instead) await this.setRoot(instead, undefined, { animate: false });
    this.stands();
  }

  /**
   * Both answer false when the page may not be opened or could not be loaded, or the stack itself has gone meanwhile. A
   * second tap while the page opens does nothing, and is answered false.
   */
  async push<P extends PageName>(page: P, ...[params, options = {}]: OpeningArguments<P>): Promise<boolean> {
    const opened = await this.opening.once(page, async () => {
      const target = await this.navigation.resolve(page, params);
      if (!target || this.lifetime.destroyed) return false;
      await this.change(() => this.nav.push(target.component as never, target.componentProps, ionicOptions(options)));
      return true;
    });
    return opened ?? false;
  }
  async setRoot<P extends PageName>(page: P, ...[params, options = {}]: OpeningArguments<P>): Promise<boolean> {
    const target = await this.navigation.resolve(page, params);
    if (!target || this.lifetime.destroyed) return false;
    this.root = page;
    await this.change(() => this.nav.setRoot(target.component as never, target.componentProps, ionicOptions(options)));
    return true;
  }
  /** To the page before; from a first page that was opened by its address to the one that stands in for it. False: nowhere. */
  async pop(options: NavOptions = {}): Promise<boolean> {
    const instead = this.pageInstead();
    if (await this.nav.canGoBack()) {
      await this.change(async () => (await this.nav.canGoBack()) && this.nav.pop(ionicOptions(options)));
      return true;
    }
    if (!instead || this.root === instead || this.root !== this.pageStack()) return false;
    return this.setRoot(instead, undefined, { direction: 'back' });
  }
  /** Begins anew: with its first page, or with the one that stands in for it. */
  async restart(): Promise<void> {
    const first = this.pageInstead() ?? this.pageStack();
    if (first) await this.setRoot(first, undefined, { direction: 'back' });
  }
  async popToRoot(options: NavOptions = {}): Promise<void> {
    await this.change(async () => (await this.nav.canGoBack()) && this.nav.popToRoot(ionicOptions(options)));
  }
  /** One change after the other, as each has to look at what the last one left: the framework drops all that wait when one fails. */
  private change<T>(make: () => Promise<T>): Promise<T> {
    const made = this.lastChange.then(make);
    this.lastChange = made.catch(() => undefined);
    return made;
  }
  /** Tells the page on top that it comes into view or leaves it although this stack doesn't move: another tab was selected. */
  async announce(what: 'enter' | 'leave'): Promise<void> {
    const page = (await this.nav.getActive())?.element;
    for (const moment of ['Will', 'Did']) {
      page?.dispatchEvent(new CustomEvent(`ionView${moment}${what === 'enter' ? 'Enter' : 'Leave'}`));
    }
  }
  canGoBack(): Promise<boolean> {
    return this.nav.canGoBack();
  }
  /** The view that the page stands in, to return to later with `popTo`. */
  viewOf(page: Element): Promise<unknown> {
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
  /** To an earlier view; where it is gone, to the page before. */
  async backTo(view: unknown): Promise<void> {
    if (await this.has(view)) await this.popTo(view);
    else await this.pop();
  }
}

const stacks = new WeakMap<Element, PageStack>();

@Component({
  imports: [IonNav, PageStack],
  template: `<ion-nav [pageStack]="page()" [swipeGesture]="false" />`,
})
class ModalStackComponent {
  readonly page = input.required<PageName>();
}

/** What is opening right now. A second tap meanwhile opens nothing and is answered nothing. */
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

/** Opens pages over the current one, and turns page names into pages. */
@Injectable({ providedIn: 'root' })
export class NavigationProvider {
  private readonly pages = inject(PAGES);
  private readonly menu = inject(SideMenu);
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly opening = new Opening();

  /**
   * The page's class with its input. Null when the person had to sign in for it and did not, or when it could not be
   * loaded, which is said.
   */
  async resolve(
    name: PageName,
    params?: object,
  ): Promise<{ component: Type<unknown>; componentProps?: { params: object } } | null> {
    const page = this.pages[name];
    if (page.signedIn && !this.globalVars.logged) {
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

  /** Fetches pages that the person is likely to open next. */
  prepare(...names: PageName[]): void {
    for (const name of names) void this.load(this.pages[name]).catch(() => undefined);
  }

  private async load(page: PageEntry): Promise<Type<unknown>> {
    const [component] = await Promise.all([page.load(), page.first || pagesLook()]);
    return component;
  }

  /** Opens a page as a modal and answers what it was closed with; a second tap meanwhile is answered nothing. */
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
        id: name,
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
      const { sheet: _, label, ...rest } = options;
      const htmlAttributes = { role: 'dialog', 'aria-label': label };
      const popover = await this.popovers.create({ ...target, htmlAttributes, ...rest });
      await popover.present();
      return popover;
    });
    return (await popover?.onDidDismiss<AnswerOf<P>>()) ?? {};
  }

  /** Closes a modal that was opened under this name, whatever lies over it. A page closes itself with `thisPage`. */
  async closeModal(name: PageName, data?: unknown, role?: string): Promise<void> {
    await document.querySelector<HTMLIonModalElement>(`ion-modal#${name}`)?.dismiss(data, role);
  }

  /** Closes the side menu and all that lies over the pages, but for what has to be answered. */
  async closeOverlays(): Promise<void> {
    await this.menu.close();
    const open = document.querySelectorAll<HTMLIonModalElement>('ion-alert, ion-popover, ion-modal');
    await Promise.all([...open].filter((overlay) => overlay.backdropDismiss).map((overlay) => overlay.dismiss()));
  }
}
