import { Injectable } from '@angular/core';
import { AppConstants } from './constants';

/** A short word at the lower edge, which leaves by itself. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private current?: HTMLElement;

  /** Takes the place of the one before it. */
  show(message: string, duration: number = AppConstants.TOAST_DURATION): void {
    this.current?.remove();
    const toast = (this.current = document.createElement('p'));
    toast.className = 'toast';
    toast.role = 'status';
    document.querySelector('ion-app')?.append(toast);
    // A screen reader speaks only what comes into a place that it knows already.
    setTimeout(() => (toast.textContent = message), 50);
    setTimeout(() => toast.remove(), duration);
  }
}
