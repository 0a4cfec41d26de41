import { Pipe, type PipeTransform } from '@angular/core';

/** Replaces each "{name}" in a text with the value of that name, or with nothing when it is missing or zero. */
@Pipe({ name: 'placeholder' })
export class PlaceholderPipe implements PipeTransform {
  transform(text: string | null | undefined, values: Readonly<Record<string, unknown>> | null | undefined): string {
    return (text ?? '').replace(/\{([^{}]+)\}/g, (_, name: string) => String(values?.[name] || ''));
  }
}
