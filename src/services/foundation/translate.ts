import { inject, Injectable, Injector, signal } from '@angular/core';
import { defer, type Observable, of, ReplaySubject, share, take, tap } from 'rxjs';
import { AppConstants } from './constants';
import { GlobalVarsProvider } from './global-vars';
import { ApiMissingTranslationHandler, builtInText } from './missing-translation';

/** The texts by their keys. Switches, settings and numbers are stored as texts too. */
export type Dictionary = Readonly<Record<string, string>>;

/** Loads the dictionary. It may emit several times: first a stored copy, then a new one. */
export abstract class TranslateLoader {
  abstract getTranslation(lang: string): Observable<Dictionary>;
}

/**
 * The dictionary: every text of the app, most of its switches and many of its settings. Templates and computed values
 * that read it are updated when a newer copy arrives.
 */
@Injectable({ providedIn: 'root' })
export class TranslateProvider {
  private readonly injector = inject(Injector);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly missing = inject(ApiMissingTranslationHandler);
  private readonly dictionary = signal<Dictionary | null>(null);

  /** What the latest load has brought, also after it has ended. */
  private latest?: Observable<Dictionary>;
  /**
   * Only one load runs at a time, and it always runs to the end. Callers that subscribe in the meantime get its results
   * too.
   */
  private readonly loading = defer(() => this.injector.get(TranslateLoader).getTranslation('es')).pipe(
    tap((dictionary) => {
      // The dictionary is empty if it could not be loaded.
      if (Object.keys(dictionary).length) this.dictionary.set(dictionary);
    }),
    share({ connector: () => (this.latest = new ReplaySubject()), resetOnRefCountZero: false }),
  );

  /**
   * Emits when there is a dictionary, or when it couldn't be loaded. On the first start, wait for this before you read a
   * switch that later changes would come too late for: all switches are off until then.
   */
  readonly ready = defer((): Observable<unknown> =>
    this.dictionary() ? of(true) : (this.latest ?? this.load()).pipe(take(1)),
  );

  /** Uses these texts until a dictionary has been loaded. */
  begin(dictionary: Dictionary): void {
    this.dictionary.update((loaded) => loaded ?? dictionary);
  }
  /** Loads the dictionary. Emits every copy that arrives, and completes after the last one. */
  load(): Observable<Dictionary> {
    return this.loading;
  }

  /** Returns the text of the key. If it is missing, returns the built-in text or, if there is none, the key itself. */
  instant(key: string): string {
    if (!this.dictionary()) return builtInText(key) ?? key;
    return this.entry(key) ?? this.missing.handle({ key });
  }

  /** A switch is on when it holds exactly "1". */
  isOn(key: string): boolean {
    return this.instant(key) === '1';
  }

  /** Whether a feature is on in this version of the app. Each version has its own switch. */
  isActive(feature: string): boolean {
    return this.isOn(`${feature}-${this.globalVars.versionApp}`);
  }

  /** Returns a setting, or null if it isn't set. Unlike a text, it may be missing, so that isn't logged. */
  setting(key: string): string | null {
    const text = this.entry(key) ?? builtInText(key);
    return !text || text === key || text === AppConstants.USE_DEFAULT ? null : text;
  }

  /** Returns the items of a comma-separated setting. The list is empty if the setting isn't set. */
  list(key: string): string[] {
    return (this.setting(key) ?? '')
      .split(',')
      .map((item) => item.trim())
      .filter(Boolean);
  }

  /** Returns a setting as a number, or null if it isn't set or isn't a number. */
  number(key: string): number | null {
    const text = this.setting(key)?.trim();
    return text && Number.isFinite(Number(text)) ? Number(text) : null;
  }

  /** Replaces the first "{name}" in the text for each of the values. */
  fill(text: string, values: Record<string, string | number>): string {
    return Object.entries(values).reduce(
      (filled, [name, value]) => filled.replace(`{${name}}`, () => String(value)),
      text,
    );
  }

  private entry(key: string): string | undefined {
    const dictionary = this.dictionary();
    return dictionary && Object.hasOwn(dictionary, key) ? String(dictionary[key] ?? '') : undefined;
  }
}
