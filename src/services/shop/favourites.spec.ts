/*
 * Tests how the favourites are kept in the wish list called `app`, against a fake server whose
 * lists change when something is added. `start` prepares the server, and `changes` reduces the
 * requests sent to those that modify something, so a test can also show that nothing was modified.
 */
import { TestBed } from '@angular/core/testing';
import { failure } from '../../testing/fake-http';
import { facadeWith } from '../../testing/facade';
import { FavouritesProvider } from './favourites';

const KZSTREET = '715839934';
const sku = { uniqueID: '10', partNumber: 'P-10' };

/** Starts with these items on the server. Requests that add something change its lists. */
function start(item?: object[]) {
  const { http } = facadeWith({ 'wishlist-app': 'app' });
  // The list `boda` comes first and contains the product already. Code that took the first list,
  // or searched all of them, would see a favourite where `app` has none.
  const lists = [{ descriptionName: 'boda', item: [sku] }, ...(item ? [list(item)] : [])];
  // PUT and POST answer with the number that `push` returns, not with lists. The list that `add`
  // returns therefore has to come from a GET after the change.
  http.on('GET', 'wishlist/@self', () => ({ GiftList: lists })).on('PUT', 'wishlist/7', () => lists.push(list([])));
  http.on('POST', 'wishlist', () => lists.push(list([]))).on('DELETE', 'wishlist/7', {});
  // Cuts the address after `store/`, so it starts with the store's id. A DELETE without a body is
  // shown with its parameters.
  const changes = () =>
    http.requests
      .filter(({ method }) => method !== 'GET')
      .map(({ method, url, parameters, body }) => [method, url.replace(/.*store\//, ''), body ?? parameters]);
  return { http, favourites: TestBed.inject(FavouritesProvider), changes };
}
const list = (item: object[]) => ({ descriptionName: 'app', externalIdentifier: '7', item });

it.each([
  ['creates the list', undefined, '1', ['POST', '1/wishlist', { descriptionName: 'app', item: [{ productId: '10' }] }]],
  ['uses the existing list', [], '1', ['PUT', '1/wishlist/7?addItem=true', { item: [{ productId: '10' }] }]],
  [
    'sends the part number in the second chain',
    [],
    KZSTREET,
    ['PUT', `${KZSTREET}/wishlist/7?addItem=true`, { item: [{ partNumber: 'P-10' }] }],
  ],
])('%s when a favourite is added', async (_, item, storeId, change) => {
  const { favourites, changes } = start(item);
  expect(await favourites.add(sku, storeId)).toMatchObject({ descriptionName: 'app' });
  expect(changes()).toMatchObject([change]);
});

// The first item has another product id and must survive. Neither the item nor the product in the
// last call has a part number; if two missing ones counted as equal, item 2 would be deleted too.
it('adds nothing twice, and removes only what is there', async () => {
  const item = { productId: '10', giftListItemID: '3' };
  const { favourites, changes } = start([{ productId: '11', giftListItemID: '2' }, item]);
  const { uniqueID } = sku;
  await favourites.add(sku, '1');
  await favourites.remove({ uniqueID: '12', partNumber: 'P-12' }, '1');
  expect(changes()).toEqual([]);
  await favourites.remove({ uniqueID } as typeof sku, '1'); // without a part number, like the items here
  expect(changes()).toMatchObject([['DELETE', '1/wishlist/7', { itemId: '3' }]]);
});

// After a 500 it is unknown whether the list exists. Treating that like the 404 would make `add`
// create a second one.
it('distinguishes a missing list from one that could not be loaded', async () => {
  const { http, favourites, changes } = start();
  http.on('GET', 'wishlist/@self', failure(404));
  expect(await favourites.read('1')).toBeNull();
  http.on('GET', 'wishlist/@self', failure(500));
  await expect(favourites.add(sku, '1')).rejects.toMatchObject({ status: 500 });
  expect(changes()).toEqual([]);
});
