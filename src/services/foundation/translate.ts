import { inject, Injectable, Injector, signal } from '@angular/core';
import { defer, type Observable, ReplaySubject, share, tap } from 'rxjs';
import { AppConstants } from './constants';
import { GlobalVarsProvider } from './global-vars';
import { ApiMissingTranslationHandler, builtInText } from './missing-translation';

/** Keys to texts. Switches, settings and numbers are texts too. */
export type Dictionary = Readonly<Record<string, string>>;

/** Where the dictionary comes from. It may come several times: a kept copy first, then a fresh one. */
export abstract class TranslateLoader {
  abstract getTranslation(lang: string): Observable<Dictionary>;
}

/**
 * The dictionary: every text of the app, most of its switches and many of its settings.
 * What reads it in a template or a computed value is drawn anew when a newer copy arrives.
 */
@Injectable({ providedIn: 'root' })
export class TranslateProvider {
  private readonly injector = inject(Injector);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly missing = inject(ApiMissingTranslationHandler);
  private readonly dictionary = signal<Dictionary | null>(null);

  /** One load at a time, which goes on to its end: who asks meanwhile gets its deliveries too. */
  private readonly load = defer(() => this.injector.get(TranslateLoader).getTranslation('es')).pipe(
    tap((dictionary) => {
      // An empty one means that none could be had.
      if (Object.keys(dictionary).length) this.dictionary.set(dictionary);
    }),
    share({ connector: () => new ReplaySubject(), resetOnRefCountZero: false }),
  );

  /** Shows these texts until a load brings others. */
  begin(dictionary: Dictionary): void {
    this.dictionary.update((loaded) => loaded ?? dictionary);
  }
  /** Loads the language. Answers every delivery, and completes with the last. */
  use(_lang: string): Observable<Dictionary> {
    return this.load;
  }
  /** Looks for a newer dictionary, in the same way. */
  reloadLang(_lang: string): Observable<Dictionary> {
    return this.load;
  }

  /** The text of the key, else the built-in text, else the key itself. */
  instant(key: string): string {
    const dictionary = this.dictionary();
    if (!dictionary) return builtInText(key) ?? key;
    return Object.hasOwn(dictionary, key) ? String(dictionary[key] ?? '') : this.missing.handle({ key });
  }

  /** A switch is on when it holds exactly "1". */
  isOn(key: string): boolean {
    return this.instant(key) === '1';
  }

  /** Whether a feature is on in this version of the app, each of which has a switch of its own. */
  isActive(feature: string): boolean {
    return this.isOn(`${feature}-${this.globalVars.versionApp}`);
  }

  /** A setting; null when it isn't set. */
  setting(key: string): string | null {
    const text = this.instant(key);
    return text === '' || text === key || text === AppConstants.USE_DEFAULT ? null : text;
  }

  /** The items of a comma list; none when it isn't set. */
  list(key: string): string[] {
    return (this.setting(key) ?? '')
      .split(',')
      .map((item) => item.trim())
      .filter(Boolean);
  }

  /** A number; null when it isn't set or is none. */
  number(key: string): number | null {
    const text = this.setting(key)?.trim();
    return text && Number.isFinite(Number(text)) ? Number(text) : null;
  }

  /** The text with the first "{name}" of each value filled in. */
  fill(text: string, values: Record<string, string | number>): string {
    return Object.entries(values).reduce(
      (filled, [name, value]) => filled.replace(`{${name}}`, () => String(value)),
      text,
    );
  }
}
