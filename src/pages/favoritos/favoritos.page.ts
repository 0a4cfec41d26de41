import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Noticia } from '@services/api/records/content';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { PageStack } from '@services/foundation/navigation';
import { Toasts } from '@services/foundation/toasts';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { getCustomImg } from '@services/shop/images';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { IonImgLoaderComponent } from '@ui-kit/components/img-loader/img-loader.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ProductLineComponent } from '@ui-kit/components/product-line/product-line.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { MouseDragDirective } from '@ui-kit/directives/mouse-drag.directive';
import { SwipeRowsDirective } from '@ui-kit/directives/swipe-rows.directive';
import { foldAway } from '@ui-kit/fold-away';
import { CartValuePipe } from '@ui-kit/pipes/cart-value.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { MarkedNews } from './marked-news';
import { type FavouriteProduct, FavouriteProducts } from './favourite-products';

/** The customer's favourites: products of both chains, and news. */
@Component({
  selector: 'page-favoritos',
  imports: [
    IonContent,
    CartValuePipe,
    IconComponent,
    IonImgLoaderComponent,
    LoadStateComponent,
    MouseDragDirective,
    PageHeaderComponent,
    ProductLineComponent,
    PullRefreshComponent,
    SwipeRowsDirective,
    TranslatePipe,
  ],
  providers: [MarkedNews, FavouriteProducts],
  templateUrl: './favoritos.page.html',
  styleUrl: './favoritos.page.css',
})
export class FavoritosPage {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly chain = inject(ChainProvider);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly toasts = inject(Toasts);
  private readonly translate = inject(TranslateProvider);
  protected readonly products = inject(FavouriteProducts);
  protected readonly news = inject(MarkedNews);

  protected readonly segment = signal<'productos' | 'noticias'>('productos');
  protected readonly picture = getCustomImg;

  protected readonly reload = () => Promise.all([this.loadProducts(true), this.news.load()]);

  constructor() {
    keepToChain();
  }
  /** Also after a visit to a product or an article, where the customer may have tapped the heart. */
  ionViewWillEnter(): void {
    void this.reload();
  }

  protected async loadProducts(again = false): Promise<void> {
    const [failure] = await this.products.load(again);
    // If the session has ended, trying again wouldn't help.
    await this.sessionEnd.handle(failure);
  }

  /** Opens the product, and switches the whole app to its chain. */
  protected async onClickVerProducto({ chain: { storeId }, entry }: FavouriteProduct): Promise<void> {
    const id = entry.parentCatalogEntryID;
    const opening = () => this.chain.follow(storeId);
    await this.stack.push('DetalleProductoV4Page', { id, known: entry }, { opening });
  }

  protected async onClickEliminarProducto(product: FavouriteProduct, row: HTMLElement): Promise<void> {
    const text = (key: string) => this.translate.instant(key);
    const question = [text('borrar-producto-wishlist'), text('mensaje-borrar-producto-wishlist')] as const;
    if ((await this.alerts.cancelOk(...question)) !== SIMPLE_ALERT_OK) return;
    if (!(await this.servers.ask(() => this.products.remove(product)))) return;
    void this.alerts.accept(text('titulo-producto-elimando-wishlist'), text('mensaje-producto-eliminado-wishlist'));
    await foldAway(row);
    this.products.drop(product);
  }

  protected verNoticia(noticia: Noticia): void {
    void this.stack.push('NoticiaV4Page', { noticia });
  }

  protected async eliminarNoticia(noticia: Noticia, row: HTMLElement): Promise<void> {
    if (!(await this.servers.ask(() => this.news.remove(noticia)))) return;
    this.haptics.impact();
    this.toasts.show(this.translate.instant('noticia-eliminada-de-favoritos'));
    await foldAway(row);
    this.news.drop(noticia);
  }
}
