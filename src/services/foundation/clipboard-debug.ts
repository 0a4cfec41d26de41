import { inject, Injectable } from '@angular/core';
import { Clipboard } from '@platform/clipboard';
import { TranslateProvider } from './translate';

const MOST_VALUES = 100;

/** Collects values on the clipboard for testers, if the dictionary has this switched on. */
@Injectable({ providedIn: 'root' })
export class CopyClipboardDebugProvider {
  private readonly clipboard = inject(Clipboard);
  private readonly translate = inject(TranslateProvider);
  private values: unknown[] = [];

  copy(value: unknown): void {
    if (!this.translate.isOn('activo-copy-clipboard-debug')) return;
    this.values = [...this.values, value].slice(-MOST_VALUES);
    this.clipboard.copy(JSON.stringify(this.values)).catch(() => {});
  }
}
