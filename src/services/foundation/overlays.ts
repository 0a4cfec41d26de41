import { EnvironmentInjector, inject, Injectable, Injector } from '@angular/core';
import { AngularDelegate } from '@ionic/angular/common';
import { MenuController } from '@ionic/angular/menu-controller';
import type { AlertOptions, LoadingOptions, ModalOptions, PopoverOptions } from '@ionic/core';
import { wait } from './values';

// Everything that opens on top of the pages. These classes replace Ionic's own controllers, which would add the
// elements to the code that loads before the first screen. They are a fifth of all code.

/**
 * Ionic reports that an overlay has opened or closed when its animation ends. If a window such as a bank's page opens
 * on top of the app at that moment, the animation may never end. So don't wait longer than this.
 */
export const LONGEST_ANIMATION_MS = 1000;

const elements = () => import('./overlay-elements');

/** Loads the elements before they are needed. Otherwise the app could not show an alert when it is offline. */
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
  /** Closes the topmost modal. */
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
  private opening: Promise<unknown> = Promise.resolve();

  open(): Promise<boolean> {
    return (this.opening = this.menu.open('menu-principal'));
  }

  /**
   * Closes the menu, also if it is just about to open. Ionic ignores this while the menu is still moving, so then wait
   * until it has stopped and close it again.
   */
  async close(): Promise<void> {
    await Promise.race([this.opening, wait(LONGEST_ANIMATION_MS)]);
    const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
    if (!menu) return;
    const stopped = new Promise((resolve) => {
      for (const end of ['ionDidOpen', 'ionDidClose']) menu.addEventListener(end, resolve, { once: true });
    });
    if (await menu.close()) return;
    await Promise.race([stopped, wait(LONGEST_ANIMATION_MS)]);
    await menu.close();
  }
}

/** Lets Ionic create Angular components inside a modal or popover. */
const delegate = (kind: string) => inject(AngularDelegate).create(inject(EnvironmentInjector), inject(Injector), kind);
