import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';

/** The dictionary's text of a key; drawn anew when a newer dictionary arrives. */
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe implements PipeTransform {
  private readonly dictionary = inject(TranslateProvider);

  transform(key: string): string {
    return this.dictionary.instant(key);
  }
}
