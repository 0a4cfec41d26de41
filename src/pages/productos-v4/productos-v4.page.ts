import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Analytics } from '@platform/analytics';
import type {
  CatalogEntryView,
  CatalogGroupView,
  FacetView,
  ProductListQuery,
  ProductsAnswer,
} from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { isValid } from '@services/foundation/values';
import { keepToChain } from '@services/shop/chain';
import { getCategoryNameByBread } from '@services/shop/product-trails';
import { FIRST_PRODUCTS, type ProductListNavParams } from '@services/shop/product-search';
import { CountBadgeComponent } from '@ui-kit/components/count-badge/count-badge.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { type ListPage, PagedList } from '@ui-kit/paged-list';
import { defaultIfEmpty, EMPTY, firstValueFrom, map, type Observable } from 'rxjs';
import { keepChosen } from './keep-chosen';
import { ProductGridComponent } from './product-grid.component';

declare module '@services/foundation/navigation' {
  interface PageParams {
    ProductosV4Page: ProductListNavParams;
  }
}

type Trail = NonNullable<ProductsAnswer['breadCrumbTrailEntryView']>;

/** The search term for all products, used to show everything from one brand. */
const EVERYTHING = '*';

/** Lists the products of a category or of a search, twenty at a time. */
@Component({
  selector: 'page-productos-v4',
  imports: [
    IonContent,
    CountBadgeComponent,
    IconComponent,
    ListEndComponent,
    PageHeaderComponent,
    ProductGridComponent,
  ],
  templateUrl: './productos-v4.page.html',
  styleUrl: './productos-v4.page.css',
})
export class ProductosV4Page implements OnInit {
  readonly params = input<ProductListNavParams>({});

  private readonly analytics = inject(Analytics);
  private readonly api = inject(ApiResourcesProvider);
  private readonly appsflyer = inject(AppsflyerProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly stack = inject(PageStack);
  private readonly content = viewChild.required(IonContent);
  private readonly path = viewChild<ElementRef<HTMLElement>>('path');

  /** The categories that led to this one, if the user has come from the page with the categories. */
  protected readonly trail = this.globalVars.origenPage === 'CategoriasV4Page' ? [...this.globalVars.categorias] : [];
  /** The query with the user's filters, or null when none were set. */
  protected readonly filtered = signal<ProductListQuery | null>(null);
  private readonly query = computed(() => this.filtered() ?? { ...FIRST_PRODUCTS, ...this.params().paramsProductos });
  /** From the first page of the list: the path to its category, and the available filters. */
  private readonly place = signal<Trail>([]);
  private readonly facets = signal<FacetView[]>([]);

  protected readonly products = new PagedList((page) => this.load(page));
  protected readonly title = computed(() => {
    const { id, searchTerm } = this.params();
    if (isValid(id)) return this.place().at(-1)?.label;
    return searchTerm === EVERYTHING ? this.chosenBrands() : searchTerm;
  });
  protected readonly filterCount = computed(() => {
    const { facets = [], minPrice, maxPrice } = this.query();
    return facets.length + (minPrice || maxPrice ? 1 : 0);
  });
  /** If the filters have left no products, the user must still be able to change them. */
  protected readonly canFilter = computed(() => this.products.items().length > 0 || !!this.filtered());
  protected readonly loadingFirst = computed(
    () => this.products.state() === 'loading' && !this.products.items().length,
  );

  constructor() {
    keepToChain();
    // Scroll a long path to its end, which shows the current category.
    afterNextRender(() => this.path()?.nativeElement.scrollTo({ left: 9999 }));
  }
  ngOnInit(): void {
    void this.products.restart();
  }
  ionViewWillEnter(): void {
    this.globalVars.origenPage = 'ProductosV4Page';
    this.globalVars.returnCategoria = null;
    this.analytics.setScreenName('Listado de productos');
  }

  private load(pageNumber: number): Observable<ListPage<CatalogEntryView>> {
    return this.ask({ ...this.query(), pageNumber }).pipe(
      map((answer) => {
        if (pageNumber === 1) this.begin(answer);
        const items = answer.catalogEntryView ?? [];
        // The list ends with the first page that comes back empty.
        return { items, last: !items.length };
      }),
      defaultIfEmpty({ items: [], last: true }),
    );
  }
  private ask(query: ProductListQuery): Observable<ProductsAnswer> {
    const { id, searchTerm } = this.params();
    if (isValid(id)) return this.api.findProductsByCategory(String(id), query);
    return searchTerm ? this.api.findProductsBySearchTerm(searchTerm, query) : EMPTY;
  }
  /** Returns the title for a list of brands, or undefined until their names are known. */
  private chosenBrands(): string | undefined {
    const brands = this.facets().filter(({ name }) => name === 'ManufacturerName');
    return brands.length ? this.chosenOf(brands).join(', ') || 'Todos los productos' : undefined;
  }
  /** Returns the names of the filters that the list uses. */
  private chosenOf(facets: FacetView[]): string[] {
    const entries = facets.flatMap(({ entry = [] }) => entry);
    return entries.filter(({ value }) => this.query().facets?.includes(value)).map(({ label }) => label ?? '');
  }
  private begin({ catalogEntryView, facetView, breadCrumbTrailEntryView }: ProductsAnswer): void {
    this.navigation.prepare('DetalleProductoV4Page', 'FiltrosPage');
    this.place.set(breadCrumbTrailEntryView ?? []);
    if (facetView?.length) this.facets.update((before) => keepChosen(facetView, before, this.query().facets ?? []));

    const { id, searchTerm } = this.params();
    const af_content_list = this.appsflyer.catalogEntryViewToList(catalogEntryView);
    if (!isValid(id) && !this.filtered()) this.appsflyer.trackSearch({ af_search_string: searchTerm, af_content_list });
    this.appsflyer.trackListView({ af_content_type: '', af_content_list });
  }

  protected async filter(): Promise<void> {
    // The button isn't `disabled` meanwhile, because it would lose the focus.
    if (this.loadingFirst()) return;
    let facets = this.facets();
    const { data } = await this.navigation.openModal('FiltrosPage', {
      paramsProductos: this.query(),
      facetsProductos: facets,
      allFacets: async () => {
        const query = { ...this.params().paramsProductos, ...FIRST_PRODUCTS, facets: [] };
        const { facetView = [] } = await firstValueFrom(this.ask(query));
        if (facetView.length) facets = facetView;
        return facetView;
      },
    });
    if (!data) return;
    this.facets.set(facets); // If nothing is found, the customer can still change what they have chosen.
    this.filtered.set(data.paramsProductos);
    void this.content().scrollToTop();
    void this.products.restart();
  }

  protected open(product: CatalogEntryView): void {
    void this.stack.push('DetalleProductoV4Page', {
      id: product.uniqueID,
      known: product,
      asked: [[this.params().searchTerm ?? ''], ...this.facets().map((facet) => this.chosenOf([facet]))],
      breadCrumbTrailEntryView: getCategoryNameByBread(this.place()),
    });
  }

  /** Returns to one of the categories that led to this one. */
  protected backTo(category: CatalogGroupView): void {
    this.globalVars.returnCategoria = category;
    void this.stack.pop();
  }
}
