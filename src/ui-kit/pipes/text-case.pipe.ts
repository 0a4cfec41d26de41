/*
 * Converts a value to text and changes its case by mode, upper case by default. Null and undefined
 * become empty text, and an unknown mode leaves the text as it is.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { capitalised } from '@services/foundation/values';

@Pipe({ name: 'textCase' })
export class TextCasePipe implements PipeTransform {
  transform(value: string | number | null | undefined, mode: 'upper' | 'upperFirst' | 'lower' = 'upper'): string {
    const text = String(value ?? '');
    switch (mode) {
      case 'upper':
        return text.toUpperCase();
      case 'lower':
        return text.toLowerCase();
      case 'upperFirst':
        return capitalised(text);
      default:
        return text;
    }
  }
}
