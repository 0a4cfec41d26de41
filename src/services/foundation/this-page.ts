import { DestroyRef, ElementRef, inject, Injectable } from '@angular/core';
import { BackButton, isShown } from '@platform/back-button';
import { type AnswerOf, type PageAnswers, PageStack } from './navigation';
import { StoreTabsProvider } from './store-tabs';

type Overlay = HTMLIonModalElement | HTMLIonPopoverElement;

/** Defines where "back" leads. The page header and the phone's back button both use it. */
@Injectable({ providedIn: 'root' })
export class WayBack {
  private readonly storeTabs = inject(StoreTabsProvider);

  /**
   * Goes back to the previous page. If there is none, closes the modal or, outside a modal, selects the store tab.
   * Returns false if there is nowhere to go.
   */
  async from(page: Element | undefined): Promise<boolean> {
    if (await PageStack.of(page)?.pop()) return true;
    const overlay = page?.closest<Overlay>('ion-modal, ion-popover');
    if (!overlay) return this.storeTabs.selectHome();
    if (overlay.backdropDismiss) await overlay.dismiss();
    return true; // if the user has to answer the modal, it stays open
  }
}

/**
 * Lets a page, or a component on it, go back, close the page and handle the back button:
 *
 *     private readonly page = thisPage();
 *
 * A page that returns a value when it closes passes its own name, so that the compiler can check the value:
 *
 *     private readonly page = thisPage<'FiltrosPage'>();
 */
export function thisPage<Name extends keyof PageAnswers | null = null>() {
  const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  const backButton = inject(BackButton);
  const wayBack = inject(WayBack);
  const lifetime = inject(DestroyRef);
  let leaving: Promise<boolean> | undefined;
  const leave = async () => {
    // Another page may have opened on top of this one. Then this one closes as soon as the user returns to it.
    if (!isShown(element))
      await new Promise((entered) => element.addEventListener('ionViewDidEnter', entered, { once: true }));
    return wayBack.from(element);
  };

  return {
    /** Whether it is in view: neither closed nor covered by another page. */
    isShown: () => isShown(element),
    back: () => (leaving ??= leave().finally(() => (leaving = undefined))),
    /**
     * Closes the modal or popover that contains the page, and passes `data` to the code that opened it. A page outside
     * a modal restarts its stack instead.
     */
    close: async (data?: AnswerOf<Name>, role?: string): Promise<void> => {
      const overlay = element.closest<Overlay>('ion-modal, ion-popover');
      if (overlay) await overlay.dismiss(data, role);
      else await PageStack.of(element)?.restart();
    },
    /** Returns the page's view on its stack. `popTo` can return to it later. */
    view: () => PageStack.of(element)?.viewOf(element),
    /**
     * Handles the phone's back button and the arrow at the top while this page is visible. `byPhone` tells which one it
     * was.
     */
    onBack: (handler: (byPhone: boolean) => unknown): void => {
      lifetime.onDestroy(backButton.take(element, handler));
    },
  };
}
