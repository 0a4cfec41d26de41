import { inject } from '@angular/core';
import type { KeywordSuggestions, ProductListQuery, Suggestions } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { catchError, forkJoin, type Observable, of, switchMap, timer } from 'rxjs';
import { AppConstants } from '@services/foundation/constants';
import type { PageStack } from '@services/foundation/navigation';
import { isValid } from '@services/foundation/values';

/** What the search bar proposes while the person types. */
export interface SearchSuggestions {
  /** The text that they belong to. */
  term: string;
  keywordSuggest: KeywordSuggestions;
  categoryBrandSuggest: Suggestions;
}

/** The proposal that the person chose. */
export type SearchSelection =
  { type: 'keyword'; item: { term: string } } | { type: 'category' | 'brand'; item: { value?: string } };

/** What the product list is opened with. */
export interface ProductListNavParams {
  id?: string;
  searchTerm?: string;
  /** The page that searched, under both names. */
  pageName?: string;
  PAGE_NAME?: string;
  paramsProductos?: ProductListQuery;
}

/** How every product list begins. */
export const FIRST_PRODUCTS: ProductListQuery = {
  pageSize: 20,
  pageNumber: 1,
  orderBy: AppConstants.ORDER_BY_RELEVANCE,
};

/** Opens the product list with what was chosen. */
export function goResultsFromSearch(
  selection: SearchSelection,
  stack: PageStack,
  pageName: string,
  storeId: StoreId,
): void {
  const query = { storeId, ...FIRST_PRODUCTS };
  const results = ((): ProductListNavParams | undefined => {
    switch (selection.type) {
      case 'keyword':
        return { searchTerm: selection.item.term, paramsProductos: { ...query, langId: '-5' } };
      case 'category':
        return { id: selection.item.value, paramsProductos: query };
      case 'brand':
        return { searchTerm: '*', paramsProductos: { ...query, facets: [selection.item.value ?? ''] } };
    }
  })();
  if (results) void stack.push('ProductosV4Page', { ...results, pageName, PAGE_NAME: pageName });
}

/** Milliseconds without another letter before the servers are asked. */
const TYPING_PAUSE = 250;

/** What to propose for the text that is being typed: asked for once the typing pauses. */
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
