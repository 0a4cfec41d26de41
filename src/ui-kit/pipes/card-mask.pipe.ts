import { Pipe, type PipeTransform } from '@angular/core';
import { hideCard } from '@services/foundation/values';

/** A card number of which only the last four digits show; all of them with "unmask". */
@Pipe({ name: 'cardMask' })
export class CardMaskPipe implements PipeTransform {
  transform(number: string | null | undefined, mode: 'unmask' | null = null): string {
    return hideCard(number ?? '', mode, 'XXXX - XXXX - XXXX - ');
  }
}
