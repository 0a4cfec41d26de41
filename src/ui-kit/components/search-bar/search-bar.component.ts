import {
  afterNextRender,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { goResultsFromSearch, searchSuggestions, type SearchSelection } from '@services/shop/product-search';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { ListResultsSearchComponent } from '../list-results-search/list-results-search.component';
import { hideBtnWhatsapp, showBtnWhatsapp } from '@services/shop/chat-button';

/** The search over a page: a field with suggestions. It opens the product list. */
@Component({
  selector: 'search-bar',
  imports: [IconComponent, ListResultsSearchComponent, TranslatePipe],
  template: `<div class="panel">
    <form class="toolbar-searchbar" role="search" (submit)="onSearch($event)">
      <label>
        <app-icon name="search" small />
        <input
          #field
          type="search"
          enterkeyhint="search"
          autocomplete="off"
          [attr.aria-label]="'buscar-productos' | translate"
          [placeholder]="'buscar-productos' | translate"
          (input)="searchString.set(field.value)"
        />
        @if (searchString()) {
          <button class="tap" type="button" aria-label="Borrar" (click)="clear()">
            <app-icon name="close" small />
          </button>
        }
      </label>
      <button class="link" type="button" (click)="closed.emit()">{{ 'cancelar' | translate }}</button>
    </form>
    <list-results-search
      [keywordSuggest]="suggestions()?.keywordSuggest"
      [categoryBrandSuggest]="suggestions()?.categoryBrandSuggest"
      [searchString]="suggestions()?.term ?? ''"
      (onClick)="onClickResults($event)"
    />
  </div>`,
  styleUrl: './search-bar.component.css',
  host: {
    '(keydown.escape)': 'closed.emit()',
    // A tap on the dimmed page behind it closes the search
    '(click)': '$event.target === $event.currentTarget && closed.emit()',
  },
})
export class SearchBarComponent {
  /** The name of the page that shows it. */
  readonly pageName = input.required<string>();
  readonly closed = output<void>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly stack = inject(PageStack);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  protected readonly searchString = signal('');
  protected readonly suggestions = toSignal(searchSuggestions(toObservable(this.searchString)));

  constructor() {
    afterNextRender(() => this.field().nativeElement.focus());
    hideBtnWhatsapp();
    inject(NavigationProvider).prepare('ProductosV4Page');
    thisPage().onBack(() => this.closed.emit());
    const before = document.activeElement as HTMLElement | null;
    this.destroyRef.onDestroy(() => {
      before?.focus({ preventScroll: true });
      showBtnWhatsapp();
    });
  }

  protected clear(): void {
    const field = this.field().nativeElement;
    field.value = '';
    field.focus();
    this.searchString.set('');
  }

  protected onSearch(event: Event): void {
    event.preventDefault();
    const term = this.field().nativeElement.value.trim();
    if (term) this.onClickResults({ type: 'keyword', item: { term } });
  }

  protected onClickResults(selection: SearchSelection): void {
    this.field().nativeElement.blur();
    this.closed.emit();
    goResultsFromSearch(selection, this.stack, this.pageName(), this.globalVars.storeId!);
  }
}
