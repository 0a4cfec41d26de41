import { Component, computed, input } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { toCents } from '@services/foundation/values';
import { CartValuePipe } from '../../pipes/cart-value.pipe';
import { MoneyFormatPipe } from '../../pipes/money-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The sums of an order, row by row. The element around it provides the card or panel. */
@Component({
  selector: 'order-totals',
  imports: [CartValuePipe, MoneyFormatPipe, TranslatePipe],
  template: `@let order = cartItem();
    <div>
      <span>{{ 'subtotal' | translate }}:</span><span>{{ order | cartValue: 'subtotal' | moneyFormat }}</span>
    </div>
    @let savings = order | cartValue: 'total-descuentos';
    @if (+savings > 0) {
      <div class="save">
        <span>{{ 'estas-ahorrando' | translate }}:</span><span>{{ savings | moneyFormat }}</span>
      </div>
    }
    @if (puntos() !== null) {
      <div>
        <span>{{ 'puntos-canjeados' | translate }}:</span><span>{{ puntos() | moneyFormat }}</span>
      </div>
    }
    <div>
      <span>{{ 'costo-de-envio' | translate }}:</span><span>{{ order?.totalShippingCharge ?? 0 | moneyFormat }}</span>
    </div>
    <div class="total">
      <span>{{ 'total' | translate }}:</span><b>{{ toPay() | moneyFormat }}</b>
    </div>`,
  host: { class: 'rows' },
})
export class OrderTotalsComponent {
  readonly cartItem = input<Order | null>(null);
  /** The value of the redeemed points, in pesos; null when no points can be used. */
  readonly puntos = input<number | null>(null);

  protected readonly toPay = computed(() => amountToPay(this.cartItem(), this.puntos()));
}

/** Returns the total minus the points, in pesos. It is calculated in cents to avoid rounding errors. */
export function amountToPay(order: Order | null, points: number | null): number {
  return ((toCents(order?.grandTotal) || 0) - toCents(points ?? 0)) / 100;
}
