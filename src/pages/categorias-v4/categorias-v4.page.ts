import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Analytics } from '@platform/analytics';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { FIRST_PRODUCTS } from '@services/shop/product-search';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { walkable } from './category-tree';

export interface CategoriasNavParams {
  /** A department with all the categories below it. */
  categoria?: CatalogGroupView;
  PAGE_NAME?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    CategoriasV4Page: CategoriasNavParams;
  }
}

/** Leads through the categories of a department, level by level, to the products of a category. */
@Component({
  selector: 'page-categorias-v4',
  imports: [IonContent, IconComponent, PageHeaderComponent],
  templateUrl: './categorias-v4.page.html',
  styleUrl: './categorias-v4.page.css',
})
export class CategoriasV4Page implements OnInit {
  readonly params = input<CategoriasNavParams>({});

  private readonly analytics = inject(Analytics);
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly page = thisPage();
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  protected readonly cover = computed(() => `url(${this.chain.current()?.departments})`);
  /** The categories from the department down to the one on the screen. */
  protected readonly path = signal<CatalogGroupView[]>([]);
  /** The direction of the last step, for the animation. */
  protected readonly moved = signal<'down' | 'up' | null>(null);

  constructor() {
    keepToChain();
    // The phone's button goes back through the categories. The arrow at the top leaves them at once.
    this.page.onBack((byPhone) => (byPhone && this.path().length > 1 ? this.onClickBtnBack() : this.page.back()));
  }
  ngOnInit(): void {
    const { categoria } = this.params();
    if (categoria) this.path.set([walkable(categoria, this.translate.instant('todos'))]);
    this.navigation.prepare('ProductosV4Page');
  }
  ionViewWillEnter(): void {
    this.analytics.setScreenName('Categorías');
    const { returnCategoria } = this.globalVars;
    if (returnCategoria) this.up(returnCategoria);
    this.globalVars.returnCategoria = this.globalVars.origenPage = null;
  }

  protected async onClickBtnCategoria(category: CatalogGroupView): Promise<void> {
    if (category.catalogGroupView?.length) {
      this.moved.set('down');
      this.path.update((path) => [...path, category]);
      return;
    }
    this.globalVars.categorias = [...this.path(), category];
    this.globalVars.origenPage = 'CategoriasV4Page';
    await this.stack.push('ProductosV4Page', {
      id: category.uniqueID,
      PAGE_NAME: 'SubcategoriaPage',
      paramsProductos: { ...FIRST_PRODUCTS, orderBy: this.translate.setting('order-by-categorias-default') ?? '' },
    });
  }

  protected onClickBtnBack(): void {
    this.up(this.path().at(-2)!);
  }

  private up(category: CatalogGroupView): void {
    const last = this.path().findLastIndex(({ uniqueID }) => uniqueID === category.uniqueID);
    if (last < 0 || last === this.path().length - 1) return;
    this.moved.set('up');
    this.path.update((path) => path.slice(0, last + 1));
  }
}
