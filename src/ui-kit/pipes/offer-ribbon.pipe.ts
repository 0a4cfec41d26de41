import { Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';

const OFFERS = ['KZT_Oferta', 'KZS_Oferta', 'Oferta'];

/** Whether a product is on offer in one of the two chains. */
@Pipe({ name: 'offerRibbon' })
export class OfferRibbonPipe implements PipeTransform {
  transform(product: Pick<CatalogEntryView, 'attributes'> | null | undefined): boolean {
    return product?.attributes?.some(({ identifier }) => OFFERS.includes(identifier)) ?? false;
  }
}
