import { DestroyRef, inject, Injectable } from '@angular/core';
import { phone } from './phone';

/** The brightness of the screen, from 0 to 1. */
@Injectable({ providedIn: 'root' })
export class ScreenBrightness {
  private level = 0.5;

  async get(): Promise<number> {
    return this.level;
  }
  async set(level: number): Promise<void> {
    phone.note('screen', 'brightness', level);
    this.level = level;
  }
}

/**
 * Sets the screen to full brightness while a page shows a code to scan. Each such page provides its own instance, so
 * the old brightness comes back when the page is closed.
 */
@Injectable()
export class ScannerLight {
  private readonly screen = inject(ScreenBrightness);
  private wanted = false;
  private before: number | null = null;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.off());
  }

  async on(): Promise<void> {
    this.wanted = true;
    const level = await this.screen.get().catch(() => null);
    if (!this.wanted || this.before !== null || level === null) return;
    this.before = level;
    await this.screen.set(1);
  }
  off(): void {
    this.wanted = false;
    if (this.before !== null) void this.screen.set(this.before);
    this.before = null;
  }
}
