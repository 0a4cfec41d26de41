import { inject, signal } from '@angular/core';
import { Device } from '@platform/device';
import { TapticEngineProvider } from '@services/foundation/haptics';

const HIDDEN = 'no-display';
const PULL_FRAMES = 12;

/** How far a page is pulled down: a share of the way, and "ready" when letting go refreshes it. */
export interface Pull {
  progress: number;
  state: string;
}

const toggle = (selector: string, name: string, on: boolean) =>
  document.querySelector(selector)?.classList.toggle(name, on);

/** Whether the floating chat button shows. */
export const chatButtonShown = signal(false);
export function showBtnWhatsapp(): void {
  chatButtonShown.set(true);
}
export function hideBtnWhatsapp(): void {
  chatButtonShown.set(false);
}

/** Takes the scanner's frame away, and lets the app slide back into its place. */
export function hideBoxQr(): void {
  showBtnWhatsapp();
  toggle('app-root', 'return', true);
  setTimeout(() => {
    toggle('app-root', 'move-botom', false);
    toggle('app-root', 'return', false);
  }, 250);
  toggle('.container-lector-qr', HIDDEN, true);
}

/** The drawing that grows while a page is pulled down, and the tap that says "let go". */
export function screenEffectOperations() {
  const haptics = inject(TapticEngineProvider);
  const { isIos } = inject(Device);
  let tapped = false;

  const pulse = (refresher: Element, on: boolean) =>
    refresher.querySelector('ion-spinner')?.classList.toggle('pulse', on);

  return {
    /** Begins a pull: answers the frames of the drawing, all hidden. Only iPhones have one. */
    onIonStartRefresher(refresher: Element): Element[] | null {
      tapped = false;
      if (!isIos) return null;
      const frames = [...refresher.querySelectorAll('svg')];
      for (const frame of frames) frame.classList.add(HIDDEN);
      return frames;
    },
    /** Draws as much of it as the page is pulled down. */
    ionIonPullCustomer(pull: Pull, frames: Element[] | null, refresher: Element): void {
      if (!isIos) return;
      const shown = Math.round(pull.progress * PULL_FRAMES);
      frames?.forEach((frame, at) => frame.classList.toggle(HIDDEN, at >= shown));
      if (pull.state === 'ready') pulse(refresher, true);
    },
    resetAnimationRefresher(refresher: Element): void {
      if (isIos) pulse(refresher, false);
    },
    /** Taps once in a pull. */
    ionPull(pull: Pull): void {
      if (pull.state !== 'ready' || tapped) return;
      tapped = true;
      haptics.impact();
    },
  };
}
