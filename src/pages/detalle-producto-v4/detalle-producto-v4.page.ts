import { Component, computed, effect, inject, input, type OnInit, signal, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { FeatureFlags } from '@services/foundation/constants';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider } from '@services/shop/chain';
import { showBtnWhatsapp } from '@services/shop/chat-button';
import { AttrRibbonComponent } from '@ui-kit/components/attr-ribbon/attr-ribbon.component';
import { AttrRibbonExtraComponent } from '@ui-kit/components/attr-ribbon-extra/attr-ribbon-extra.component';
import { BannerInformacionComponent } from '@ui-kit/components/banner-informacion/banner-informacion.component';
import { CartButtonComponent } from '@ui-kit/components/cart-button/cart-button.component';
import { CustomPagerLineComponent } from '@ui-kit/components/custom-pager-line/custom-pager-line.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PriceBlockComponent } from '@ui-kit/components/price-block/price-block.component';
import { ProductFeaturesComponent } from '@ui-kit/components/product-features/product-features.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { BuiltImageUrlPipe } from '@ui-kit/pipes/built-image-url.pipe';
import { OfferRibbonPipe } from '@ui-kit/pipes/offer-ribbon.pipe';
import { ProductImagePipe } from '@ui-kit/pipes/product-image.pipe';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { Heart } from './heart';
import { InstalmentsComponent } from './instalments.component';
import type { ProductDetailNavParams } from './params';
import { ProductContentComponent } from './product-content.component';
import { ProductDetail } from './product-detail';
import { MarkedSize } from './marked-size';
import { SizeChoiceComponent } from './size-choice.component';
import { StoreSizesComponent } from './store-sizes.component';

/** Shows one product, with its sizes, the button to buy it, and the heart for favourites. */
@Component({
  selector: 'page-detalle-producto-v4',
  imports: [
    IonContent,
    AttrRibbonComponent,
    AttrRibbonExtraComponent,
    BannerInformacionComponent,
    BuiltImageUrlPipe,
    CartButtonComponent,
    CustomPagerLineComponent,
    IconComponent,
    InstalmentsComponent,
    LoadStateComponent,
    OfferRibbonPipe,
    PageHeaderComponent,
    PriceBlockComponent,
    ProductContentComponent,
    ProductFeaturesComponent,
    ProductImagePipe,
    PullRefreshComponent,
    SafeHtmlPipe,
    SizeChoiceComponent,
    StoreSizesComponent,
    TranslatePipe,
  ],
  providers: [ProductDetail, Heart, MarkedSize],
  templateUrl: './detalle-producto-v4.page.html',
  styleUrl: './detalle-producto-v4.page.css',
})
export class DetalleProductoV4Page implements OnInit {
  readonly params = input<ProductDetailNavParams>({});

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly page = thisPage();
  private readonly translate = inject(TranslateProvider);
  private readonly chain = inject(ChainProvider);
  protected readonly detail = inject(ProductDetail);
  protected readonly heart = inject(Heart);

  private readonly inView = signal(false);
  protected readonly positionSlide = signal(0);
  protected readonly hasHeart = FeatureFlags.favoritos;
  protected readonly inStore = computed(() => this.params().modoTienda === true);

  constructor() {
    effect(() => {
      if (this.detail.state() === 'missing' && this.inView()) untracked(() => void this.leaveMissing());
    });
    effect(() => {
      const ready = this.detail.product() && (this.heart.known() || !this.hasHeart);
      if (ready) untracked(() => this.detail.suggest(this.heart.liked()));
    });
  }

  ngOnInit(): void {
    void this.load();
  }

  ionViewWillEnter(): void {
    this.inView.set(true);
    showBtnWhatsapp();
    // The favourites, or the user, may have changed on another page.
    if (this.heart.known()) void this.heart.check();
    this.chain.returnTo(this.detail.storeId);
  }
  ionViewWillLeave(): void {
    this.inView.set(false);
  }

  protected readonly load = () => Promise.all([this.detail.open(this.params()), this.hasHeart && this.heart.check()]);

  private async leaveMissing(): Promise<void> {
    const place = this.inStore() ? '-modo-tienda' : '';
    const text = (key: string) => this.translate.instant(key + place);
    await this.alerts.accept(text('producto-no-encontrado'), text('lo-sentimos-no-encontramos-este-producto'));
    if (this.inView()) await this.page.back();
  }
}
