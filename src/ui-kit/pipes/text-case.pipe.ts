import { Pipe, type PipeTransform } from '@angular/core';

@Pipe({ name: 'textCase' })
export class TextCasePipe implements PipeTransform {
  transform(text: string | null | undefined, mode: 'upper' | 'upperFirst' | 'lower' = 'upper'): string {
    if (!text) return '';
    switch (mode) {
      case 'upper':
        return text.toUpperCase();
      case 'lower':
        return text.toLowerCase();
      case 'upperFirst':
        return text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
      default:
        return text;
    }
  }
}
