import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { NewWishlist, NewWishlistItem, Wishlist } from '../../src/services/api/records/wishlist.ts';
import { findSku } from '../data/catalogue.ts';
import { Refusal } from '../refusal.ts';
import { callerOf, world } from '../world.ts';

interface Asked {
  Params: { store: string; id: string };
  Querystring: { itemId?: string | string[] };
}

/** The wishlists. A customer has separate ones in each chain. */
export function wishlists(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store/wishlist';

  const listsOf = (request: FastifyRequest) =>
    (world().wishlists[`${(request.params as Asked['Params']).store} ${callerOf(request)}`] ??= []);
  /** Requests name a SKU by its id in the main chain, and by its part number in the second. The lists store both. */
  const items = (wanted: NewWishlistItem[] = []) =>
    wanted.map((item) => {
      const sku = findSku(`${item.productId ?? item.partNumber}`);
      return {
        productId: item.productId ?? sku?.id,
        partNumber: item.partNumber ?? sku?.partNumber ?? '',
        quantityRequested: item.quantityRequested ?? '1',
        giftListItemID: `${world().nextId++}`,
      };
    });
  const change = (request: FastifyRequest, edit: (list: Wishlist) => void) => {
    const { id } = request.params as Asked['Params'];
    const list = listsOf(request).find(({ externalIdentifier }) => externalIdentifier === id);
    if (!list) throw new Refusal('_ERR_GIFTLIST_NOT_FOUND', 'La lista no existe', 404);
    edit(list);
    return { uniqueID: id };
  };

  server.get(`${base}/@self`, async (request) => ({ GiftList: listsOf(request) }));
  server.post<{ Body: NewWishlist }>(base, async (request) => {
    const { descriptionName, item } = request.body;
    const externalIdentifier = `${world().nextId++}`;
    listsOf(request).push({ externalIdentifier, descriptionName, storeName: '', item: items(item) });
    return { uniqueID: externalIdentifier };
  });
  server.put<Asked & { Body: { item: NewWishlistItem[] } }>(`${base}/:id`, async (request) =>
    change(request, (list) => list.item!.push(...items(request.body.item))),
  );
  server.delete<Asked>(`${base}/:id`, async (request) =>
    change(request, (list) => {
      const gone = [request.query.itemId ?? []].flat();
      list.item = list.item!.filter(({ giftListItemID }) => !gone.includes(giftListItemID));
    }),
  );
}
