import { type Observable, of } from 'rxjs';
import { failureAsValue } from '../errors';
import type { KeywordSuggestions, ProductListQuery, ProductsAnswer, Suggestions } from '../records/catalogue';
import { type CommerceClient, path } from './client';

/**
 * URL-encodes a facet value, unless it is encoded already: values from the server are, values from a link or the
 * dictionary aren't.
 */
const encodeFacet = (value: string) =>
  /%[0-9a-f]{2}/i.test(value) && /^(?:[\w.~!*'()+-]|%[0-9a-f]{2})+$/i.test(value) ? value : encodeURIComponent(value);

/** Returns the facets as a URL suffix, and the other non-empty fields as query parameters. */
export function listQuery({ facets = [], ...fields }: ProductListQuery) {
  return {
    suffix: facets.length ? `?facet=${facets.map(encodeFacet).join('&facet=')}` : '',
    parameters: Object.fromEntries(
      Object.entries(fields)
        .filter(([, value]) => value)
        .map(([name, value]) => [name, String(value)]),
    ),
  };
}

export function searchResources(client: CommerceClient) {
  return {
    findProductsBySearchTerm(term: string, query: ProductListQuery = {}): Observable<ProductsAnswer> {
      // In an address, these mean another folder, so the server can't be asked for them.
      if (term === '.' || term === '..') return of({ catalogEntryView: [] });
      const { suffix, parameters } = listQuery(query);
      return client._get({ url: path`productview/bySearchTerm/${term}` + suffix, search: true }, { parameters });
    },
    /** Returns categories and brands that match the typed text. An error is emitted as a normal value. */
    findSuggestions(term: string, types = ['Category', 'Brand']): Observable<Suggestions> {
      const query = new URLSearchParams([
        ...types.map((type) => ['suggestType', type]),
        ['term', term],
        ['langId', client.langId],
      ]);
      return client
        ._plain<Suggestions>('GET', { url: `sitecontent/suggestions?${query}`, search: true })
        .pipe(failureAsValue());
    },
    findKeywordSuggestionsByTerm(term: string, count = 4, sort = 'count'): Observable<KeywordSuggestions> {
      return client._plain(
        'GET',
        { url: path`sitecontent/keywordSuggestionsByTerm/${term}`, search: true },
        { parameters: { count: String(count), termsSort: sort, langId: client.langId } },
      );
    },
  };
}
