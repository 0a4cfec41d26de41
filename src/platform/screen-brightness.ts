import { DestroyRef, inject, Injectable } from '@angular/core';
import { phone } from './phone';

/** How bright the screen is, from 0 to 1. */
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

/** Full light for as long as a code is to be scanned. Each page that shows one provides its own. */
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
