import { Pipe, type PipeTransform } from '@angular/core';
import { hideCard } from '@services/foundation/values';

/** Masks a card number except for the last four digits. With "unmask" it shows all of them. */
@Pipe({ name: 'cardMask' })
export class CardMaskPipe implements PipeTransform {
  transform(number: string | null | undefined, mode: 'unmask' | null = null): string {
    return hideCard(number ?? '', mode, 'XXXX - XXXX - XXXX - ');
  }
}
