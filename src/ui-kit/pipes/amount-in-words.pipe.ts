import { Pipe, type PipeTransform } from '@angular/core';
import { toCents } from '@services/foundation/values';
import { spanishNumber } from './spanish-number';

/** Writes an amount in words, as on a receipt: "mil quinientos pesos con 50/100 m.n." */
@Pipe({ name: 'amountInWords' })
export class AmountInWordsPipe implements PipeTransform {
  transform(amount: string | number | null | undefined): string {
    const cents = toCents(amount);
    if (!(cents >= 0)) return '-';
    const pesos = Math.floor(cents / 100);
    const unit = pesos === 1 ? 'peso' : pesos && pesos % 1e6 === 0 ? 'de pesos' : 'pesos';
    return `${spanishNumber(pesos)} ${unit} con ${String(cents % 100).padStart(2, '0')}/100 m.n.`;
  }
}
