import { Injectable } from '@angular/core';
import { phone } from './phone';

@Injectable({ providedIn: 'root' })
export class ScreenBrightness {
  async set(level: number): Promise<void> {
    phone.note('screen', 'brightness', level);
  }
}
