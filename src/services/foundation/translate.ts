import { Injectable } from '@angular/core';

/** Texts and settings of the dictionary. None is loaded yet, so a key reads as itself. */
@Injectable({ providedIn: 'root' })
export class TranslateProvider {
  instant(key: string): string {
    return key;
  }
  /** A switch is on when it holds "1". */
  isOn(key: string): boolean {
    return this.instant(key) === '1';
  }
  /** The setting, or null when it isn't set. */
  setting(key: string): string | null {
    const text = this.instant(key);
    return text && text !== key && text !== 'use-default' ? text : null;
  }
  /** The text with each first "{name}" filled in. */
  fill(text: string, values: Record<string, string | number>): string {
    return Object.entries(values).reduce(
      (filled, [name, value]) => filled.replace(`{${name}}`, () => `${value}`),
      text,
    );
  }
}
