import { inject, Injectable } from '@angular/core';
import { LoadingController, LONGEST_ANIMATION_MS } from './overlays';
import { take } from 'rxjs';
import { pageChanged } from './navigation';
import { wait } from './values';

export interface LoaderOptions {
  /** The text beside the spinner. */
  content?: string;
  /** Closes by itself as soon as another page shows. */
  dismissOnPageChange?: boolean;
}

interface Indicator {
  /** Fulfilled once it stands; null when it could not be shown. */
  shown: Promise<HTMLIonLoadingElement | null>;
  closed?: boolean;
}

/** The one loading indicator that all screens share. */
@Injectable({ providedIn: 'root' })
export class LoaderProvider {
  isShow = false;

  private readonly controller = inject(LoadingController);
  private current?: Indicator;

  /** Shows an indicator, in place of the one before it. */
  async createAndPresent(options: LoaderOptions = {}): Promise<void> {
    const before = this.current;
    const indicator: Indicator = { shown: this.open(options) };
    this.current = indicator;
    this.isShow = true;
    if (options.dismissOnPageChange) {
      pageChanged.pipe(take(1)).subscribe(() => void indicator.shown.then(takeAway));
    }
    const element = await indicator.shown;
    if (element) {
      void element.onDidDismiss().then(() => this.closed(indicator));
    } else this.closed(indicator);
    await takeAway(await before?.shown);
  }

  /** Leaves an indicator that is already there as it is. */
  async createAndPresentWithoutOverlay(options: LoaderOptions = {}): Promise<void> {
    if (!this.isShow) await this.createAndPresent(options);
  }

  setContent(text: string): void {
    void this.current?.shown.then((element) => element && (element.message = text));
  }

  /** Closes the indicator, also one that is still appearing. Done when it has gone. */
  async dismiss(): Promise<void> {
    const indicator = this.current;
    const element = await indicator?.shown;
    if (!element || indicator?.closed) return;
    const closed = element.onDidDismiss();
    void takeAway(element);
    await closed;
  }

  private async open({ content }: LoaderOptions): Promise<HTMLIonLoadingElement | null> {
    try {
      const element = await this.controller.create({ message: content, animated: false });
      await Promise.race([element.present(), wait(LONGEST_ANIMATION_MS)]);
      return element;
    } catch {
      return null;
    }
  }

  private closed(indicator: Indicator): void {
    indicator.closed = true;
    if (this.current === indicator) this.isShow = false;
  }
}

/** Closes the element, by force where it doesn't go by itself. */
async function takeAway(element: HTMLIonLoadingElement | null | undefined): Promise<void> {
  if (!element) return;
  const gone = element.dismiss().then(() => true);
  if (await Promise.race([gone, wait(LONGEST_ANIMATION_MS)])) return;
  // The pages below are locked until this is heard.
  element.dispatchEvent(new CustomEvent('ionLoadingDidDismiss', { bubbles: true }));
  element.remove();
}
