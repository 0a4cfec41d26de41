import type { FastifyInstance } from 'fastify';
import { findProduct, findSku, products, type Sku } from '../data/catalogue.ts';
import { fold } from '../data/catalogue/search.ts';
import { distance, mexico, type Place, type Shop, shops, unitsInShop } from '../data/physical-stores.ts';
import { world } from '../world.ts';

interface Asked {
  Params: { store: string; key: string; lat: string; lng: string };
  Querystring: Record<string, string | undefined>;
  Body: { sku: string; state: string; city: string; showBy: string; storeId: string };
}

const nameOf = (shop: Shop) => shop.Description![0]!.displayStoreName;
const inPlace = (shop: Shop, state: Place, city?: Place) =>
  shop.stateOrProvinceName === state.name && (!city || shop.city === city.name);

/** Shops, their states and cities, and stock. Each stock service has a response format of its own. */
export function stores(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';

  /** The chain's shops within 60 km, nearest first. */
  const nearest = (chain: string, lat: number, lng: number) =>
    shops
      .filter((shop) => shop.chain === chain)
      .map((shop) => ({ shop, km: distance(shop, lat, lng) }))
      .filter(({ km }) => km <= 60)
      .sort((a, b) => a.km - b.km);

  server.get<Asked>(`${base}/storelocator/latitude/:lat/longitude/:lng`, async ({ params }) => {
    const near = nearest(params.store, Number(params.lat), Number(params.lng));
    return {
      recordSetCount: `${near.length}`,
      PhysicalStore: near.map(({ shop, km }) => ({ ...shop, distance: km.toFixed(3) })),
    };
  });

  server.get(`${base}/geonode/byTopGeoNode`, async () => ({ GeoNode: [{ ...mexico, children: undefined }] }));
  server.get<Asked>(`${base}/geonode/byParentGeoNode/:key`, async ({ params }) => {
    const parent = [mexico, ...mexico.children].find(({ uniqueID }) => uniqueID === params.key);
    return { GeoNode: (parent?.children ?? []).map((child) => ({ ...child, children: undefined })) };
  });
  server.get<Asked>(`${base}/location/GetPhysicalCountries`, async ({ params }) => ({
    response: mexico.children
      .filter((state) => shops.some((shop) => shop.chain === params.store && inPlace(shop, state)))
      .map(({ name }) => name),
  }));
  server.get<Asked>(`${base}/location/GetPhysicalStores`, async ({ params, query }) => {
    const state = mexico.children.find(({ uniqueID }) => uniqueID === query['state']);
    return {
      response: (state?.children ?? [])
        .filter((city) => shops.some((shop) => shop.chain === params.store && inPlace(shop, state!, city)))
        .map(({ uniqueID }) => Number(uniqueID)),
    };
  });

  // Online stock of SKUs
  server.get<Asked>(`${base}/inventoryavailability/:key`, async ({ params }) => ({
    InventoryAvailability: params.key.split(',').flatMap((id) => {
      const sku = findSku(id);
      if (!sku) return [];
      const inventoryStatus = sku.stock > 0 ? 'Available' : 'Unavailable';
      return { productId: id, inventoryStatus, availableQuantity: `${sku.stock}.0` };
    }),
  }));
  // Online stock of one SKU, or of every line of an open order
  server.get<Asked>(`${base}/inventory/GetAvailability`, async ({ query }) => {
    const ordered = world()
      .carts.findById(query['orderId'] ?? '')
      ?.lines.map(({ sku }) => sku);
    return {
      response: (ordered ?? [findSku(query['sku'] ?? '') ?? []].flat()).map(({ partNumber, stock, product }) => ({
        partNumber,
        currentlyAvailable: stock,
        buyable: stock > 0 && product.price !== null,
      })),
    };
  });

  // The sizes of a product that are in stock in the customer's current shop. For each of the others, the shops nearby
  // that have it.
  server.get<Asked>(`${base}/productAvailability/Availability/:key`, async ({ params, query }) => {
    const product =
      findProduct(params.key) ?? findSku(params.key)?.product ?? findProduct(partNumbers(params.key)[0] ?? '');
    const here = shops.find(({ storeName }) => storeName === query['physicalStoreId']);
    const others = nearest(params.store, Number(query['lat']), Number(query['lon'])).filter(
      ({ shop }) => shop !== here,
    );
    const hasIt = (sku: Sku) => !!here && unitsInShop(here, sku.partNumber) > 0;
    const skus = product?.skus ?? [];
    return {
      response: {
        partNumbers: skus.filter(hasIt).map(({ partNumber }) => partNumber),
        productsNotAvailable: skus
          .filter((sku) => !hasIt(sku))
          .map(({ partNumber }) => {
            const physicalStores = others
              .map(({ shop, km }) => ({
                id: shop.id,
                name: nameOf(shop),
                stock: unitsInShop(shop, partNumber),
                distance: km.toFixed(2),
                lat: shop.latitude,
                lon: shop.longitude,
                hours: 'Lunes a Sábado 11:00 a 21:00, Domingo 11:00 a 20:00',
              }))
              .filter(({ stock }) => stock > 0)
              // The app has to sort them, so they come in the wrong order.
              .reverse();
            return { partNumber, status: physicalStores.length ? 'Con Existencia' : 'Sin Existencia', physicalStores };
          }),
      },
    };
  });
  server.get<Asked>(`${base}/productAvailability/getPartNumber/:key`, async ({ params }) => ({
    response: { PartNumber: partNumbers(params.key) },
  }));

  // The stock of one SKU in the shops of a city. The response is a comment that holds JSON, with more JSON in a string.
  server.post<Asked>('/wcs/shop/inventory/GetInventoryStore', async ({ body }, reply) => {
    const same = (a: string, b = '') => fold(a) === fold(b);
    const data = shops
      .filter((shop) => shop.chain === `${body.storeId}`)
      .filter((shop) => same(body.state, shop.stateOrProvinceName) && same(body.city, shop.city))
      .map((shop) => ({
        name: nameOf(shop),
        quantity: `${unitsInShop(shop, body.sku)}`,
        latitud: shop.latitude,
        longitud: shop.longitude,
      }))
      .filter(({ quantity }) => body.showBy !== '1' || quantity !== '0');
    const msg = data.length ? '' : 'Ninguna tienda de esta ciudad tiene la talla';
    return reply.type('text/plain').send(`/*${JSON.stringify({ response: JSON.stringify({ data }), msg })}*/`);
  });
}

/** Part numbers of the products with this name, as it is written in a URL: "tenis-brisa-3-azul-cobalto". */
const partNumbers = (name: string): string[] => {
  const plain = (text: string) => fold(text).replace(/[^a-z0-9]+/g, '-');
  return products.filter((product) => plain(product.name) === plain(name)).map(({ partNumber }) => partNumber);
};
