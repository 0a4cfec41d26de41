/*
 * Answers searches in the catalogue, both as HTTP routes and as topics. The lookups in
 * `data/catalogue` find products, SKUs or categories, and the view functions turn them into the
 * records that are sent. Lists from a search term and from a category share `listView`, while
 * requests by id or part number share `entries`. The topics at the end reuse the same helpers, so
 * a change to a helper shows in both kinds of answer.
 */
import type { FastifyInstance } from 'fastify';
import { departments } from '../data/catalogue/categories.ts';
import {
  keywordSuggestions,
  list,
  type ListQuery,
  productsByCategory,
  productsByTerm,
  suggestions,
} from '../data/catalogue/search.ts';
import { categoryView, fullProductView, productView, skuView, trailView } from '../data/catalogue/views.ts';
import { findCategory, findProduct, findSku, type Product } from '../data/catalogue.ts';
import { topicAnswers } from '../topics.ts';

/**
 * `id` is a string when the query has it once and an array when it is repeated.
 */
interface Asked {
  Params: { store: string; key: string };
  Querystring: ListQuery & { id?: string | string[]; term?: string; count?: string };
}

/** The search server: product lists, products, categories and search suggestions. */
export function search(server: FastifyInstance): void {
  const base = '/search/resources/store/:store';

  // `list` applies the query to the products found and returns one page of them with the facets.
  // `recordSetTotal` is the total from `list`, and `recordSetCount` is the number of entries on
  // this page.
  const listView = (found: Product[], query: ListQuery, trail: { label: string }[], categoryId?: string) => {
    const { total, start, page, facets } = list(found, query, categoryId);
    return {
      recordSetTotal: total,
      recordSetCount: page.length,
      recordSetStartNumber: start,
      catalogEntryView: page.map(productView),
      facetView: facets,
      breadCrumbTrailEntryView: trail,
    };
  };
  server.get<Asked>(`${base}/productview/bySearchTerm/:key`, async ({ params, query }) =>
    listView(productsByTerm(params.store, params.key), query, [{ label: params.key }]),
  );
  server.get<Asked>(`${base}/productview/byCategory/:key`, async ({ params, query }) => {
    // A category that isn't found only leaves the trail empty. The key still goes to
    // `productsByCategory` and `list`.
    const category = findCategory(params.key);
    const found = productsByCategory(params.store, params.key);
    return listView(found, query, category ? trailView(category) : [], params.key);
  });

  /** Products and SKUs by id or part number, in the order of `keys`, without those that the chain doesn't sell. */
  const entries = (store: string, keys: string[]) =>
    keys.flatMap((key) => {
      // The key is tried as a product first and as a SKU second. A key that matches neither in
      // this store returns an empty list, which `flatMap` drops, so the answer may hold fewer
      // entries than there are keys.
      const product = findProduct(key);
      if (product?.storeId === store) return fullProductView(product);
      const sku = findSku(key);
      return sku?.product.storeId === store ? skuView(sku) : [];
    });
  // Answers with a list of at most one entry. The trail follows the product's first category and
  // stays empty when `findProduct` doesn't know the key, as for a key that only `findSku` finds.
  const single = async ({ params }: { params: Asked['Params'] }) => {
    const product = findProduct(params.key);
    return {
      catalogEntryView: entries(params.store, [params.key]),
      breadCrumbTrailEntryView: product ? trailView(product.categories[0]!) : [],
    };
  };
  // `flat` makes one list out of a single id, several ids or none: 'a' becomes ['a'], ['a', 'b']
  // stays as it is, and a missing id gives an empty list.
  server.get<Asked>(`${base}/productview/byIds`, async ({ params, query }) => ({
    catalogEntryView: entries(params.store, [query.id ?? []].flat()),
  }));
  server.get<Asked>(`${base}/productview/byId/:key`, single);
  // Fastify prefers fixed path parts to parameters, so `byIds` isn't taken for a key here.
  server.get<Asked>(`${base}/productview/:key`, single);

  // A store without departments gets an empty list.
  const topCategories = (store: string) => ({ catalogGroupView: (departments[store] ?? []).map(categoryView) });
  // Takes one id, several or none, since the query and the topic both pass their ids here. Unknown
  // ids are left out.
  const categories = (ids: string | string[] = []) => ({
    catalogGroupView: [ids].flat().flatMap((id) => {
      const category = findCategory(id);
      return category ? categoryView(category) : [];
    }),
  });
  server.get<Asked>(`${base}/categoryview/@top`, async ({ params }) => topCategories(params.store));
  server.get<Asked>(`${base}/categoryview/byIds`, async ({ query }) => categories(query.id));

  server.get<Asked>(`${base}/sitecontent/suggestions`, async ({ params, query }) =>
    suggestions(params.store, query.term ?? ''),
  );
  // A missing, zero or unreadable count becomes 4, as in the topic below.
  server.get<Asked>(`${base}/sitecontent/keywordSuggestionsByTerm/:key`, async ({ params, query }) =>
    keywordSuggestions(params.store, params.key, Number(query.count) || 4),
  );

  // The same data as topic requests
  const ok = { STATUS_CODE: 200 };
  // Payload values have no fixed type, so the store is turned into text before the lookup.
  topicAnswers['CATEGORIES/TOP'] = ({ storeId }) => ({ ...ok, ...topCategories(`${storeId}`) });
  topicAnswers['CATEGORIES/BYIDS'] = ({ id }) => ({ ...ok, ...categories(id as string[]) });
  topicAnswers['SUGGESTIONS/ITEMS'] = ({ storeId, term }) => ({ ...ok, ...suggestions(`${storeId}`, `${term}`) });
  topicAnswers['SUGGESTIONS/BYTERM'] = ({ storeId, term, count }) => ({
    ...ok,
    ...keywordSuggestions(`${storeId}`, `${term}`, Number(count) || 4),
  });
}
