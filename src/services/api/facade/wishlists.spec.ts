/*
 * Checks how wishlists are loaded with their products and how items are removed, using one fake
 * catalogue product.
 */
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

/**
 * Puts the items into the list "app". Another list stands before it, so taking the first one would
 * fail.
 */
function favourites(item: object[]) {
  const world = facadeWith();
  world.http
    .on('GET', 'wishlist/@self', { GiftList: [{ descriptionName: 'otra' }, { descriptionName: 'app', item }] })
    .on('GET', 'productview/byIds', { catalogEntryView: [{ uniqueID: '10', partNumber: 'P10' }] })
    .on('DELETE', 'wishlist/', {});
  return world;
}

describe('the wishlist', () => {
  it('finds the product of an item by id or part number', async () => {
    // The second item has no product id. It is matched by its part number and gains the id "10".
    const { api } = favourites([{ productId: '10' }, { partNumber: 'P10' }]);
    const item = { productId: '10', catalogEntryView: { partNumber: 'P10' } };
    expect(await outcome(api.findWishlist(null, 'app'))).toMatchObject({ GiftList: [{ item: [item, item] }] });
  });

  it('fails with null when the list or its products are missing', async () => {
    const { api, http } = favourites([{ productId: '10' }]);
    expect(await outcome(api.findWishlist(null, 'nueva'))).toEqual({ failed: null });
    http.on('GET', 'productview/byIds', failure(500));
    expect(await outcome(api.findWishlist(null, 'app'))).toEqual({ failed: null });
  });

  it('is loaded only once after removing several items', async () => {
    const { api, http } = favourites([]);
    await outcome(api.deleteWishlist('5', ['1', '2'], null, 'app'));
    // Both removals come before the single reload. The list is empty, so no product request
    // follows.
    expect(http.requests.map(({ method, parameters }) => [method, parameters['itemId']])).toEqual([
      ['DELETE', '1'],
      ['DELETE', '2'],
      ['GET', undefined],
    ]);
  });
});
