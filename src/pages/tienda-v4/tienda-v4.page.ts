import { NgTemplateOutlet } from '@angular/common';
import { ApplicationRef, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Analytics } from '@platform/analytics';
import { Device } from '@platform/device';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import type { Attraction, Noticia } from '@services/api/records/content';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { Departments } from '@services/shop/departments';
import { mainChain } from '@services/foundation/chains';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider, type PushNavigationRequest } from '@services/foundation/global-vars';
import { FIRST_PRODUCTS, goResultsFromSearch } from '@services/shop/product-search';
import { LoaderProvider } from '@services/foundation/loader';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { BannerInformacionComponent } from '@ui-kit/components/banner-informacion/banner-informacion.component';
import { CartButtonComponent } from '@ui-kit/components/cart-button/cart-button.component';
import { CustomPagerLineComponent } from '@ui-kit/components/custom-pager-line/custom-pager-line.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { SearchBarComponent } from '@ui-kit/components/search-bar/search-bar.component';
import { SliderMultipleComponent } from '@ui-kit/components/slider-multiple/slider-multiple.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { HomeContent } from './home-content';
import { wasFar } from './modo-tienda/last-visit';
import { ModoTiendaComponent } from './modo-tienda/modo-tienda.component';
import { showBtnWhatsapp } from '@services/shop/chat-button';

/** The home page of the chosen chain, with banners, departments, news and the search. */
@Component({
  selector: 'page-tienda-v4',
  imports: [
    IonContent,
    NgTemplateOutlet,
    BannerInformacionComponent,
    CartButtonComponent,
    CustomPagerLineComponent,
    IconComponent,
    LoadStateComponent,
    ModoTiendaComponent,
    PageHeaderComponent,
    SearchBarComponent,
    SliderMultipleComponent,
    TranslatePipe,
  ],
  providers: [HomeContent],
  templateUrl: './tienda-v4.page.html',
  styleUrl: './tienda-v4.page.css',
})
export class TiendaV4Page {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly analytics = inject(Analytics);
  private readonly app = inject(ApplicationRef);
  private readonly departments = inject(Departments);
  private readonly device = inject(Device);
  protected readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  protected readonly content = inject(HomeContent);

  /** The page that a push message or a link has asked for. It is opened as soon as the home page is visible. */
  private goTo: PushNavigationRequest | null = null;

  protected readonly positionSlide = signal(0);
  protected readonly showSearchBar = signal(false);
  protected readonly modoTienda = computed(
    () => this.translate.isActive('activar-modo-tienda') && !wasFar(this.globalVars.storeId),
  );
  protected readonly sliderOptions = { slidesPerView: 1.5, spaceBetween: 22 };

  constructor() {
    this.chain.switchTo((this.chain.chosen ?? this.chain.current() ?? mainChain).storeId);
    keepToChain();
    this.device.statusBar('default');
    if (this.globalVars.propParamsPush?.goTo) {
      this.goTo = this.globalVars.propParamsPush;
      this.globalVars.propParamsPush = null;
    }
  }

  ionViewWillEnter(): void {
    this.globalVars.origenPage = 'TiendaV4Page';
    this.analytics.setScreenName('Home');
    showBtnWhatsapp();

    let load = this.globalVars.reloadContent || this.content.outdated();
    this.globalVars.reloadContent = false;
    this.translate.load().subscribe(() => {
      this.globalVars.ventaEnLinea = this.translate.setting('venta-en-linea');
      this.globalVars.catalogId = this.translate.instant(`catalogId-${this.globalVars.storeId}`);
      if (load) void this.content.load();
      load = false;
    });
  }

  ionViewWillLeave(): void {
    this.showSearchBar.set(false);
  }

  ionViewDidEnter(): void {
    this.globalVars.heightTabs = document.querySelector<HTMLElement>('.tabs')?.offsetHeight ?? 0;

    if (!this.goTo) return;
    const { goTo, data } = this.goTo;
    this.goTo = null;
    void this.stack.push(goTo!, data);
  }

  protected openSearch(): void {
    this.showSearchBar.set(true);
    this.app.tick(); // iPhones show the keyboard only if the field has the focus before the tap is over
  }

  protected ionSlideTap({ action, noticia }: Attraction): void {
    switch (action?.tipo) {
      case AppConstants.BANNER_ACTION_CATEGORY:
        void this.openProducts(action.category_child || action.category || action.category_top);
        break;
      case AppConstants.BANNER_ACTION_SEARCH:
        goResultsFromSearch(
          { type: 'keyword', item: { term: action.open_search ?? '' } },
          this.stack,
          'TiendaV4Page',
          this.globalVars.storeId!,
        );
        break;
      case AppConstants.BANNER_ACTION_NEWS:
        void this.stack.push('NoticiaV4Page', { noticia });
    }
  }

  protected async categoriaSelected(entry: CatalogGroupView): Promise<void> {
    await this.loader.createAndPresent();
    const categoria = await this.departments.find(entry.uniqueID);
    await this.loader.dismiss();
    if (!categoria) {
      const [title, message] = ['tienda', 'categorias-no-encontradas'].map((key) => this.translate.instant(key));
      return this.alerts.accept(title, message);
    }
    if (!categoria.catalogGroupView?.length) return this.openProducts(categoria.uniqueID);
    await this.stack.push('CategoriasV4Page', { categoria, PAGE_NAME: 'TiendaV4Page' });
  }

  private async openProducts(id?: string): Promise<void> {
    await this.stack.push('ProductosV4Page', { id, PAGE_NAME: 'TiendaV4Page', paramsProductos: FIRST_PRODUCTS });
  }

  protected noticiaSelected(noticia: Noticia): void {
    void this.stack.push('NoticiaV4Page', { noticia });
  }
  protected verTodoNoticias(): void {
    void this.stack.push('NoticiasV4Page', { ubicacion: this.chain.current()?.ubicacion });
  }
}
