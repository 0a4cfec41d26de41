import { inject, Injectable } from '@angular/core';
import type { Order, OrderItem } from '@services/api/records/cart';
import type { StoreId } from '@services/api/records/store';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { chains } from '@services/foundation/chains';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Purchases } from '@services/payments/purchases';
import { firstValueFrom } from 'rxjs';
import { OpenCartProvider } from './open-cart';

interface GuestCart {
  storeId: StoreId;
  order: Order;
}

const piecesIn = (order: Order | null, { productId }: OrderItem) =>
  Number(order?.orderItem?.find((line) => line.productId === productId)?.quantity ?? 0);

const newLine = ({ productId, quantity, partNumber }: OrderItem) => ({ productId, quantity, partNumber });

/** When guests sign in, the lines and codes of their carts go into the carts of their account. */
@Injectable({ providedIn: 'root' })
export class GuestCarts {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly cart = inject(OpenCartProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly purchases = inject(Purchases);

  /** Returns the carts that a guest can take along. Call this before the account's session begins. */
  async read(): Promise<GuestCart[]> {
    if (this.globalVars.logged) return [];
    const carts = await Promise.all(
      chains.map(async ({ storeId }) => {
        const order = await this.cart.known(storeId);
        // What may be paid already must not be paid again. `UnfinishedPurchases` tells the customer about it.
        const purchase = order && (await this.purchases.find(order.orderId));
        return order && (!purchase || purchase.state === 'open') ? [{ storeId, order }] : [];
      }),
    );
    return carts.flat();
  }

  /** Adds them to the account's carts. Tells the customer what couldn't be added. */
  async moveIn(carts: GuestCart[]): Promise<void> {
    const names = (await Promise.all(carts.map((cart) => this.move(cart)))).flat();
    if (names.length) void this.alerts.accept('Revisa tu carrito', `No pudimos pasar a tu cuenta: ${names.join(', ')}`);
  }

  /** Returns the names of the lines and codes that the account's cart doesn't take. */
  private async move({ storeId, order }: GuestCart): Promise<string[]> {
    const { orderItem: lines = [], promotionCode = [] } = order;
    const before = await this.cart.read(storeId).catch(() => null);
    if (before?.orderId === order.orderId) return []; // the server has made it the account's cart
    const left = await this.put(lines, before, storeId);
    const codes = left.length < lines.length ? promotionCode.map(({ code }) => code) : [];
    const apply = (promoCode: string) => firstValueFrom(this.api.applyPromotioncode({ promoCode }, storeId));
    await Promise.allSettled(codes.map(apply));
    const now = codes.length ? await this.cart.read(storeId).catch(() => null) : null;
    const lost = codes.filter((code) => now && !now.promotionCode?.some((each) => each.code === code));
    return [
      ...left.map(({ catalogEntryView, partNumber }) => catalogEntryView?.name ?? partNumber),
      ...lost.map((code) => `código ${code}`),
    ];
  }

  /** Adds lines to the account's cart. Returns those that it doesn't take. */
  private async put(lines: OrderItem[], before: Order | null, storeId: StoreId): Promise<OrderItem[]> {
    const add = (wanted: OrderItem[]) =>
      this.cart.change(this.api.addOrderItem(wanted.map(newLine), null, storeId), storeId);
    const missing = async () => {
      const now = await this.cart.read(storeId);
      return lines.flatMap((line) => {
        const pieces = piecesIn(before, line) + Number(line.quantity) - piecesIn(now, line);
        return pieces > 0 ? { ...line, quantity: String(pieces) } : [];
      });
    };
    try {
      await add(lines);
      return [];
    } catch {
      // Either the server refuses all lines because of one, or only the response got lost. So add only what is missing,
      // line by line. If the cart can't be read, add nothing, because it could then be in the cart twice.
      try {
        for (const line of await missing()) await add([line]).catch(() => undefined);
        return await missing();
      } catch {
        return lines;
      }
    }
  }
}
