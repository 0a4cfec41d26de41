import { inject, Injectable } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { AppsflyerProvider } from '@services/foundation/appsflyer';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { getCountItems } from '@services/foundation/values';
import { ProductTrails } from '@services/shop/product-trails';
import { getPrecioOferta } from '@services/shop/catalogue';
import { OpenCartProvider } from '@services/shop/open-cart';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { firstValueFrom } from 'rxjs';
import { ProductDetail } from './product-detail';

/** Adds the marked size to the cart, or shows which stores have it. */
@Injectable()
export class Purchase {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly analytics = inject(AppsflyerProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly detail = inject(ProductDetail);
  private readonly haptics = inject(TapticEngineProvider);
  private readonly trails = inject(ProductTrails);
  private readonly navigation = inject(NavigationProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  async addToCart(): Promise<void> {
    const sku = this.chosenSku();
    const cart = sku && (await this.servers.ask(() => this.add(sku)));
    if (!cart) return;
    this.remember(sku, cart);
    this.haptics.impact();
    const added = this.translate.instant('se-ha-añadido-un-producto-a-tu-carrito');
    if (await this.alerts.either(added, 'ir-al-carrito', 'seguir-comprando')) {
      await this.stack.push('CarritoV4Page');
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

  private async add({ uniqueID: productId, partNumber }: CatalogEntryView): Promise<Order> {
    const { storeId } = this.detail;
    const line = { quantity: '1', productId, partNumber };
    const piecesIn = (cart: Order | null) =>
      getCountItems({ orderItem: cart?.orderItem?.filter((each) => each.productId === productId) });
    const before = await this.cart.known(storeId);
    try {
      return await firstValueFrom(this.api.addOrderItem([line]));
    } catch (failure) {
      // If the session had ended, the user is a guest now, and the product goes into the guest's cart.
      if (await this.sessionEnd.handle(failure)) return firstValueFrom(this.api.addOrderItem([line]));
      // Perhaps the product was added and only the response got lost. Then the cart has one piece more than before.
      const cart = await this.cart.read(storeId).catch(() => null);
      if (cart && before !== undefined && piecesIn(cart) > piecesIn(before)) return cart;
      throw failure;
    }
  }

  private remember(sku: CatalogEntryView, cart: Order): void {
    const trail = this.detail.trail();
    void this.cart.keep(cart, this.detail.storeId);
    if (trail) void this.trails.setBreadCrumbByOrderItem(trail, this.detail.product()!.uniqueID);
    this.analytics.trackAddToCart({
      af_content_id: [sku.uniqueID],
      af_content_type: trail,
      af_price: [getPrecioOferta(sku)],
      af_quantity: [1],
    });
  }
}
