import { inject, Injectable } from '@angular/core';
import { DefaultDictionary } from './default-dictionary';
import { LogProvider } from './log';

export function builtInText(key: string): string | undefined {
  return Object.hasOwn(DefaultDictionary, key) ? DefaultDictionary[key] : undefined;
}

/** Answers keys that the dictionary lacks, and reports each once. */
@Injectable({ providedIn: 'root' })
export class ApiMissingTranslationHandler {
  private readonly log = inject(LogProvider);
  private readonly reported = new Set<string>();

  handle({ key }: { key: string }): string {
    const text = builtInText(key);
    if (!this.reported.has(key)) {
      this.reported.add(key);
      const report = text === undefined ? 'Traducción no encontrada:' : 'Traducción tomada de constantes:';
      // Later, as a template may be reading.
      queueMicrotask(() => this.log.warn('ApiMissingTranslationHandler', report, key));
    }
    return text ?? key;
  }
}
