import { inject } from '@angular/core';
import { Device } from '@platform/device';
import type { KeywordSuggestions, ProductListQuery, Suggestions } from '@services/api/records/catalogue';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { catchError, defer, filter, forkJoin, map, type Observable, of, switchMap, tap, timer } from 'rxjs';
import { AppConstants } from '@services/foundation/constants';
import type { PageStack } from '@services/foundation/navigation';
import { isValid } from '@services/foundation/values';

/** What the search bar proposes while the person types. */
export interface SearchSuggestions {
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

/** Milliseconds: an iPhone slides the bar away; a page gets a moment to draw it first. */
const SLIDE_AWAY = 250;
const BEFORE_SHOWING = 50;
/** Milliseconds without another letter before the servers are asked. */
const TYPING_PAUSE = 250;

/** The search bar of a page: its place in the toolbar, the shade over the page's content, and its suggestions. */
export function searchBarOperations() {
  const api = inject(ApiResourcesProvider);
  const { isIos } = inject(Device);
  let lastTerm: symbol;

  function slide(toolbar: Element, shown: boolean): void {
    const bar = toolbar.matches('.toolbar-searchbar') ? toolbar : toolbar.querySelector('.toolbar-searchbar');
    bar?.classList.toggle('show', shown);
  }
  function shade(content: Element, on: boolean): void {
    content.classList.toggle('show-shadow', on);
    content.classList.toggle('no-scroll', on);
  }
  /** Answers false as soon as the bar has gone. */
  function gone(then = () => {}): Observable<false> {
    return (isIos ? timer(SLIDE_AWAY) : of(0)).pipe(
      tap(then),
      map(() => false as const),
    );
  }

  return {
    /** Shows the bar when it is hidden, else hides it; answers whether it is shown now. */
    showSearchBarEvent(shown: boolean, toolbar: Element, content: Element): Observable<boolean> {
      return defer(() => {
        if (shown) {
          if (isIos) slide(toolbar, false);
          return gone(() => shade(content, false));
        }
        setTimeout(() => {
          if (isIos) slide(toolbar, true);
          shade(content, true);
        }, BEFORE_SHOWING);
        return of(true);
      });
    },
    /** Hides the bar, whatever its state. */
    forceCancelSearchBar(content: Element, toolbar: Element): Observable<boolean> {
      return defer(() => {
        slide(toolbar, false);
        return gone(() => shade(content, false));
      });
    },
    /** Hides the bar of a page whose content has no shade. */
    onCancelSearchBar(toolbar: Element): Observable<boolean> {
      return defer(() => {
        slide(toolbar, false);
        return gone();
      });
    },

    /** Proposals for what is being typed, once the typing pauses; none for a term that is no longer the last. */
    onInputSearchBar(term: string): Observable<SearchSuggestions> {
      return defer(() => {
        const mine = (lastTerm = Symbol(term));
        if (!isValid(term)) return of({ categoryBrandSuggest: {}, keywordSuggest: {} });
        const isLast = () => mine === lastTerm;
        return timer(TYPING_PAUSE).pipe(
          filter(isLast),
          switchMap(() =>
            forkJoin({
              categoryBrandSuggest: api.findSuggestions(term).pipe(catchError(() => of({}))),
              keywordSuggest: api.findKeywordSuggestionsByTerm(term).pipe(catchError(() => of({}))),
            }),
          ),
          filter(isLast),
        );
      });
    },
  };
}
