import { Component, computed, inject, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Order } from '@services/api/records/cart';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider, keepToChain } from '@services/shop/chain';
import { imageOperations } from '@services/shop/images';
import { SessionEnd } from '@services/shop/session-end';
import { BlockNoticiasComponent } from '@ui-kit/components/block-noticias/block-noticias.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PullRefreshComponent } from '@ui-kit/components/pull-refresh/pull-refresh.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { PersonFormatPipe } from '@ui-kit/pipes/person-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { LatestOrders } from './latest-orders';
import { Wallet } from './wallet';

/** The account page: the customer, their cards and latest orders, and a menu for changing their data. */
@Component({
  selector: 'page-mi-cuenta',
  imports: [
    IonContent,
    BlockNoticiasComponent,
    CardMaskPipe,
    IconComponent,
    LoadStateComponent,
    PageHeaderComponent,
    PersonFormatPipe,
    PullRefreshComponent,
    TranslatePipe,
  ],
  providers: [LatestOrders, Wallet],
  templateUrl: './mi-cuenta.page.html',
  styleUrl: './mi-cuenta.page.css',
})
export class MiCuentaPage implements OnInit {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly chain = inject(ChainProvider);
  protected readonly globalVars = inject(GlobalVarsProvider);
  private readonly images = imageOperations();
  private readonly navigation = inject(NavigationProvider);
  private readonly page = thisPage();
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  protected readonly orders = inject(LatestOrders);
  protected readonly wallet = inject(Wallet);

  protected readonly portrait = computed(() => this.images.getImgPerfil(this.globalVars.personWebApp));
  private inView = false;
  /** Whether to offer a club card as soon as the page is visible. */
  private offersCard = false;

  protected readonly doRefreshMiCuenta = () => this.load(true);

  constructor() {
    keepToChain();
  }
  ngOnInit(): void {
    void this.load();
  }

  async ionViewDidEnter(): Promise<void> {
    this.inView = true;
    this.globalVars.viewCtrlMiCuenta = await this.page.view();
    this.offerCard();
  }
  ionViewWillLeave(): void {
    this.inView = false;
  }

  protected async load(reload = false): Promise<void> {
    const club = this.wallet.loadClub();
    const failures = await this.orders.load(reload);
    for (const failure of failures) if (await this.sessionEnd.handle(failure)) return;
    this.offersCard = (await club) && this.wallet.isWithoutCard();
    this.offerCard();
  }

  private offerCard(): void {
    if (!this.inView || !this.offersCard) return;
    this.offersCard = false;
    void this.wallet.offer('registrarme');
  }

  protected async openMenu(event: Event): Promise<void> {
    const { data } = await this.navigation.openPopover('MenuConfiguracionPage', undefined, { event });
    if (data === 'logout') await this.logout();
    else if (data) await this.stack.push(data);
  }

  protected verTodoHistorial(): void {
    void this.stack.push('OrdersPage');
  }

  /** Opens the order, and switches the whole app to its chain. */
  protected itemEventHistorial(order: Order): void {
    void this.stack.push('OrdenPage', { order }, { opening: () => this.chain.follow(order.storeUniqueID) });
  }

  private async logout(): Promise<void> {
    const text = (key: string) => this.translate.instant(key);
    const question = [text('cerrar-sesion'), text('se-va-cerrar-sesion-desea-continuar')] as const;
    if ((await this.alerts.cancelOk(...question)) !== SIMPLE_ALERT_OK) return;
    await this.sessionEnd.cerrarSesion();
  }
}
