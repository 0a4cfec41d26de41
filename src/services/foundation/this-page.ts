import { DestroyRef, ElementRef, inject, Injectable } from '@angular/core';
import { BackButton } from '@platform/back-button';
import { type AnswerOf, type PageAnswers, PageStack } from './navigation';
import { StoreTabsProvider } from './store-tabs';

type Overlay = HTMLIonModalElement | HTMLIonPopoverElement;

/** Where back leads, by a page's header as by the phone's own button. */
@Injectable({ providedIn: 'root' })
export class WayBack {
  private readonly storeTabs = inject(StoreTabsProvider);

  /** To the page before, else out of the modal, else to the store. False: there is nowhere to go. */
  async from(page: Element | undefined): Promise<boolean> {
    if (await PageStack.of(page)?.pop()) return true;
    const overlay = page?.closest<Overlay>('ion-modal, ion-popover');
    if (!overlay) return this.storeTabs.selectHome();
    if (overlay.backdropDismiss) await overlay.dismiss();
    return true; // where the modal has to be answered, it stays
  }
}

/**
 * What a page, or a component on it, does with the page it stands on:
 *
 *     private readonly page = thisPage();
 *
 * A page that returns something when it closes gives its own name, so that the compiler checks what it returns:
 *
 *     private readonly page = thisPage<'FiltrosPage'>();
 */
export function thisPage<Name extends keyof PageAnswers | null = null>() {
  const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  const backButton = inject(BackButton);
  const wayBack = inject(WayBack);
  const lifetime = inject(DestroyRef);

  return {
    /** Leads where back leads. */
    back: () => wayBack.from(element),
    /**
     * Closes the modal or pop-over that the page stands in, with an answer for who opened it. Where there is none, the
     * page's stack begins anew.
     */
    close: async (data?: AnswerOf<Name>, role?: string): Promise<void> => {
      const overlay = element.closest<Overlay>('ion-modal, ion-popover');
      if (overlay) await overlay.dismiss(data, role);
      else await PageStack.of(element)?.restart();
    },
    /** The page's place on its stack, to return to later with `popTo`. */
    view: () => PageStack.of(element)?.viewOf(element),
    /** What the phone's back button does while this is in view. */
    onBack: (handler: () => unknown): void => {
      lifetime.onDestroy(backButton.take(element, handler));
    },
  };
}
