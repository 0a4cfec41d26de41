import { inject, Injectable } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { ProductTrails } from '@services/shop/product-trails';
import { getPrecioOferta } from '@services/shop/catalogue';
import { OpenCartProvider } from '@services/shop/open-cart';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { ProductDetail } from './product-detail';

interface Added {
  /** Tells the customer that this isn't the cart that they had, because their session had ended. */
  newCart?: string;
}

/** Adds the marked size to the cart, or shows which stores have it. */
@Injectable()
export class MarkedSize {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly detail = inject(ProductDetail);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly trails = inject(ProductTrails);
  private readonly navigation = inject(NavigationProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly translate = inject(TranslateProvider);

  async addToCart(): Promise<void> {
    const sku = this.chosenSku();
    const added = sku && (await this.servers.ask(() => this.add(sku)));
    if (!added) return;
    this.remember(sku);
    // A message may have led to the other chain, whose cart this isn't.
    if (String(this.globalVars.storeId) !== String(this.detail.storeId)) return;
    this.haptics.impact();
    const { newCart } = added;
    const title = newCart ? 'Tu sesión terminó' : this.translate.instant('se-ha-añadido-un-producto-a-tu-carrito');
    if (await this.alerts.either(title, 'ir-al-carrito', 'seguir-comprando', newCart)) {
      // A message may have opened another page meanwhile, on a new stack.
      await PageStack.inView()?.push('CarritoV4Page');
    }
  }

  showStores(): void {
    const producto = this.chosenSku();
    if (producto) void this.navigation.openModal('DisponibilidadTiendasPage', { producto });
  }

  /** Returns the marked size. If there is none, asks the user to choose one. */
  private chosenSku(): CatalogEntryView | null {
    const size = this.detail.marked();
    if (size) return this.detail.skuOf(size);
    void this.alerts.accept('', this.translate.instant('favor-de-elegir-talla-para-continuar'));
    return null;
  }

  private async add({ uniqueID: productId, partNumber }: CatalogEntryView): Promise<Added> {
    const { storeId } = this.detail;
    const { logged } = this.globalVars;
    const losesCart = await this.sessionEnd.losesCart();
    const addLine = () =>
      this.cart.change(this.api.addOrderItem([{ quantity: '1', productId, partNumber }], null, storeId), storeId);
    try {
      await addLine();
      return {};
    } catch (failure) {
      if (!(await this.sessionEnd.handle(failure, { keepPage: true }))) throw failure;
      // The session had ended, so the user is a guest now, and the product goes into the guest's cart.
      await addLine();
      const text = 'El producto está en un carrito nuevo, sin lo que tenías antes.';
      return { newCart: logged ? `${text} Entra a tu cuenta para verlo.` : losesCart ? text : undefined };
    }
  }

  private remember(sku: CatalogEntryView): void {
    const trail = this.detail.trail();
    if (trail) void this.trails.setBreadCrumbByOrderItem(trail, this.detail.product()!.uniqueID);
    this.analytics.trackAddToCart({
      af_content_id: [sku.uniqueID],
      af_content_type: trail,
      af_price: [getPrecioOferta(sku)],
      af_quantity: [1],
    });
  }
}
