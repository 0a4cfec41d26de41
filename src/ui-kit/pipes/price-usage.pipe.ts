import { Pipe, type PipeTransform } from '@angular/core';
import type { Price } from '@services/api/records/catalogue';

/** Returns one price of a list: "Display" is the list price, "Offer" the selling price. Empty when it is missing. */
@Pipe({ name: 'priceUsage' })
export class PriceUsagePipe implements PipeTransform {
  transform(prices: readonly Price[] | null | undefined, usage: Price['usage']): string {
    return prices?.find((price) => price.usage === usage)?.value ?? '';
  }
}
