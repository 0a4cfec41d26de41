import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';

/** Returns the text of a dictionary key. The pipe is impure so that a newer dictionary shows at once. */
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe implements PipeTransform {
  private readonly dictionary = inject(TranslateProvider);

  transform(key: string): string {
    return this.dictionary.instant(key);
  }
}
