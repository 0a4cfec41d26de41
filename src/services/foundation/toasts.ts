import { Injectable } from '@angular/core';
import { AppConstants } from './constants';

/** A short message at the bottom of the screen. It disappears by itself. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private current?: HTMLElement;

  /** Replaces the previous message. */
  show(message: string, duration: number = AppConstants.TOAST_DURATION): void {
    this.current?.remove();
    const toast = (this.current = document.createElement('p'));
    toast.className = 'toast';
    toast.role = 'status';
    document.querySelector('ion-app')?.append(toast);
    // Screen readers only announce changes in an element that already exists, so add the text a moment later.
    setTimeout(() => (toast.textContent = message), 50);
    setTimeout(() => toast.remove(), duration);
  }
}
