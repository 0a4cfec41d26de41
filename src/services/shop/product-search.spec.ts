import { TestBed } from '@angular/core/testing';
import type { KeywordSuggestions } from '@services/api/records/catalogue';
import { of, Subject } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import type { PageStack } from '@services/foundation/navigation';
import { goResultsFromSearch, searchSuggestions, type SearchSelection, type SearchSuggestions } from './product-search';

/** Returns a subject to type into, and the suggestions so far. */
function type() {
  const typed = new Subject<string>();
  const seen: SearchSuggestions[] = [];
  TestBed.runInInjectionContext(() => searchSuggestions(typed)).subscribe((found) => seen.push(found));
  return { typed, seen };
}

it('sends one request for a word that is typed without a pause', () => {
  vi.useFakeTimers();
  const { api } = facadeWith();
  const asked = [vi.spyOn(api, 'findKeywordSuggestionsByTerm'), vi.spyOn(api, 'findSuggestions')];
  for (const each of asked) each.mockReturnValue(of({}));
  const { typed } = type();
  for (const term of ['t', 'te', 'ten', 'teni', 'tenis']) {
    typed.next(term);
    vi.advanceTimersByTime(120);
  }
  vi.advanceTimersByTime(1000);
  expect(asked.map(({ mock }) => mock.calls)).toEqual([[['tenis']], [['tenis']]]);
});

it('ignores suggestions for an earlier term', () => {
  vi.useFakeTimers();
  const { api } = facadeWith();
  const answers: Record<string, Subject<KeywordSuggestions>> = { te: new Subject(), tenis: new Subject() };
  vi.spyOn(api, 'findKeywordSuggestionsByTerm').mockImplementation((term) => answers[term]);
  vi.spyOn(api, 'findSuggestions').mockReturnValue(of({}));
  const { typed, seen } = type();
  for (const term of ['te', 'tenis']) {
    typed.next(term);
    vi.advanceTimersByTime(1000);
  }
  for (const term of ['tenis', 'te']) {
    answers[term].next({ suggestionView: [{ entry: [{ term }] }] });
    answers[term].complete();
  }
  const keywordSuggest = { suggestionView: [{ entry: [{ term: 'tenis' }] }] };
  expect(seen).toEqual([{ term: 'tenis', keywordSuggest, categoryBrandSuggest: {} }]);
});

it('suggests nothing for an empty field or after a failure', async () => {
  const { http } = facadeWith();
  const { typed, seen } = type();
  typed.next('');
  expect(seen).toEqual([{ term: '', keywordSuggest: {}, categoryBrandSuggest: {} }]);
  expect(http.requests).toEqual([]);
  typed.next('tenis');
  await vi.waitFor(() => expect(seen).toHaveLength(2));
  expect(seen[1].keywordSuggest.suggestionView).toBeUndefined();
});

const page = { storeId: '1', pageSize: 20, pageNumber: 1, orderBy: '' };
it.each<[SearchSelection, object]>([
  [
    { type: 'keyword', item: { term: 'tenis' } },
    { searchTerm: 'tenis', paramsProductos: { ...page, langId: '-5' } },
  ],
  [
    { type: 'category', item: { value: '10' } },
    { id: '10', paramsProductos: page },
  ],
  [
    { type: 'brand', item: { value: 'mfName:Brisa' } },
    { searchTerm: '*', paramsProductos: { ...page, facets: ['mfName:Brisa'] } },
  ],
])('opens the product list for %o', (selection, expected) => {
  const push = vi.fn();
  goResultsFromSearch(selection, { push } as unknown as PageStack, 'TiendaV4Page', '1');
  const caller = { pageName: 'TiendaV4Page', PAGE_NAME: 'TiendaV4Page' };
  expect(push.mock.calls).toEqual([['ProductosV4Page', { ...expected, ...caller }]]);
});
