import { inject, Injectable } from '@angular/core';
import type { Order, OrderItem } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { LoaderProvider } from '@services/foundation/loader';
import { TranslateProvider } from '@services/foundation/translate';
import { OpenCartProvider } from '@services/shop/open-cart';
import { firstValueFrom } from 'rxjs';
import { CartContent } from './cart-content';

/** The lines that an order doesn't have, or has fewer pieces of. */
const missingFrom = (order: Order | null, lines: OrderItem[]) =>
  lines.filter(({ productId, quantity }) => {
    const line = order?.orderItem?.find((each) => each.productId === productId);
    return !line || Number(line.quantity) < Number(quantity);
  });

/** Who fills a cart as a guest and then signs in finds its lines and codes in the account's cart. */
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

  /** Answers the lines that the account's cart doesn't take. */
  private async put(lines: OrderItem[]): Promise<OrderItem[]> {
    if (!lines.length) return [];
    return this.add(lines).then(
      () => [],
      () => this.putOneByOne(lines).catch(() => lines),
    );
  }

  /**
   * One line that can't be had stops all of them; or only the answer was lost. So the cart itself tells what isn't in it,
   * and without having read it nothing is added twice.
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
