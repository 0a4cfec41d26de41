/*
 * Injectable wrappers for the clipboard, vibration, phone calls, sharing and screen brightness.
 * Each method notes its call on `phone` before it touches the browser; setting the brightness ends
 * with the note.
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

@Injectable({ providedIn: 'root' })
export class Haptics {
  lightImpact(): void {
    phone.note('haptics', 'lightImpact');
    navigator.vibrate?.(10);
  }
}

@Injectable({ providedIn: 'root' })
export class Dialer {
  call(number: string): void {
    phone.note('dialer', 'call', number);
    location.href = `tel:${encodeURIComponent(number)}`;
  }
}

@Injectable({ providedIn: 'root' })
export class Sharing {
  async share(data: ShareData): Promise<void> {
    phone.note('sharing', 'share', data);
    // Resolves without doing anything where the browser cannot share. Rejects when the user
    // dismisses the share sheet, so callers have to expect that.
    await navigator.share?.(data);
  }
  async whatsapp(number: string, text: string): Promise<void> {
    phone.note('sharing', 'whatsapp', number, text);
    window.open(`https://wa.me/${encodeURIComponent(number)}?text=${encodeURIComponent(text)}`, '_blank', 'noopener');
  }
}

@Injectable({ providedIn: 'root' })
export class ScreenBrightness {
  async set(level: number): Promise<void> {
    phone.note('screen', 'brightness', level);
  }
}
