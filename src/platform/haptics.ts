/*
 * Logs the impact and vibrates for 10 ms where the browser can.
 */
import { Injectable } from '@angular/core';
import { phone } from './phone';

@Injectable({ providedIn: 'root' })
export class Haptics {
  lightImpact(): void {
    phone.note('haptics', 'lightImpact');
    navigator.vibrate?.(10);
  }
}
