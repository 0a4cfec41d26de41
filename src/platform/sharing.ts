/*
 * Passes content to the browser's share sheet or opens a WhatsApp chat with a prepared text, after
 * noting the call on `phone`.
 */
import { Injectable } from '@angular/core';
import { phone } from './phone';

@Injectable({ providedIn: 'root' })
export class Sharing {
  async share(data: ShareData): Promise<void> {
    phone.note('sharing', 'share', data);
    await navigator.share?.(data);
  }
  async whatsapp(number: string, text: string): Promise<void> {
    phone.note('sharing', 'whatsapp', number, text);
    window.open(`https://wa.me/${encodeURIComponent(number)}?text=${encodeURIComponent(text)}`, '_blank', 'noopener');
  }
}
