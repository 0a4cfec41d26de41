/*
 * Finds products by a search term and looks up suggestions for it. Found products pass through the
 * catalogue's `findElectronicoPrice` before they are emitted. The suggestion methods choose their
 * route by transport mode: HTTP uses the commerce client, and other modes use `api.topicRequest`
 * with the store id in the payload.
 */
import { type Observable, switchMap } from 'rxjs';
import type { KeywordSuggestions, ProductListQuery, ProductsAnswer, Suggestions } from '../records/catalogue';
import { TRANSPORT_HTTP, TRANSPORT_MODE, type TransportMode } from '../topics';
import { catalogueOperations } from './catalogue';
import type { ApiFrame } from './frame';

export function searchOperations(api: ApiFrame) {
  const { commerce } = api;
  const { findElectronicoPrice } = catalogueOperations(api);
  return {
    findProductsBySearchTerm(term: string, query: ProductListQuery = {}): Observable<ProductsAnswer> {
      const { storeId } = api; // The customer may go to the other chain before the answer arrives.
      return api
        .answer(commerce.findProductsBySearchTerm(term, query))
        .pipe(switchMap((answer) => findElectronicoPrice(answer, storeId)));
    },
    /** Returns categories and brands that match the typed text. Over HTTP, an error is emitted as a normal value. */
    findSuggestions(
      term: string,
      mode: TransportMode = TRANSPORT_MODE,
      suggestTypes = ['Category', 'Brand'],
    ): Observable<Suggestions> {
      // `suggestTypes` only reaches the topic request; over HTTP it has no effect.
      return api.answer(
        mode === TRANSPORT_HTTP
          ? commerce.findSuggestions(term)
          : api.topicRequest('findSuggestions', { storeId: String(api.storeId), term, suggestTypes }, { mode }),
      );
    },
    findKeywordSuggestionsByTerm(
      term: string,
      mode: TransportMode = TRANSPORT_MODE,
      count = 4,
      termsSort = 'count',
    ): Observable<KeywordSuggestions> {
      // The topic payload carries `count` as text, so the default 4 is sent as "4", while the HTTP
      // call gets the number.
      return api.answer(
        mode === TRANSPORT_HTTP
          ? commerce.findKeywordSuggestionsByTerm(term, count, termsSort)
          : api.topicRequest(
              'findKeywordSuggestionsByTerm',
              { storeId: String(api.storeId), term, count: String(count), termsSort },
              { mode },
            ),
      );
    },
  };
}
