import { inject, Injectable } from '@angular/core';
import { LoadingController, LONGEST_ANIMATION_MS } from './overlays';
import { take } from 'rxjs';
import { pageChanged } from './navigation';
import { wait } from './values';

export interface LoaderOptions {
  /** The text beside the spinner. */
  content?: string;
  /** Close the indicator automatically when another page appears. */
  dismissOnPageChange?: boolean;
}

interface Indicator {
  /** Resolves when the indicator is visible. Null if it could not be shown. */
  shown: Promise<HTMLIonLoadingElement | null>;
  closed?: boolean;
}

/** The one loading indicator that all screens share. */
@Injectable({ providedIn: 'root' })
export class LoaderProvider {
  isShow = false;

  private readonly controller = inject(LoadingController);
  private current?: Indicator;

  /** Shows an indicator and closes the previous one. */
  async createAndPresent(options: LoaderOptions = {}): Promise<void> {
    const before = this.current;
    const indicator: Indicator = { shown: this.open(options) };
    this.current = indicator;
    this.isShow = true;
    if (options.dismissOnPageChange) {
      pageChanged.pipe(take(1)).subscribe(() => void indicator.shown.then(closeElement));
    }
    const element = await indicator.shown;
    if (element) {
      void element.onDidDismiss().then(() => this.closed(indicator));
    } else this.closed(indicator);
    await closeElement(await before?.shown);
  }

  /** Does nothing if an indicator is already visible. */
  async createAndPresentWithoutOverlay(options: LoaderOptions = {}): Promise<void> {
    if (!this.isShow) await this.createAndPresent(options);
  }

  setContent(text: string): void {
    void this.current?.shown.then((element) => element && (element.message = text));
  }

  /** Closes the indicator, even if it is still opening. Resolves when it is closed. */
  async dismiss(): Promise<void> {
    const indicator = this.current;
    const element = await indicator?.shown;
    if (!element || indicator?.closed) return;
    const closed = element.onDidDismiss();
    void closeElement(element);
    await closed;
  }

  private async open({ content }: LoaderOptions): Promise<HTMLIonLoadingElement | null> {
    try {
      const htmlAttributes = { 'aria-label': 'Un momento' }; // read aloud when there is no text
      const element = await this.controller.create({ message: content, animated: false, htmlAttributes });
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

/** Closes the element. If Ionic doesn't manage that in time, removes it directly. */
async function closeElement(element: HTMLIonLoadingElement | null | undefined): Promise<void> {
  if (!element) return;
  const gone = element.dismiss().then(() => true);
  if (await Promise.race([gone, wait(LONGEST_ANIMATION_MS)])) return;
  // `onDidDismiss()` waits for this event, which Ionic hasn't sent.
  element.dispatchEvent(new CustomEvent('ionLoadingDidDismiss', { bubbles: true }));
  element.remove();
}
