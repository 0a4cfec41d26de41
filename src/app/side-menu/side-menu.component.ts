/*
 * Shows the side menu as a row of slides: the menu itself, then one slide for each category. The
 * entries offered come from MenuItems, and their references decide which action each one gets.
 * Opening a page goes through one method that closes the menu before it pushes, while categories
 * with children only move to another slide. The slide number is the shared state: the buttons, the
 * phone's back button and a change of chain all act on it.
 */
import { afterNextRender, Component, computed, ElementRef, inject, Injector, linkedSignal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import type { BackButtonEvent } from '@ionic/core';
import { Dialer } from '@platform/dialer';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { ChainProvider } from '@services/shop/chain';
import { CodeScanner } from '@services/shop/code-scanner';
import { chains } from '@services/foundation/chains';
import { Departments } from '@services/shop/departments';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { FIRST_PRODUCTS } from '@services/shop/product-search';
import { type OpeningArguments, PageStack } from '@services/foundation/navigation';
import { LegalNotices } from '@services/shop/legal-notices';
import { SideMenu } from '@services/foundation/overlays';
import type { PageName } from '@services/foundation/page-names';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { TranslateProvider } from '@services/foundation/translate';
import { getNombreCompleto } from '@services/foundation/values';
import { QrLanding } from '@services/shop/qr-landing';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import type { IconName } from '@ui-kit/components/icon/icons';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { MenuItems } from './menu-items';
import { menuOpening } from './menu-opening';

interface Entry {
  icon: IconName;
  text: string;
  open: () => void;
  hasSubmenu?: boolean;
}

@Component({
  selector: 'side-menu',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './side-menu.component.html',
  styleUrl: './side-menu.component.css',
  host: { '(document:ionBackButton)': 'onBackButton($event)' },
})
export class SideMenuComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly injector = inject(Injector);
  protected readonly menu = inject(SideMenu);
  protected readonly departments = inject(Departments);
  private readonly dialer = inject(Dialer);
  protected readonly chain = inject(ChainProvider);
  protected readonly chains = chains;
  private readonly config = inject(AppConfigProvider);
  private readonly qrLanding = inject(QrLanding);
  private readonly servers = inject(Servers);
  private readonly storeTabs = inject(StoreTabsProvider);
  private readonly translate = inject(TranslateProvider);
  protected readonly legal = inject(LegalNotices);
  private readonly codeScanner = inject(CodeScanner);
  private readonly items = inject(MenuItems);
  protected readonly globalVars = inject(GlobalVarsProvider);

  /** 0 is the menu, 1 the first category. Back to 0 when the chain changes or the slide no longer exists. */
  protected readonly slide = linkedSignal<{ chain: unknown; slides: number }, number>({
    // A new object comes out whenever the store or the number of categories changes, which makes
    // the slide be worked out again.
    source: () => ({ chain: this.globalVars.storeId, slides: this.departments.slidesCategories().length }),
    // With 2 categories, slide 2 is the last one and is kept, while slide 3 goes back to 0. The
    // ids are compared as strings, so that 1 and "1" count as the same chain.
    computation: (now, before) =>
      before && String(before.source.chain) === String(now.chain) && before.value <= now.slides ? before.value : 0,
  });
  protected readonly name = computed(() => getNombreCompleto(this.globalVars.person));
  /**
   * The first letters of the first two words: "Ana Maria Lopez" gives "AM". An empty name gives an
   * empty text, since join() turns a missing letter into nothing.
   */
  protected readonly initials = computed(() =>
    this.name()
      .split(' ')
      .slice(0, 2)
      .map((word) => word[0])
      .join(''),
  );

  /**
   * The keys are the references that the menu's entries carry. A new kind of entry needs a line
   * here before it can appear.
   */
  private readonly kinds: Record<string, Entry> = {
    '16': { icon: 'shirt', text: 'departamentos', open: () => this.btnClickCategorias(), hasSubmenu: true },
    '17': { icon: 'qr', text: 'escanear-codigo-qr', open: () => this.btnClickEscanearQr() },
    '2': { icon: 'pin', text: 'mapa-de-sucursales', open: () => this.btnClickSucursales() },
    '10': { icon: 'heart', text: 'favoritos', open: () => this.btnClickFavoritos() },
    '12': { icon: 'tag', text: 'mis-cupones', open: () => this.btnClickMisCupones() },
  };
  /**
   * Keeps the order of the loaded entries and leaves out those whose reference has no action here.
   */
  protected readonly entries = computed(() =>
    this.items.pages().flatMap((item) => (this.kinds[item.referencia] ? [this.kinds[item.referencia]] : [])),
  );

  /**
   * Version 1.2.3 in a mode called TEST reads "v1.2.3 TEST"; in PROD the mode is left out.
   */
  protected readonly version = computed(() => {
    const mode = this.config.env.mode;
    return `v${this.globalVars.versionApp ?? ''} ${mode === 'PROD' ? '' : mode}`;
  });

  constructor() {
    // This has to stay in the constructor or a field, because inject() works only while the
    // component is being created. A menu uses the animation by having "overlay" as its type.
    inject(MenuController).registerAnimation('overlay', menuOpening);
  }

  protected async btnClickCategorias(): Promise<void> {
    // The store's home loads them, but another page may have switched the chain since then.
    const known = this.departments.slidesCategories().length > 0;
    // An undefined answer ends this without a slide or an alert. The alert about missing
    // categories is for a load that went through but found none.
    if (!known && (await this.servers.ask(() => this.departments.load())) === undefined) return;
    if (this.departments.slidesCategories().length) this.show(1);
    else void this.alerts.accept(this.translate.instant('tienda'), this.translate.instant('categorias-no-encontradas'));
  }
  protected async btnClickEscanearQr(): Promise<void> {
    await this.menu.close();
    // The callback hands the code back unchanged, so any code is accepted as it is. A null result
    // means that there is nothing to open.
    const text = await this.codeScanner.read((code) => code);
    if (text !== null) await this.qrLanding.landBrowser(text);
  }
  protected btnClickSucursales(): Promise<void> {
    return this.push('SucursalesPage');
  }
  protected btnClickFavoritos(): Promise<void> {
    return this.push('FavoritosPage');
  }
  protected btnClickMisCupones(): Promise<void> {
    return this.push('PromotionCodesPage');
  }
  protected verMiCuenta(): Promise<void> {
    return this.push('MiCuentaPage');
  }

  protected async cambiarTienda(storeId: string): Promise<void> {
    await this.menu.close();
    // Once this changes the store id, the slide falls back to 0, so the menu opens at its start
    // the next time.
    this.chain.switchTo(storeId);
    await this.storeTabs.showHome();
  }

  protected call(): void {
    this.dialer.call(this.translate.instant('telefono-800'));
  }

  protected onClickBtnCategoria(category: CatalogGroupView): void {
    // A category with children stays in the menu and shows its own slide. One without leads to its
    // products, and only then does the menu close.
    if (category.catalogGroupView?.length) return this.showSlideOf(category.uniqueID);
    void this.push('ProductosV4Page', {
      id: category.uniqueID,
      PAGE_NAME: 'SubcategoriaPage',
      paramsProductos: FIRST_PRODUCTS,
    });
  }
  protected onClickBtnBack(): void {
    // Slide 0 is the menu, so slide 3 shows the category at index 2.
    const category = this.departments.slidesCategories()[this.slide() - 1];
    // The parent may be a single id or a list of them. Wrapping and flattening gives the first id
    // in both cases, and undefined if there is none.
    const parent = [category?.parentCatalogGroupID].flat()[0];
    if (this.slide() === 1) this.show(0);
    else if (parent === '-1') this.show(1);
    else this.showSlideOf(parent);
  }

  /** The phone's back button first goes back through the slides, then closes the menu. */
  protected onBackButton(event: Event): void {
    // Ionic sends this event on each press and runs the registered handler with the highest
    // priority. Registering only while the menu is shown leaves the button to others the rest of
    // the time.
    const { register } = (event as BackButtonEvent).detail;
    // The priority is higher than Ionic's handler for the menu (99), which does nothing while the menu moves, and lower
    // than that of overlays (100).
    if (this.host.closest('ion-menu.show-menu'))
      register(99.5, () => (this.slide() > 0 ? this.onClickBtnBack() : void this.menu.close()));
  }

  private showSlideOf(id: string | undefined): void {
    // The category at index 2 is on slide 3. For an unknown id findIndex() gives -1, which makes
    // 0, so the person lands on the menu instead of an empty slide.
    this.show(1 + this.departments.slidesCategories().findIndex((category) => category.uniqueID === id));
  }

  private show(slide: number): void {
    // The slide is set first and the focus follows after the next render, because the button to
    // focus is looked up in the updated page. The injector is passed along since this runs outside
    // the component's creation.
    this.slide.set(slide);
    // Move the focus to the new slide, for users of a keyboard or a screen reader.
    afterNextRender(() => this.host.querySelector<HTMLElement>('.here button')?.focus({ preventScroll: true }), {
      injector: this.injector,
    });
  }

  /**
   * The page's name determines which options are accepted, so a wrong set of arguments fails to
   * compile.
   */
  private async push<P extends PageName>(page: P, ...options: OpeningArguments<P>): Promise<void> {
    // If the user opens a message in the meantime, this stack is closed, so that the page doesn't cover the message.
    const stack = PageStack.inView();
    await this.menu.close();
    // If no stack was in view, the menu just closes and no page opens.
    await stack?.push(page, ...options);
  }
}
