import { signal } from '@angular/core';

/** Whether the floating chat button is visible. */
export const chatButtonShown = signal(false);
export function showBtnWhatsapp(): void {
  chatButtonShown.set(true);
}
export function hideBtnWhatsapp(): void {
  chatButtonShown.set(false);
}
