import { Pipe, type PipeTransform } from '@angular/core';

/** A text with each "{name}" replaced by the record's value; what is empty or zero leaves nothing. */
@Pipe({ name: 'placeholder' })
export class PlaceholderPipe implements PipeTransform {
  transform(text: string | null | undefined, values: Readonly<Record<string, unknown>> | null | undefined): string {
    return (text ?? '').replace(/\{([^{}]+)\}/g, (_, name: string) => String(values?.[name] || ''));
  }
}
