/*
 * Logs the copied text, then writes it to the browser's clipboard where there is one.
 */
import { Injectable } from '@angular/core';
import { phone } from './phone';

@Injectable({ providedIn: 'root' })
export class Clipboard {
  async copy(text: string): Promise<void> {
    phone.note('clipboard', 'copy', text);
    await navigator.clipboard?.writeText(text);
  }
}
