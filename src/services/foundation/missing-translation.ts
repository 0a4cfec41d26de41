import { inject, Injectable } from '@angular/core';
import { DefaultDictionary } from './default-dictionary';
import { LogProvider } from './log';

export function builtInText(key: string): string | undefined {
  return Object.hasOwn(DefaultDictionary, key) ? DefaultDictionary[key] : undefined;
}

/** Provides texts for keys that the dictionary doesn't contain, and logs each of these keys once. */
@Injectable({ providedIn: 'root' })
export class ApiMissingTranslationHandler {
  private readonly log = inject(LogProvider);
  private readonly reported = new Set<string>();

  handle({ key }: { key: string }): string {
    const text = builtInText(key);
    if (!this.reported.has(key)) {
      this.reported.add(key);
      const report = text === undefined ? 'Traducción no encontrada:' : 'Traducción tomada de constantes:';
      // Log it later, because a template may be reading the text while it is rendered.
      queueMicrotask(() => this.log.warn('ApiMissingTranslationHandler', report, key));
    }
    return text ?? key;
  }
}
