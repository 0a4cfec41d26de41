import type { Wishlist } from '../../src/services/api/records/wishlist.ts';
import { findSku, KZSTREET, QUENFORTA } from './catalogue.ts';

const list = (externalIdentifier: string, ...partNumbers: string[]): Wishlist[] => [
  {
    externalIdentifier,
    descriptionName: 'favoritos',
    item: partNumbers.map((partNumber, index) => ({
      partNumber,
      productId: findSku(partNumber)!.id,
      quantityRequested: '1',
      giftListItemID: `${externalIdentifier}${index}`,
    })),
  },
];

/** Favourite products at the start. The key is "<chain> <customer>". */
export const favouriteProducts: Record<string, Wishlist[]> = {
  [`${QUENFORTA} 1001`]: list('410', '00004-001-M', '00006-001-26', '00007-001-U', '00005-001-U'),
  [`${KZSTREET} 1001`]: list('420', '00008-001-27.5', '00350-115-U'),
};
/** Ids of the favourite news articles at the start, by customer. */
export const favouriteNews: Record<string, number[]> = { '1001': [900, 901, 906, 907] };
