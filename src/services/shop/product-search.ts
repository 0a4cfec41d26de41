import { inject } from '@angular/core';
import type { KeywordSuggestions, ProductListQuery, Suggestions } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { catchError, forkJoin, type Observable, of, switchMap, timer } from 'rxjs';
import { AppConstants } from '@services/foundation/constants';
import type { PageStack } from '@services/foundation/navigation';
import { isValid } from '@services/foundation/values';

/** The suggestions of the search bar while the user is typing. */
export interface SearchSuggestions {
  /** The typed text that they belong to. */
  term: string;
  keywordSuggest: KeywordSuggestions;
  categoryBrandSuggest: Suggestions;
}

/** The suggestion that the user has chosen. */
export type SearchSelection =
  { type: 'keyword'; item: { term: string } } | { type: 'category' | 'brand'; item: { value?: string } };

/** The parameters of the product list. */
export interface ProductListNavParams {
  id?: string;
  searchTerm?: string;
  /** The page that started the search. Both fields have the same value. */
  pageName?: string;
  PAGE_NAME?: string;
  paramsProductos?: ProductListQuery;
}

/** The query for the first products of every list. */
export const FIRST_PRODUCTS: ProductListQuery = {
  pageSize: 20,
  pageNumber: 1,
  orderBy: AppConstants.ORDER_BY_RELEVANCE,
};

/** Opens the product list for the chosen suggestion. */
export function goResultsFromSearch(
  selection: SearchSelection,
  stack: PageStack,
  pageName: string,
  storeId: StoreId,
): void {
  void stack.push('ProductosV4Page', { ...resultsOf(selection, storeId), pageName, PAGE_NAME: pageName });
}

function resultsOf({ type, item }: SearchSelection, storeId: StoreId): ProductListNavParams {
  const query = { storeId, ...FIRST_PRODUCTS };
  switch (type) {
    case 'keyword':
      return { searchTerm: item.term, paramsProductos: { ...query, langId: '-5' } };
    case 'category':
      return { id: item.value, paramsProductos: query };
    case 'brand':
      return { searchTerm: '*', paramsProductos: { ...query, facets: [item.value ?? ''] } };
  }
}

/** Milliseconds to wait after each letter before a request is sent. */
const TYPING_PAUSE = 250;

/** Emits suggestions for the typed text. They are requested when the user pauses. */
export function searchSuggestions(typed: Observable<string>): Observable<SearchSuggestions> {
  const api = inject(ApiResourcesProvider);
  return typed.pipe(
    switchMap((term) => {
      if (!isValid(term)) return of({ term, categoryBrandSuggest: {}, keywordSuggest: {} });
      return timer(TYPING_PAUSE).pipe(
        switchMap(() =>
          forkJoin({
            term: of(term),
            categoryBrandSuggest: api.findSuggestions(term).pipe(catchError(() => of({}))),
            keywordSuggest: api.findKeywordSuggestionsByTerm(term).pipe(catchError(() => of({}))),
          }),
        ),
      );
    }),
  );
}
