import { EnvironmentInjector, inject, Injectable, Injector } from '@angular/core';
import { AngularDelegate } from '@ionic/angular/common';
import { MenuController } from '@ionic/angular/menu-controller';
import type { AlertOptions, LoadingOptions, ModalOptions, PopoverOptions } from '@ionic/core';
import { wait } from './values';

// What lies over the pages. These take the place of the framework's own controllers, which would bring the elements, a
// fifth of all code, into what loads before the first screen.

/**
 * Each of these stands, and has gone, when its animation says so. A window that opens over the app in that moment, as a
 * bank's page does, may keep it from ever saying it.
 */
export const LONGEST_ANIMATION_MS = 1000;

const elements = () => import('./overlay-elements');

/** Has the elements come before one is needed: a phone that has lost its connection must be able to say so. */
export const preloadOverlays = (): Promise<unknown> => elements().catch(() => undefined);

@Injectable({ providedIn: 'root' })
export class AlertController {
  async create(options: AlertOptions): Promise<HTMLIonAlertElement> {
    return (await elements()).alertController.create(options);
  }
}

@Injectable({ providedIn: 'root' })
export class LoadingController {
  async create(options: LoadingOptions): Promise<HTMLIonLoadingElement> {
    return (await elements()).loadingController.create(options);
  }
}

@Injectable({ providedIn: 'root' })
export class ModalController {
  private readonly delegate = delegate('modal');

  async create(options: ModalOptions): Promise<HTMLIonModalElement> {
    return (await elements()).modalController.create({ ...options, delegate: this.delegate });
  }
  /** Closes the one on top. */
  async dismiss(data?: unknown, role?: string): Promise<boolean> {
    return (await elements()).modalController.dismiss(data, role);
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController {
  private readonly delegate = delegate('popover');

  async create(options: PopoverOptions): Promise<HTMLIonPopoverElement> {
    return (await elements()).popoverController.create({ ...options, delegate: this.delegate });
  }
}

@Injectable({ providedIn: 'root' })
export class SideMenu {
  private readonly menu = inject(MenuController);

  /** Whoever opens it by keyboard goes on at their button when it closes. */
  async open(button: HTMLElement): Promise<void> {
    await this.menu.open('menu-principal');
    const returnFocus = () => document.activeElement === document.body && button.focus({ preventScroll: true });
    (await this.menu.get('menu-principal'))?.addEventListener('ionDidClose', returnFocus, { once: true });
  }

  /** Also while it moves, though the framework's own hears nothing then: it goes as soon as it stands. */
  async close(): Promise<void> {
    const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
    if (!menu) return;
    const stands = new Promise((resolve) => {
      for (const end of ['ionDidOpen', 'ionDidClose']) menu.addEventListener(end, resolve, { once: true });
    });
    if (await menu.close()) return;
    await Promise.race([stands, wait(LONGEST_ANIMATION_MS)]);
    await menu.close();
  }
}

/** Has the framework make Angular components out of what such an element is to show. */
const delegate = (kind: string) => inject(AngularDelegate).create(inject(EnvironmentInjector), inject(Injector), kind);
