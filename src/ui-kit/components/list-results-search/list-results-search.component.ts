/*
 * Turns the two answers of the suggestion service into titled groups of buttons and emits the
 * entry that the user picks. `groups` is computed again when an answer or the typed text changes;
 * `entriesOf` selects the categories and brands, and `markMatch` splits each text so that the
 * template can make the match bold. With no groups, the template says that nothing matches, but
 * only once `loaded` is truthy.
 */
import { Component, computed, input, output } from '@angular/core';
import type { KeywordSuggestions, Suggestions } from '@services/api/records/catalogue';
import type { SearchSelection } from '@services/shop/product-search';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { entriesOf, markMatch, type SuggestionEntry } from './suggestions';

/** The suggestions of the search bar: words, categories and brands. */
@Component({
  selector: 'list-results-search',
  imports: [TranslatePipe],
  template: `@for (group of groups(); track group.title) {
      <h2 class="ignore-element-outside">{{ group.title | translate }}</h2>
      @for (row of group.rows; track $index) {
        <button
          class="ignore-element-outside"
          [class.btn-list-search]="group.type === 'brand'"
          (click)="choose(group.type, row.entry)"
        >
          <span
            >{{ row.before }}<b>{{ row.match }}</b
            >{{ row.after }}</span
          >
        </button>
      }
    } @empty {
      @if (loaded()) {
        <p class="sub ignore-element-outside" role="status">Sin sugerencias para “{{ searchString().trim() }}”</p>
      }
    }`,
  styleUrl: './list-results-search.component.css',
})
export class ListResultsSearchComponent {
  readonly keywordSuggest = input<KeywordSuggestions>();
  /**
   * Holds categories and brands in one answer; `entriesOf` tells them apart by their identifier.
   */
  readonly categoryBrandSuggest = input<Suggestions>();
  readonly searchString = input('');
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onClick = output<SearchSelection>();

  protected readonly groups = computed(() => {
    const typed = this.searchString();
    // Keeps the whole entry beside its split text, because `choose` emits the entry. `markMatch`
    // tries four spellings while `entriesOf` ignores case, so a name such as "TeNiS" is listed for
    // "tenis" without a bold part.
    const rows = (entries: SuggestionEntry[], field: 'term' | 'fullPath' | 'name') =>
      entries.map((entry) => ({ entry, ...markMatch(entry[field] ?? '', typed) }));
    // The order here is the order on the screen. Words come unfiltered from the first view of
    // their answer. A category is selected by its name but shown by its full path. The template
    // tracks groups by title, so titles must differ.
    const groups = [
      {
        type: 'keyword' as const,
        title: 'palabras-sugeridas',
        rows: rows(this.keywordSuggest()?.suggestionView?.[0]?.entry ?? [], 'term'),
      },
      {
        type: 'category' as const,
        title: 'categorias',
        rows: rows(entriesOf(this.categoryBrandSuggest(), 'Category', typed), 'fullPath'),
      },
      {
        type: 'brand' as const,
        title: 'marcas',
        rows: rows(entriesOf(this.categoryBrandSuggest(), 'Brand', typed), 'name'),
      },
    ];
    // An empty group would leave a heading without rows, and would keep the template from reaching
    // its "no suggestions" branch.
    return groups.filter((group) => group.rows.length);
  });

  /** The suggestions have loaded: if there are no groups then, nothing matches. */
  protected readonly loaded = computed(
    () =>
      this.searchString().trim() &&
      (this.keywordSuggest()?.suggestionView ?? this.categoryBrandSuggest()?.suggestionView),
  );

  /**
   * The cast is needed because the compiler can't see that `type` and `item` belong together. The
   * template ensures it by taking both from the same group.
   */
  protected choose(type: SearchSelection['type'], item: SuggestionEntry): void {
    this.onClick.emit({ type, item } as SearchSelection);
  }
}
