import { inject, Injectable } from '@angular/core';
import type { Order, OrderItem } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { TranslateProvider } from '@services/foundation/translate';
import { OpenCartProvider } from '@services/shop/open-cart';
import { firstValueFrom } from 'rxjs';
import { CartContent } from './cart-content';

/** Returns the lines that are missing from an order, or of which it has fewer pieces. */
const missingFrom = (order: Order | null, lines: OrderItem[]) =>
  lines.filter(({ productId, quantity }) => {
    const line = order?.orderItem?.find((each) => each.productId === productId);
    return !line || Number(line.quantity) < Number(quantity);
  });

/** Moves the lines and codes of a guest's cart to the account's cart when the guest signs in. */
@Injectable()
export class GuestCart {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly content = inject(CartContent);
  private readonly loader = inject(LoaderProvider);
  private readonly translate = inject(TranslateProvider);

  async moveIn({ orderItem: lines = [], promotionCode: codes = [] }: Partial<Order>): Promise<void> {
    await this.loader.createAndPresentWithoutOverlay({ content: this.translate.instant('actualizando-carrito') });
    const left = await this.put(lines);
    if (left.length < lines.length) await Promise.allSettled(codes.map(({ code }) => this.apply(code)));
    await this.content.load();
    void this.loader.dismiss();

    const order = this.content.order();
    const lost = codes.filter(({ code }) => order && !order.promotionCode?.some((each) => each.code === code));
    const names = [
      ...left.map(({ catalogEntryView, partNumber }) => catalogEntryView?.name ?? partNumber),
      ...lost.map(({ code }) => `código ${code}`),
    ];
    if (names.length) void this.alerts.accept('Revisa tu carrito', `No pudimos pasar a tu cuenta: ${names.join(', ')}`);
  }

  /** Adds the lines to the account's cart. Returns those that could not be added. */
  private async put(lines: OrderItem[]): Promise<OrderItem[]> {
    if (!lines.length) return [];
    return this.add(lines).then(
      () => [],
      () => this.putOneByOne(lines).catch(() => lines),
    );
  }

  /**
   * Adding all lines fails if a single one can't be added, or if only the response was lost. So load the cart and add
   * only what is missing. If the cart can't be loaded, add nothing, because it could be there already.
   */
  private async putOneByOne(lines: OrderItem[]): Promise<OrderItem[]> {
    const missing = missingFrom(await this.cart.read(), lines);
    for (const line of missing) await this.add([line]).catch(() => undefined);
    return missingFrom(await this.cart.read(), missing);
  }

  private add(lines: OrderItem[]): Promise<void> {
    const wanted = lines.map(({ productId, quantity, partNumber }) => ({ productId, quantity, partNumber }));
    return this.cart.change(this.api.addOrderItem(wanted));
  }
  private apply(promoCode: string): Promise<unknown> {
    return firstValueFrom(this.api.applyPromotioncode({ promoCode }));
  }
}
