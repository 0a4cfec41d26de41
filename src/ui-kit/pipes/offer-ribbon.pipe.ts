import { Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';

const OFFERS = ['KZT_Oferta', 'KZS_Oferta', 'Oferta'];

/** Returns whether a product has an offer of its own or of one of the chains. */
@Pipe({ name: 'offerRibbon' })
export class OfferRibbonPipe implements PipeTransform {
  transform(product: Pick<CatalogEntryView, 'attributes'> | null | undefined): boolean {
    return product?.attributes?.some(({ identifier }) => OFFERS.includes(identifier)) ?? false;
  }
}
