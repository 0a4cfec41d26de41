/*
 * Answers catalogue questions from fixed data modules and changes no state. The product routes
 * share `productOf`, which hides products of other chains, so an ID from the wrong chain is
 * treated like an unknown one. Settings and content slots are looked up by key. Pictures go out
 * through `reply.sendFile`, which Fastify itself doesn't have, so a static file plugin must be
 * registered on the server.
 */
import type { FastifyInstance } from 'fastify';
import { findProduct, findSku, type Product, productCode, sellingPrice } from '../data/catalogue.ts';
import { money } from '../data/catalogue/views.ts';
import { contentSlots } from '../data/content-slots.ts';
import { storeSettings } from '../data/store-settings.ts';
import { Refusal } from '../refusal.ts';

interface Asked {
  Params: { store: string; key: string; '*': string; index: string; size: string };
  Querystring: Record<string, string | string[] | undefined>;
  Body: { catentryId?: string };
}

/** The product that has this id or this SKU, if the chain sells it. */
function productOf(id: string, { store }: Asked['Params']): Product | undefined {
  // Tries the value as a product ID first and as a SKU second.
  const product = findProduct(id) ?? findSku(id)?.product;
  return product?.storeId === store ? product : undefined;
}

/** Catalogue data from the commerce server (the product lists are in `search.ts`), and the product pictures. */
export function catalogue(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';

  server.post<Asked>(`${base}/GetCatentryField4`, async ({ body, params }) => {
    const product = productOf(`${body.catentryId}`, params);
    // `response` is JSON inside a JSON string, so the client has to parse it a second time. An
    // unknown product gives an empty object, not an error.
    return product ? { response: JSON.stringify({ field4: productCode(product) }) } : {};
  });
  server.get<Asked>(`${base}/department/findbyIds`, async ({ query, params }) => ({
    departments: Object.fromEntries(
      `${query['catentries'] ?? ''}`.split(',').flatMap((id) => {
        // Unknown IDs are left out of the result, and known ones are listed under the ID that was
        // asked for, even when that is a SKU.
        const product = productOf(id, params);
        return product ? [[id, product.department]] : [];
      }),
    ),
  }));
  // The parameter may be missing, single or repeated. Wrapping and flattening turns these into [],
  // ['a'] and ['a', 'b'].
  server.get<Asked>(`${base}/price`, async ({ query, params }) => ({
    EntitledPrice: [query['catalogEntryId'] ?? []].flat().flatMap((productId) => {
      const product = productOf(productId, params);
      const value = product && sellingPrice(product);
      // Products without a price are left out, so the list can be shorter than the request.
      if (!value) return [];
      const UnitPrice = [{ price: { value: money(value), currency: 'MXN' }, quantity: { value: '1.0', uom: 'C62' } }];
      return { productId, contractId: '4000000000000000503', UnitPrice };
    }),
  }));
  server.get<Asked>(`${base}/online_store`, async ({ params }) => ({
    resultList: [{ userData: storeSettings[params.store] ?? {} }],
  }));
  server.get<Asked>(`${base}/espot/:key`, async ({ params }) => {
    const marketingText = contentSlots[params.key];
    // Compares with undefined so that a slot whose text is empty is still served.
    if (marketingText === undefined) throw new Refusal('_ERR_ESPOT_NOT_FOUND', 'No existe', 404);
    const activity = { marketingContentDescription: [{ marketingText }] };
    return { MarketingSpotData: [{ eSpotName: params.key, baseMarketingSpotActivityData: [activity] }] };
  });

  // A picture's URL holds either its path in the asset folder, or the product's part number, an index and a size.
  server.get<Asked>('/img/wcsstore/:store/*', (request, reply) => reply.sendFile(request.params['*']));
  server.get<Asked>('/img/wcsstore/fotos/:key/:index/:size/foto.webp', (request, reply) => {
    const { key, index, size } = request.params;
    // Part numbers start with two zeros that the URL lacks: key 123 looks up 00123.
    const picture = findProduct(`00${key}`)?.picture;
    if (!picture || !/^[123]$/.test(index)) return reply.code(404).send();
    // For a picture `p`, index 1 at size `default` gives `productos/p-1-400.webp`; index 2, or
    // another size of index 1, gives the name without `-400`.
    return reply.sendFile(`productos/${picture}-${index}${index === '1' && size === 'default' ? '-400' : ''}.webp`);
  });
}
