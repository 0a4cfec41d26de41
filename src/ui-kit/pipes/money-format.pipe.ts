import { Pipe, type PipeTransform } from '@angular/core';
import { formatNumber } from '@services/foundation/values';
import { MONEY_FORMAT } from '../formats';

/** An amount as "$1,299.90"; the pattern "0,0.00" leaves out the sign, as for points. */
@Pipe({ name: 'moneyFormat' })
export class MoneyFormatPipe implements PipeTransform {
  transform(amount: string | number | null | undefined, pattern = MONEY_FORMAT): string {
    // Some servers put the currency after the number
    return formatNumber(typeof amount === 'string' ? amount.replace(/[^\d.,]+$/, '') : amount, pattern);
  }
}
