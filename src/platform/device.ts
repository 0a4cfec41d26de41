import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { phone } from './phone';

/** The phone's system and versions, and events when the app goes to the background or comes back. */
@Injectable({ providedIn: 'root' })
export class Device {
  readonly isIos = phone.os === 'ios';
  readonly isAndroid = phone.os === 'android';
  readonly osName = phone.os;
  readonly osVersion = phone.osVersion;
  readonly pause = phone.pause.asObservable();
  readonly resume = phone.resume.asObservable();
  /** Emits true when the on-screen keyboard opens, and false when it closes. */
  readonly keyboard = new Subject<boolean>();

  constructor() {
    const viewport = globalThis.visualViewport;
    let full = globalThis.innerHeight;
    let open = false;
    viewport?.addEventListener('resize', () => {
      full = Math.max(full, window.innerHeight);
      const typing = !!document.activeElement?.matches('input, textarea');
      const now = typing && full - viewport.height > 120;
      if (now !== open) this.keyboard.next((open = now));
    });
  }

  async ready(): Promise<void> {}

  async appVersion(): Promise<string> {
    phone.note('app', 'version');
    return phone.appVersion;
  }

  hideSplash(): void {
    phone.note('splash', 'hide');
    const splash = document.getElementById('splash');
    splash?.classList.add('leaving');
    setTimeout(() => splash?.remove(), 400);
  }

  statusBar(style: 'default' | 'blackOpaque'): void {
    phone.note('statusBar', style);
  }

  /**
   * The bar above the on-screen keyboard with buttons for the next and the previous field. Payment pages need it, the
   * app doesn't.
   */
  showKeyboardBar(shown: boolean): void {
    phone.note('keyboard', 'showBar', shown);
  }

  /** Puts the app into the background. */
  minimize(): void {
    phone.note('app', 'minimize');
  }

  openAppStore(appId: string): void {
    phone.note('appStore', 'open', appId);
  }
}
