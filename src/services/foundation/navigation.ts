import { Directive, inject, Injectable, InjectionToken, input, type OnInit, type Type } from '@angular/core';
import { IonNav, MenuController, ModalController, PopoverController } from '@ionic/angular';
import { createAnimation } from '@ionic/core/components';
import { Subject } from 'rxjs';
import { SimpleAlertProvider } from './alerts';
import { GlobalVarsProvider } from './global-vars';
import { PageNames } from './page-names';
import { TranslateProvider } from './translate';

/** Fires when another page stands in view, on any stack or as a modal. */
export const pageChanged = new Subject<void>();

export interface PageEntry {
  name: string;
  segment: string;
  load: () => Promise<Type<unknown>>;
  /** Given to the page in place of its caller's parameters. */
  params?: object;
  /** Opened only for a signed-in person; anyone else is asked to sign in first. */
  signedIn?: boolean;
}

/** Every page of the app by its name. The app fills it in; nothing else knows a page's class. */
export const PAGES = new InjectionToken<ReadonlyMap<string, PageEntry>>('pages');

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
  readonly pageStack = input<string | null>(null);
  /** Stands in for the first page when the person had to sign in for it and did not, and when they leave it. */
  readonly pageInstead = input<string | null>(null);

  private readonly nav = inject(IonNav);
  private readonly navigation = inject(NavigationProvider);
  private readonly openings = new Openings();

  async ngOnInit(): Promise<void> {
    const [page, instead] = [this.pageStack(), this.pageInstead()];
    if (!page || (await this.setRoot(page, {}, { animate: false }))) return;
    if (instead) await this.setRoot(instead, {}, { animate: false });
  }

  /** Both answer false when the page may not be opened or could not be loaded. */
  push(page: string, params: object = {}, options: NavOptions = {}): Promise<boolean> {
    return this.openings.join(page, async () => {
      const target = await this.navigation.resolve(page, params);
      if (target) await this.nav.push(target.component as never, target.componentProps, ionicOptions(options));
      return !!target;
    });
  }
  async setRoot(page: string, params: object = {}, options: NavOptions = {}): Promise<boolean> {
    const target = await this.navigation.resolve(page, params);
    if (target) await this.nav.setRoot(target.component as never, target.componentProps, ionicOptions(options));
    return !!target;
  }
  async pop(options: NavOptions = {}): Promise<void> {
    const instead = this.pageInstead();
    if (await this.nav.canGoBack()) await this.nav.pop(ionicOptions(options));
    else if (instead) await this.setRoot(instead, {}, { direction: 'back' });
  }
  async popToRoot(options: NavOptions = {}): Promise<void> {
    if (await this.nav.canGoBack()) await this.nav.popToRoot(ionicOptions(options));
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
  /** The view on top, to return to later with `popTo`. */
  async activeView(): Promise<unknown> {
    return this.nav.getActive();
  }
  async has(view: unknown): Promise<boolean> {
    for (let index = 0; ; index++) {
      const other = await this.nav.getByIndex(index);
      if (!other) return false;
      if (other === view) return true;
    }
  }
  async popTo(view: unknown): Promise<void> {
    await this.nav.popTo(view as never);
  }
}

/** What is opening right now. A second tap meanwhile joins the first instead of opening the same thing twice. */
class Openings {
  private readonly current = new Map<string, Promise<unknown>>();

  join<T>(name: string, open: () => Promise<T>): Promise<T> {
    const running = this.current.get(name) ?? open().finally(() => this.current.delete(name));
    this.current.set(name, running);
    return running as Promise<T>;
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
  private readonly menu = inject(MenuController);
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);
  private readonly openings = new Openings();

  /**
   * The page's class with its input. Null when the person had to sign in for it and did not, or when it could not be
   * loaded, which is said.
   */
  async resolve(name: string, params: object): Promise<{ component: Type<unknown>; componentProps: object } | null> {
    const page = this.pages.get(name);
    if (!page) throw new Error(`No page is named ${name}`);
    if (page.signedIn && !this.globalVars.logged) {
      await this.openModal(PageNames.TabsInicioRegistroPage);
      if (!this.globalVars.logged) return null;
    }
    try {
      return { component: await page.load(), componentProps: { params: page.params ?? params } };
    } catch {
      void this.openings.join('alert', () =>
        this.alerts.accept(
          this.translate.instant('ha-ocurrido-algo-inesperado'),
          this.translate.instant('favor-de-intentar-de-nuevo-en-unos-momentos'),
        ),
      );
      return null;
    }
  }

  /** Opens a page as a modal and answers what it was dismissed with. */
  async openModal<T>(name: string, params: object = {}, options: OverlayOptions = {}): Promise<OverlayResult<T>> {
    const modal = await this.openings.join(name, async () => {
      const target = await this.resolve(name, params);
      if (!target) return null;
      const { sheet, cssClass, ...rest } = options;
      const modal = await this.modals.create({
        ...target,
        cssClass: [...[cssClass ?? []].flat(), ...(sheet === 'auto' ? ['sheet-auto'] : [])],
        ...(typeof sheet === 'number' && { breakpoints: [0, sheet], initialBreakpoint: sheet }),
        ...rest,
      });
      await modal.present();
      pageChanged.next();
      return modal;
    });
    return modal?.onDidDismiss<T>() ?? {};
  }

  async openPopover<T>(name: string, params: object = {}, options: OverlayOptions = {}): Promise<OverlayResult<T>> {
    const popover = await this.openings.join(name, async () => {
      const target = await this.resolve(name, params);
      if (!target) return null;
      const { sheet: _, ...rest } = options;
      const popover = await this.popovers.create({ ...target, ...rest });
      await popover.present();
      return popover;
    });
    return popover?.onDidDismiss<T>() ?? {};
  }

  /** Closes the side menu and all that lies over the pages, but for what has to be answered. */
  async closeOverlays(): Promise<void> {
    await this.menu.close();
    const open = document.querySelectorAll<HTMLIonModalElement>('ion-alert, ion-popover, ion-modal');
    await Promise.all([...open].filter((overlay) => overlay.backdropDismiss).map((overlay) => overlay.dismiss()));
  }

  /** Closes the modal on top. */
  async dismissModal(data?: unknown, role?: string): Promise<void> {
    await this.modals.dismiss(data, role);
  }
  async dismissPopover(data?: unknown, role?: string): Promise<void> {
    await this.popovers.dismiss(data, role);
  }
}
