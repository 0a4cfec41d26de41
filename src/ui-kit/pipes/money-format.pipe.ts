import { Pipe, type PipeTransform } from '@angular/core';
import { formatNumber } from '@services/foundation/values';
import { MONEY_FORMAT } from '../formats';

/** Formats an amount as "$1,299.90". The pattern "0,0.00" leaves out the "$", for example for points. */
@Pipe({ name: 'moneyFormat' })
export class MoneyFormatPipe implements PipeTransform {
  transform(amount: string | number | null | undefined, pattern = MONEY_FORMAT): string {
    // Some servers add the currency: "1299.90 MXN"
    return formatNumber(typeof amount === 'string' ? amount.replace(/[^\d.,]+$/, '') : amount, pattern);
  }
}
