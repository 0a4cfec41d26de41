import { inject, Injectable, signal } from '@angular/core';
import { FirstTexts } from './first-texts';
import { LogProvider } from './log';
import { PictureAddresses } from './picture-addresses';

const first = { ...FirstTexts, ...PictureAddresses };
const builtIn = signal<Readonly<Record<string, string>>>(first);

/** Loads the built-in texts that the first pages don't need. All others wait for them. */
export async function loadDefaultDictionary(): Promise<void> {
  const { DefaultDictionary } = await import('./default-dictionary');
  if (builtIn() === first) builtIn.set({ ...DefaultDictionary, ...first });
}

export function builtInText(key: string): string | undefined {
  return Object.hasOwn(builtIn(), key) ? builtIn()[key] : undefined;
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
